#include "engine/render/Painter.h"

#include "engine/core/Log.h"
#include "engine/devgui/DevGuiSystem.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/RenderTexturePool.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

constexpr int kDepthBits = 24;
constexpr double kShaderHour = 3600;  // shaders count in floats: their clock starts again after an hour

Eye EyeOf(const Camera& camera) {
  const SceneObject& object = *camera.Owner();
  return {object.Position(), object.Right(), object.Up(), object.Forward(), camera.Orthographic()};
}

Asset<Material> Made(const char* shader) { return std::make_shared<Material>(Shader::Find(shader)); }

}  // namespace

Painter::Painter(std::unique_ptr<GpuContext> context)
    : device(std::move(context)),
      copy_(Made("Engine/Copy")),
      cover_(Made("Engine/Sprite")),
      lines_(Made("Engine/Unlit")) {}

void Painter::BeginPicture() {
  device.DropUnseen();
  RenderTexturePool::Instance().DropUnused();
  viewport_ = Screen();
  Clear({0, 0, 0, 1});
}

// Without effects a camera draws straight to its target.
void Painter::Draw(Camera& camera, const Shader* forAll, bool withEffects) {
  if (std::ranges::count(drawing_, &camera)) return;
  drawing_.push_back(&camera);
  Viewport before = viewport_;
  Ref<Camera> alive(&camera);
  camera.BeforeRender.CallGuarded();

  Viewport to{camera.Target() ? camera.Target() : Screen().target, camera.Pixels()};
  if (alive && to.area.width > 0 && to.area.height > 0) {
    if (withEffects && !forAll && camera.Effects.Count() > 0) {
      DrawWithEffects(camera, to);
    } else {
      DrawScene(camera, to, forAll);
    }
  }
  viewport_ = before;
  std::erase(drawing_, &camera);
}

void Painter::DrawScene(const Camera& camera, const Viewport& to, const Shader* forAll) {
  GpuView view{camera.Projection() * camera.View(), camera.Owner()->Position(),
               static_cast<float>(std::fmod(Time::Now(), kShaderHour))};
  device.DrawInto(*to.target, to.area);
  Color background = camera.Background();
  if (camera.Clearing() != ClearMode::Nothing)
    device.Clear(camera.Clearing() == ClearMode::ColorAndDepth ? &background : nullptr, true);

  list_.Gather(EyeOf(camera), view.toScreen, camera.CullingMask());
  device.SetView(view);
  list_.Draw(device, forAll);
  if (!debugLines.empty() && Camera::Main() == &camera) DrawDebugLines(view);
}

// Into a picture of its own, which each effect turns into the next; the last one draws to the camera's target.
void Painter::DrawWithEffects(const Camera& camera, const Viewport& to) {
  PixelArea whole{0, 0, to.area.width, to.area.height};
  Asset<RenderTexture> picture = RenderTexture::Temporary(whole.width, whole.height, kDepthBits);
  if (camera.Clearing() != ClearMode::ColorAndDepth) device.Copy(*to.target, to.area, *picture, whole);
  DrawScene(camera, {picture, whole}, nullptr);

  auto effects = camera.Effects.Handlers();
  for (size_t i = 0; i < effects->size(); ++i) {
    if (!(*effects)[i]) continue;
    bool last = std::none_of(effects->begin() + std::ptrdiff_t(i) + 1, effects->end(),
                             [](const auto& each) { return bool(each); });
    Asset<RenderTexture> next = last ? nullptr : RenderTexture::Temporary(whole.width, whole.height);
    viewport_ = last ? to : Viewport{next, whole};
    try {
      (*effects)[i](*picture, next.get());
    } catch (...) {
      Log::Caught();
      Blit(*picture, next.get(), nullptr, 0);
    }
    picture = next;
  }
}

void Painter::DrawDebugLines(const GpuView& view) {
  device.Stream(debugLines, {});
  device.SetShader(*lines_->Program(), lines_.get(), nullptr);
  device.SetWorldMatrix(Mat4(1));
  device.DrawLines(0, static_cast<int>(debugLines.size()));
}

void Painter::Finish() {
  viewport_ = Screen();
  device.DrawInto(*viewport_.target, viewport_.area);
  DevGuiSystem::Paint();
  device.Forget();
}

void Painter::Show() {
  if (screen_.target) device.Show(*screen_.target);
}

void Painter::Blit(const Texture& from, RenderTexture* to, const Material* through, float spread) {
  if (!viewport_.target) viewport_ = Screen();
  const Material& material = through ? *through : *copy_;
  if (to) {
    device.DrawInto(*to, {0, 0, to->Width(), to->Height()});
  } else {
    device.DrawInto(*viewport_.target, viewport_.area);
  }
  device.SetView({.time = static_cast<float>(std::fmod(Time::Now(), kShaderHour))});
  device.SetShader(*material.Program(), &material, &from, spread != 0 ? Variant::Spread : Variant::Plain);
  device.SetWorldMatrix(Mat4(1));
  if (spread != 0) device.SetSpread(Vec2(spread / float(from.Width()), spread / float(from.Height())));
  device.DrawSquare();
}

void Painter::Cover(const Texture& picture, float alpha) {
  cover_->SetMainColor({1, 1, 1, alpha});
  Blit(picture, nullptr, cover_.get(), 0);
}

void Painter::Clear(Color color) {
  if (!viewport_.target) viewport_ = Screen();
  device.DrawInto(*viewport_.target, viewport_.area);
  device.Clear(&color, false);
}

const Painter::Viewport& Painter::Screen() {
  if (!FitsScreen()) {
    int width = engine::Screen::Width(), height = engine::Screen::Height();
    screen_ = {RenderTexture::Temporary(width, height, kDepthBits), {0, 0, width, height}};
  }
  return screen_;
}

bool Painter::FitsScreen() const {
  return screen_.target && screen_.area.width == engine::Screen::Width() &&
         screen_.area.height == engine::Screen::Height();
}

}  // namespace engine
