/*
 * Fits cameras, covering objects and a width-or-height setting to the shape of the screen. Resize
 * compares the aspect with editorRatio: wider screens keep the designed view, and narrower ones
 * widen the angle or move the camera back so that the designed width still fits. CoverScreen
 * checks its scale every frame, while Adaptation decides once at its start.
 */
#include "ui/framework/AdaptiveScreenResolution.h"

#include "core/UtilLog.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/UiRoot.h"

namespace Tolvane {
namespace {

float Aspect() { return static_cast<float>(engine::Screen::Width()) / static_cast<float>(engine::Screen::Height()); }
float TanOfHalf(float degrees) { return std::tan(glm::radians(degrees) / 2); }

}  // namespace

// The aspect scales the tangent of the half angle, not the angle: 90 degrees at aspect 2 gives
// about 126.9, not 180.
float AdaptiveScreenResolution::GetHorizontalFOV(float verticalFOV, float aspect) {
  return 2 * glm::degrees(std::atan(TanOfHalf(verticalFOV) * aspect));
}

float AdaptiveScreenResolution::GetVerticalFOV(float horizontalFOV, float aspect) {
  return 2 * glm::degrees(std::atan(TanOfHalf(horizontalFOV) / aspect));
}

void AdaptiveScreenResolution::Resize() {
  if (!uiCam) uiCam = Owner()->Get<engine::Camera>();
  if (!uiCam) {
    UtilLog::LogError("{} has no camera to fit", Owner()->Path());
    return SetEnabled(false);
  }
  // Fov mode overwrites the camera's angle, so the first one is kept; otherwise each Resize would
  // build on the last.
  if (cacheFOV_ == 0) cacheFOV_ = uiCam->FieldOfView();

  const float aspect = Aspect();
  const bool isWide = aspect >= editorRatio;
  if (adaptiveMode == AdaptiveMode::Fov) {
    uiCam->SetFieldOfView(isWide ? cacheFOV_ : GetVerticalFOV(GetHorizontalFOV(cacheFOV_, editorRatio), aspect));
    return;
  }
  const float height = isWide ? editorHeight : editorWidth / aspect;
  // At this distance the view is exactly `height` tall at local z 0: a height of 1000 and an angle
  // of 90 degrees give z = -500.
  uiCam->Owner()->SetLocalPosition({0, 0, -height / 2 / TanOfHalf(uiCam->FieldOfView())});
}

void AdaptiveScreenResolution::Describe(engine::TypeInfo<AdaptiveScreenResolution>& type) {
  FIELDS(adaptiveMode);
  OPTIONALS(uiCam);
  METHODS(Resize);
}

void CoverScreen::Awake() {
  designed_ = Owner()->LocalScale();
  LateUpdate();
}

void CoverScreen::LateUpdate() {
  constexpr float kWidth = 1624, kHeight = 1000;  // a unit less on each side, for what is rounded
  const engine::UiUnits screen = engine::ScreenUnits();
  const float width = static_cast<float>(screen.width), height = static_cast<float>(screen.height);
  // The larger ratio covers both sides, and 1 stops it from shrinking below the designed scale: a
  // screen 2030 wide and 1000 high gives 1.25.
  const Vec3 scale = designed_ * std::max({1.0f, width / kWidth, height / kHeight});
  if (Owner()->LocalScale() != scale) Owner()->SetLocalScale(scale);
}

void Adaptation::Start() { matchWidthOrHeight = Aspect() < AdaptiveScreenResolution::editorRatio ? 0 : 1; }

void Adaptation::Describe(engine::TypeInfo<Adaptation>& type) { FIELDS(matchWidthOrHeight); }

}  // namespace Tolvane
