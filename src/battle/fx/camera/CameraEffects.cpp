#include "battle/fx/camera/CameraEffects.h"

#include <algorithm>

#include "battle/fx/EffectRandom.h"
#include "battle/fx/MngrSharder.h"
#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/fx/camera/ScreenWipeWithOneCamara.h"
#include "battle/units/ConstData.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/UiEvents.h"

namespace Tolvane {
namespace {

using engine::Camera;
using engine::Material;
using engine::Renderer;
using engine::RenderTexture;

constexpr float kShakeSeconds = 0.5f, kSecondsBetweenJumps = 0.05f;
constexpr float kLargestJump = 0.005f;  // of the screen
constexpr int kMostBlurPasses = 15;
constexpr float kMostSpread = 6, kFirstSpread = 0.25f;
constexpr float kSeeThroughAlpha = 0.7f;

void SetSeeThrough(Renderer& renderer, float alpha) {
  const Asset<engine::Shader> shader = engine::Shader::Find(CutNearCameraRenderer::_changShader);
  for (const Asset<Material>& material : renderer.Materials()) {
    if (!material) continue;
    if (material->Program() != shader) {
      material->SetProgram(shader);
      material->SetColor(MngrSharder::MATERIAL_TINTCOLOR, MngrSharder::kRestingTint);
    }
    material->SetFloat("_Alpha", alpha);
  }
}

bool Contains(const std::vector<Ref<Renderer>>& list, const Ref<Renderer>& renderer) {
  return std::ranges::find(list, renderer) != list.end();
}

}  // namespace

// ScreenShake

Ref<ScreenShake> ScreenShake::GetInstance() {
  const Ref<Camera> camera = engine::UiEvents::View();
  if (camera) return camera->Owner()->GetOrAdd<ScreenShake>();
  UtilLog::LogError("Can't find the Current Camera");
  return nullptr;
}

void ScreenShake::Begin() {
  shakeTime_ = kShakeSeconds;
  frameTime_ = 0;
}

void ScreenShake::Stop() {
  SetOffset({});
  engine::Destroy(this);
}

void ScreenShake::Update() {
  if (shakeTime_ <= 0) return;
  shakeTime_ -= engine::Time::Delta();
  if (shakeTime_ <= 0) return Stop();
  frameTime_ += engine::Time::Delta();
  if (frameTime_ <= kSecondsBetweenJumps) return;
  frameTime_ = 0;
  SetOffset(Vec2{EffectRandom().Float(-1, 1), EffectRandom().Float(-1, 1)} * kLargestJump);
}

void ScreenShake::SetOffset(Vec2 offset) const {
  if (const Ref<Camera> camera = Owner()->Get<Camera>()) camera->SetViewport({offset.x, offset.y, 1, 1});
}

// DreamWipe

void DreamWipe::Start() {
  self = this;
  if (const auto wipe = ScreenWipeWithOneCamara::use) wipe->InitializeDreamWipe(camera);
}

void DreamWipe::DoWipeMessage(int i) {
  constexpr int kDissolve = 3;
  if (i == kDissolve) StartRoutine(DoFade());
}

engine::Routine DreamWipe::DoFade() {
  const Ref<ScreenWipeWithOneCamara> wipe = ScreenWipeWithOneCamara::use;
  if (inProgress || !wipe) co_return;
  inProgress = true;
  if (camera) wipe->GenTex2D(camera);
  co_await wipe->DreamWipe(camera, fadeTime, waveScale, waveFrequency);
  inProgress = false;
}

// OutlineCam

bool OutlineCam::IsSupported() const {
  if (engine::Graphics::Instance().Quality() == 0 || !camera_ || !outterLineCamera) {
    UtilLog::Log("Camera 1");
    return false;
  }
  const std::array shaders{blurShader, compositeShader, cutoffShader, blackShader};
  for (size_t i = 0; i < shaders.size(); ++i) {
    if (!shaders[i]) UtilLog::Log("Camera {}", i + 2);
  }
  return std::ranges::count(shaders, nullptr) == 0;
}

void OutlineCam::OnEnable() {
  camera_ = Owner()->Get<Camera>();
  if (!IsSupported()) return SetEnabled(false);
  blurMaterial_ = std::make_shared<Material>(blurShader);
  compositeMaterial_ = std::make_shared<Material>(compositeShader);
  cutoffMaterial_ = std::make_shared<Material>(cutoffShader);
  camera_->BeforeRender += {this, &OutlineCam::DrawSilhouettes};
  camera_->Effects += {this, &OutlineCam::DrawHalo};
}

void OutlineCam::OnDisable() {
  if (camera_) {
    camera_->BeforeRender -= {this, &OutlineCam::DrawSilhouettes};
    camera_->Effects -= {this, &OutlineCam::DrawHalo};
  }
  for (Asset<Material>* material : {&blurMaterial_, &compositeMaterial_, &cutoffMaterial_}) material->reset();
  outterLineTexture_.reset();
}

void OutlineCam::Update() {
  Iterations = std::clamp(Iterations, 0, kMostBlurPasses);
  Spread = std::clamp(Spread, 0.0f, kMostSpread);
  if (engine::App::IsDeveloper() && engine::Input::KeyDown(engine::KeyCode::Space)) NarrowViewAtRandom();
}

void OutlineCam::DrawSilhouettes() {
  if (!outterLineCamera) return;
  outterLineTexture_ = RenderTexture::Temporary(camera_->PixelWidth(), camera_->PixelHeight());
  outterLineCamera->SetTarget(outterLineTexture_);
  outterLineCamera->RenderWith(*blackShader);
}

// The halo is the blurred silhouette without the sharp one.
void OutlineCam::DrawHalo(const RenderTexture& source, RenderTexture* destination) const {
  engine::Graphics& graphics = engine::Graphics::Instance();
  graphics.Blit(source, destination);
  if (!outterLineTexture_) return;

  const auto draw = [&](const RenderTexture& from, const Material* through, float spread) {
    Asset<RenderTexture> to = RenderTexture::Temporary(from.Width(), from.Height());
    graphics.Blit(from, to.get(), through, spread);
    return to;
  };
  Asset<RenderTexture> halo = draw(*outterLineTexture_, nullptr, 0);
  for (int pass = 0; pass < std::min(Iterations, kMostBlurPasses); ++pass)
    halo = draw(*halo, blurMaterial_.get(), static_cast<float>(pass) * Spread + kFirstSpread);
  graphics.Blit(*outterLineTexture_, halo.get(), cutoffMaterial_.get());
  graphics.Blit(*halo, destination, compositeMaterial_.get());
}

// For developers: shows whether the effect holds in a viewport that is not the whole screen.
void OutlineCam::NarrowViewAtRandom() const {
  constexpr float kWidestMargin = 0.3f, kReferenceWidth = 1136;
  Camera& camera = *camera_;
  const auto edges = [&] {
    const float left = camera.PixelOrigin().x;
    return fmt::format("Camera displays from {} to {} pixel", left, left + static_cast<float>(camera.PixelWidth()));
  };
  const auto size = [&] {
    return fmt::format("Camera displays: wP:{}  hP{}", camera.PixelWidth(), camera.PixelHeight());
  };
  UtilLog::Log("origin, {}", edges());
  UtilLog::Log("origin, {}", size());

  const float margin = EffectRandom().Float(0, kWidestMargin);
  camera.SetViewport({margin, 0, 1 - 2 * margin, 1});
  UtilLog::Log("Camera displays: margin:{}  val maybe:{}", margin, margin * kReferenceWidth);
  UtilLog::Log("{}", size());
  UtilLog::Log("{}", edges());
}

// CutNearCameraRenderer

void CutNearCameraRenderer::Update() {
  FindObstacles();
  for (const Ref<Renderer>& renderer : obstacles_) {
    if (!Contains(changeRenderer_, renderer)) SetSeeThrough(*renderer, kSeeThroughAlpha);
  }
  for (const Ref<Renderer>& renderer : changeRenderer_) {
    if (renderer && !Contains(obstacles_, renderer)) SetSeeThrough(*renderer, 1);
  }
  std::swap(changeRenderer_, obstacles_);
}

void CutNearCameraRenderer::FindObstacles() {
  obstacles_.clear();
  const Ref<CameraControlSuper> rig = CameraControlSuper::instance();
  if (!rig) return;
  const Vec3 toCamera = rig->Owner()->Position() - Owner()->Position();
  engine::Physics::RaycastAll(hits_, {Owner()->Position(), toCamera}, glm::length(toCamera),
                              1u << ConstData::LayerMask_Default());
  for (const engine::RayHit& hit : hits_)
    std::ranges::copy(hit.object->GetAllInChildren<Renderer>(), std::back_inserter(obstacles_));
}

void DreamWipe::Describe(engine::TypeInfo<DreamWipe>& type) {
  FIELDS(camera, fadeTime, waveScale, waveFrequency);
  METHODS(DoWipeMessage);
}

void OutlineCam::Describe(engine::TypeInfo<OutlineCam>& type) {
  FIELDS(Iterations, Spread, outterLineCamera, blackShader, blurShader, cutoffShader, compositeShader);
}

}  // namespace Tolvane
