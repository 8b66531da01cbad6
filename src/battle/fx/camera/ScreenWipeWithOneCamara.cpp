#include "battle/fx/camera/ScreenWipeWithOneCamara.h"

#include <numbers>

#include "battle/fx/camera/CameraEffects.h"
#include "engine/content/Resources.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Layers.h"

namespace Tolvane {
namespace {

using engine::Camera;
using engine::Screen;

constexpr int kMostStrips = 16380;
constexpr float kWidestWave = 0.5f;  // screen widths
constexpr float kFadeBegin = 0.15f;  // shares of a dream wipe's time
constexpr float kFadeEnd = 0.75f;
constexpr float kPlaneDistance = 0.5f;  // from the camera that shows the plane: its near plane
constexpr float kPlaneGap = 0.00005f;

// The share of a duration that this frame has taken.
float FrameShare(float seconds) { return seconds > 0 ? engine::Time::Delta() / seconds : 1; }

// The picture fills the middle half of each row. The outer quarters repeat its edges, so a wave never shows a gap.
Asset<engine::Mesh> MakeStrips(int strips) {
  constexpr int kColumns = 4;
  auto mesh = std::make_shared<engine::Mesh>();
  for (int row = 0; row <= strips; ++row) {
    const float down = static_cast<float>(row) / strips;
    for (float x : {-1.0f, -0.5f, 0.5f, 1.0f}) {
      mesh->vertices.emplace_back(x, 0.5f - down, 0);
      mesh->uv.emplace_back(x < 0 ? 0 : 1, 1 - down);
    }
  }
  for (int k = 0; k < kColumns * strips; ++k) {
    if (k % kColumns == kColumns - 1) continue;
    mesh->triangles.insert(mesh->triangles.end(), {k, k + 1, k + kColumns, k + kColumns, k + 1, k + kColumns + 1});
  }
  mesh->Changed();
  return mesh;
}

// Only the camera: a copy of its object would bring the components that steer it along.
Ref<Camera> CopyAbove(const Camera& cam) {
  const Ref<SceneObject> object = SceneObject::Create(cam.Owner()->Name() + "(Clone)");
  object->SetPosition(cam.Owner()->Position());
  object->SetRotation(cam.Owner()->Rotation());
  const Ref<Camera> copy = object->Add<Camera>();
  copy->SetOrthographic(cam.Orthographic());
  copy->SetOrthographicSize(cam.OrthographicSize());
  copy->SetFieldOfView(cam.FieldOfView());
  copy->SetViewport(cam.Viewport());
  copy->SetTarget(cam.Target());
  copy->SetDepth(cam.Depth() + 1);
  return copy;
}

void EnableOutline(Ref<Camera> cam, bool enabled) {
  if (!cam) return;
  if (const auto outline = cam->Owner()->GetInChildren<OutlineCam>()) outline->SetEnabled(enabled);
}

}  // namespace

// Lives in a transition's routine, and undoes its set-up however that routine ends.
class ScreenWipeWithOneCamara::Transition {
 public:
  Transition(Ref<ScreenWipeWithOneCamara> wipe, Ref<Camera> cam, bool drawsStill)
      : wipe_(wipe), cam_(cam), target_(cam->Target()) {
    wipe->CameraSetup(cam, drawsStill);
  }
  Transition(const Transition&) = delete;

  ~Transition() {
    if (cam_) cam_->SetTarget(target_);
    if (wipe_ && planeCamera) wipe_->HidePlane();
    engine::Destroy(planeCamera);
    if (wipe_)
      wipe_->CameraCleanup(cam_);
    else
      EnableOutline(cam_, true);
  }

  bool CanGoOn() const { return wipe_ && cam_ && wipe_->plane_; }

  Ref<SceneObject> planeCamera;

 private:
  Ref<ScreenWipeWithOneCamara> wipe_;
  Ref<Camera> cam_;
  Asset<engine::RenderTexture> target_;
};

void ScreenWipeWithOneCamara::GenTex2D() { KeepStill(engine::Graphics::Instance().Capture()); }

void ScreenWipeWithOneCamara::GenTex2D(Ref<Camera> cam) {
  const auto renderTex = engine::RenderTexture::Temporary(Screen::Width(), Screen::Height(), 16);
  const auto target = cam->Target();
  cam->SetTarget(renderTex);
  cam->Render();
  cam->SetTarget(target);
  KeepStill(renderTex->Read());
}

void ScreenWipeWithOneCamara::KeepStill(engine::Image image) {
  for (size_t at = 3; at < image.rgba.size(); at += 4) image.rgba[at] = 0xFF;  // blending leaves any alpha in a target
  if (tex2D_ && tex2D_->Width() == image.width && tex2D_->Height() == image.height)
    tex2D_->Write(0, 0, image);
  else
    tex2D_ = engine::Texture::Make(std::move(image));
}

void ScreenWipeWithOneCamara::DrawStill() {
  if (tex2D_) engine::Graphics::Instance().DrawScreen(*tex2D_, std::clamp(alpha_, 0.0f, 1.0f));
}

engine::Routine ScreenWipeWithOneCamara::CrossFade(Ref<Camera> cam, float time, std::optional<engine::Curve> curve) {
  const Ref<ScreenWipeWithOneCamara> self = this;
  curve_ = std::move(curve);
  GenTex2D(cam);
  co_await engine::NextFrame();
  if (!self || !cam) co_return;
  const Transition transition(self, cam, true);
  co_await AlphaTimer(time);
}

engine::Routine ScreenWipeWithOneCamara::AlphaTimer(float time) {
  const Ref<ScreenWipeWithOneCamara> self = this;
  for (float share = 0; share < 1; share += FrameShare(time)) {
    alpha_ = curve_ ? curve_->At(share) : 1 - share;
    co_await engine::NextFrame();
    if (!self) co_return;
  }
}

void ScreenWipeWithOneCamara::InitializeDreamWipe(Ref<Camera>) {
  if (plane_ && planeMaterial) return;
  engine::Destroy(plane_);
  if (!planeMaterial) planeMaterial = engine::Resources::Load<engine::Material>("effects/dream_wipe");
  planeResolution = std::clamp(planeResolution, 1, kMostStrips);
  plane_ = SceneObject::Create("Plane");
  const Ref<engine::MeshRenderer> renderer = plane_->Add<engine::MeshRenderer>();
  renderer->SetEnabled(false);
  renderer->SetShape(MakeStrips(planeResolution));
  if (planeMaterial) renderer->SetMaterials({planeMaterial});
  baseVertices_ = renderer->Shape()->vertices;
}

engine::Routine ScreenWipeWithOneCamara::DreamWipe(Ref<Camera> cam, float time, float waveScale, float waveFrequency) {
  InitializeDreamWipe(cam);
  if (!cam || !planeMaterial) {
    engine::Log::Error("a dream wipe needs a camera and a material");
    co_return;
  }
  if (!tex2D_) GenTex2D(cam);
  const auto renderTex2 = engine::RenderTexture::Temporary(Screen::Width(), Screen::Height(), 24);
  renderTex2->SetSmooth(false);
  tex2D_->SetSmooth(false);
  planeMaterial->SetTexture("_Tex1", tex2D_);
  planeMaterial->SetTexture("_Tex2", renderTex2);
  waveScale = std::clamp(waveScale, -kWidestWave, kWidestWave);
  const float frequency = 0.25f * waveFrequency / planeResolution;  // for each of a row's four vertices

  Transition transition(this, cam, false);
  transition.planeCamera = ShowPlaneBefore(*cam);
  cam->SetTarget(renderTex2);
  float scale = 0;
  for (float share = 0; share < 1 && transition.CanGoOn(); share += FrameShare(time)) {
    Wave(1 - glm::smoothstep(kFadeBegin, kFadeEnd, share), frequency, share * time, scale);
    scale = std::sin(glm::smoothstep(0.0f, 1.0f, share) * std::numbers::pi_v<float>) * waveScale;
    co_await engine::NextFrame();
  }
}

// Returns the object of the camera that shows nothing but the plane. Both stand behind `cam`, out of its view.
Ref<SceneObject> ScreenWipeWithOneCamara::ShowPlaneBefore(Camera& cam) {
  const int layer = std::max(engine::LayerNumber("BattleUI"), 0);
  const Ref<Camera> copy = CopyAbove(cam);
  copy->SetNear(kPlaneDistance);
  copy->SetFar(2 * kPlaneDistance);
  copy->SetCullingMask(1u << layer);

  const Ref<SceneObject> eye = copy->Owner();
  const Vec3 corner = eye->ToLocal(cam.ViewportToWorld({0, 0, kPlaneDistance}));
  plane_->SetParent(eye, false);
  plane_->SetLocalRotation(Quat(1, 0, 0, 0));
  plane_->SetLocalPosition({0, 0, kPlaneDistance + kPlaneGap});
  plane_->SetLocalScale({-2 * corner.x, -2 * corner.y, 1});
  plane_->SetLayer(layer);
  plane_->Get<engine::MeshRenderer>()->SetEnabled(true);
  eye->SetPosition(eye->Position() - eye->Forward());
  return eye;
}

void ScreenWipeWithOneCamara::HidePlane() {
  if (planeMaterial) planeMaterial->SetTexture("_Tex2", nullptr);  // lets the live view's texture go back to its pool
  if (!plane_) return;
  plane_->Get<engine::MeshRenderer>()->SetEnabled(false);
  plane_->SetParent(nullptr);
}

void ScreenWipeWithOneCamara::Wave(float opacity, float frequency, float phase, float scale) {
  Color color = planeMaterial->MainColor();
  color.a = opacity;
  planeMaterial->SetMainColor(color);
  engine::Mesh& mesh = *plane_->Get<engine::MeshRenderer>()->Shape();
  for (size_t i = 0; i < baseVertices_.size(); ++i)
    mesh.vertices[i].x = baseVertices_[i].x + std::sin(i * frequency + phase) * scale;
  mesh.Changed();
}

void ScreenWipeWithOneCamara::CameraSetup(Ref<Camera> cam, bool enableThis) {
  if (enableThis) SetEnabled(true);
  cam->Owner()->SetActive(true);
  EnableOutline(cam, false);
}

void ScreenWipeWithOneCamara::CameraCleanup(Ref<Camera> cam) {
  SetEnabled(false);
  EnableOutline(cam, true);
}

void ScreenWipeWithOneCamara::Awake() {
  if (use) return;
  use = this;
  SetEnabled(false);
}

void ScreenWipeWithOneCamara::OnEnable() {
  engine::Graphics::Instance().Overlay += {this, &ScreenWipeWithOneCamara::DrawStill};
}

void ScreenWipeWithOneCamara::OnDisable() {
  engine::Graphics::Instance().Overlay -= {this, &ScreenWipeWithOneCamara::DrawStill};
}

void ScreenWipeWithOneCamara::Describe(engine::TypeInfo<ScreenWipeWithOneCamara>& type) {
  FIELDS(planeResolution, planeMaterial);
}

engine::Routine AlphaControl::Ramp() {
  constexpr float kSeconds = 2;
  const Ref<engine::MeshRenderer> renderer = Owner()->Get<engine::MeshRenderer>();
  const Asset<engine::Material> mat = renderer ? renderer->OwnMaterial() : nullptr;
  for (float value = 0; mat && value <= 1;) {
    mat->SetFloat("_p", value);
    value += FrameShare(kSeconds);
    co_await engine::EndOfFrame();
  }
}

}  // namespace Tolvane
