#include "battle/hud/stick/JoyStick.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "battle/units/StepOrder.h"
#include "battle/units/input/HitBox.h"
#include "battle/units/input/InputReciver.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "ui/framework/MngrUI.h"
#include "ui/widgets/HalfColorUISprite.h"

namespace Tolvane {
namespace {

using engine::Time;

constexpr Color kFreeColor{0, 0.25f, 0.5f}, kAtEdgeColor{0.5f, 0.5f, 0};

float AngleOf(const SceneObject& part) { return part.LocalEulerAngles().z; }
void Turn(SceneObject& part, float degrees) { part.SetLocalEulerAngles({0, 0, AngleOf(part) + degrees}); }

// The shortest turn that aligns a part which looks the same every `symmetry` degrees.
float TurnTowards(const SceneObject& part, Vec2 direction, float symmetry) {
  return std::remainder(glm::degrees(std::atan2(direction.y, direction.x)) - AngleOf(part), symmetry);
}

}  // namespace

// JoyStick2D

void JoyStick2D::Start() {
  const Ref<HitBox> touchArea = HitBox::GetInstance();
  if (!touchArea) return;
  touchArea->onMouseDown += {this, &JoyStick2D::MouseDown};
  touchArea->onRelease += {this, &JoyStick2D::ReleaseMouse};
}

void JoyStick2D::OnDestroy() {
  const Ref<HitBox> touchArea = HitBox::GetInstance();
  if (!touchArea) return;
  touchArea->onMouseDown -= {this, &JoyStick2D::MouseDown};
  touchArea->onRelease -= {this, &JoyStick2D::ReleaseMouse};
}

void JoyStick2D::ReleaseMouse() {
  constexpr float kReleaseScale = 1.2f;
  isPressed = false;
  if (!HasSprites() || !std::exchange(hasDragged_, false)) return;
  SetColor(HalfColorUISprite::HALF_COLOR);
  FadeBy(1);
  bg1->Owner()->SetLocalScale(Vec3(kReleaseScale));
}

void JoyStick2D::SetColor(Color color) {
  for (const Ref<HalfColorUISprite>& sprite : {fg, bg, bg1}) {
    if (sprite) sprite->SetTint({color.r, color.g, color.b, sprite->Alpha()});
  }
}

Vec3 JoyStick2D::changePosition(Vec2 pixel) {
  const Vec2 screen(engine::Screen::Width(), engine::Screen::Height());
  return {(pixel - screen / 2.0f) * MngrUI::screenHeight() / screen.y, 0};
}

void JoyStick2D::Update() {
  constexpr float kFadeRate = 2;
  constexpr float kLongestReach = 110;  // pixels
  const Ref<InputReciverMkII> input = InputReciverMkII::instance;
  if (!input || !HasSprites()) return;
  const Vec2 drag = isPressed ? input->currMousePoint - input->mouseStartPoint : Vec2(0);
  const bool isDragging = isPressed && input->isSliding;
  Spin(drag, isDragging);
  UpdateScale(isPressed && !isDragging);
  FadeBy((isDragging ? kFadeRate : -kFadeRate) * Time::Delta());
  if (!isDragging) return;

  hasDragged_ = true;
  SetColor(input->reachRect ? kAtEdgeColor : kFreeColor);
  const Vec2 reach = drag * (kLongestReach / std::max(glm::length(drag), kLongestReach));
  fg->Owner()->SetLocalPosition(changePosition(input->mouseStartPoint + reach));
  bg->Owner()->SetLocalPosition(changePosition(input->mouseStartPoint));
  bg1->Owner()->SetLocalPosition(bg->Owner()->LocalPosition());
}

void JoyStick2D::Spin(Vec2 drag, bool isDragging) {
  constexpr float kHeadSymmetry = 120, kRingSymmetry = 90, kRingLead = 22.5f;
  constexpr float kIdleSpin = 0.05f, kSpinPerPixel = 0.02f, kSpinEasing = 2;
  constexpr float kDeadZone = 6;  // pixels
  const float length = glm::length(drag);
  const float targetSpin = kIdleSpin + (isDragging ? length * kSpinPerPixel : 0);
  rotSpdRato_ = std::lerp(rotSpdRato_, targetSpin, std::min(kSpinEasing * Time::Delta(), 1.0f));

  if (isPressed) TurnBy(*fg->Owner(), TurnTowards(*fg->Owner(), drag, kHeadSymmetry));
  if (length > kDeadZone)
    TurnBy(*bg->Owner(), TurnTowards(*bg->Owner(), drag, kRingSymmetry) + kRingLead);
  else
    Turn(*bg->Owner(), rotSpdBg * rotSpdRato_ * Time::Delta());
  Turn(*bg1->Owner(), rotSpdBg1 * rotSpdRato_ * Time::Delta());
}

void JoyStick2D::TurnBy(SceneObject& part, float degrees) const {
  const float most = std::abs(rotSpdCenter) * Time::Delta();
  Turn(part, std::clamp(degrees, -most, most));
}

void JoyStick2D::UpdateScale(bool isSwelling) {
  constexpr float kPressedScale = 1.15f;
  const float scale = bg1->Owner()->LocalScale().x;
  bg1->Owner()->SetLocalScale(
      Vec3(isSwelling ? std::min(scale + Time::Delta(), kPressedScale) : std::max(scale - Time::Delta(), 1.0f)));
}

void JoyStick2D::FadeBy(float change) {
  const float alpha = std::clamp(fg->fixedAlpha() + change, 0.0f, 1.0f);
  for (const Ref<HalfColorUISprite>& sprite : {fg, bg, bg1}) sprite->SetFixedAlpha(alpha);
}

void JoyStick2D::Describe(engine::TypeInfo<JoyStick2D>& type) {
  type.Order(StepOrder::kDisplays);
  OPTIONALS(fg, bg, bg1);
  FIELDS(rotSpdCenter, rotSpdBg, rotSpdBg1);
}

// JoyStick3D

void JoyStick3D::Update() {
  const Ref<InputReciverMkII> input = InputReciverMkII::instance;
  if (mesh) mesh->SetActive(isPressed);
  if (!isPressed || !input || !fg3d) return;
  if (baseCamera) Owner()->LookAt(baseCamera->Owner()->Position());
  const Vec2 ratio = (input->currMousePoint - input->mouseStartPoint) / std::max(stickLength, 1.0f);
  const Vec2 tilt = glm::degrees(glm::acos(glm::clamp(ratio, -1.0f, 1.0f))) - 90.0f;
  fg3d->SetLocalEulerAngles({0, tilt.x, tilt.y});
  Owner()->SetLocalPosition(changePosition(input->mouseStartPoint));
}

void JoyStick3D::Describe(engine::TypeInfo<JoyStick3D>& type) {
  FIELDS(fg3d, mesh);
  OPTIONALS(baseCamera);
  FIELDS(stickLength);
}

}  // namespace Tolvane
