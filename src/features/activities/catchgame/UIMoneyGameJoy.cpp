#include "features/activities/catchgame/UIMoneyGameJoy.h"

#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "ui/framework/MngrUI.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace ScreenTools;

namespace {

constexpr float kDiagonal = 45;

}  // namespace

void UIMoneyGameJoy::Begin(int fingerId) {
  fingerId_ = fingerId;
  Show(Child(Owner(), "joy"));
}

void UIMoneyGameJoy::Stop() {
  fingerId_ = kNone;
  Hide(Child(Owner(), "joy"));
  Lean({}, {});
}

Vec3 UIMoneyGameJoy::mousePostionLocal() const {
  const engine::Touch* touch = engine::Input::Find(fingerId_);
  if (!touch) return {};
  const auto width = static_cast<float>(engine::Screen::Width()), height = static_cast<float>(engine::Screen::Height());
  return {touch->position.x / width * MngrUI::screenWidth(), touch->position.y / height * MngrUI::screenHeight(), 0};
}

float UIMoneyGameJoy::mouseAngle() const {
  const Vec3 middle = Owner()->LocalPosition() + Vec3(MngrUI::iPhoneXCut() * MngrUI::screenMul(), 0, 0);
  const Vec3 way = mousePostionLocal() - middle;
  return glm::degrees(std::atan2(way.x, way.y));
}

bool UIMoneyGameJoy::isUp() const { return isRun() && std::abs(mouseAngle()) <= kDiagonal; }
bool UIMoneyGameJoy::isDown() const { return isRun() && std::abs(mouseAngle()) >= 180 - kDiagonal; }
bool UIMoneyGameJoy::isLeft() const { return isRun() && !isUp() && !isDown() && mouseAngle() < 0; }
bool UIMoneyGameJoy::isRight() const { return isRun() && !isUp() && !isDown() && mouseAngle() > 0; }

void UIMoneyGameJoy::Update() {
  constexpr float kLean = 15, kPush = 30;
  if (!isRun()) return;
  if (isUp()) Point(0, {kLean, 0, 0}, {0, kPush, 0});
  if (isDown()) Point(180, {-kLean, 0, 0}, {0, -kPush, 0});
  if (isLeft()) Point(90, {0, 0, kLean}, {-kPush, 0, 0});
  if (isRight()) Point(-90, {0, 0, -kLean}, {kPush, 0, 0});
  const engine::Touch* touch = engine::Input::Find(fingerId_);
  if (!touch || IsOver(*touch)) Stop();
}

void UIMoneyGameJoy::Point(float angle, Vec3 lean, Vec3 push) {
  if (const auto pointer = Child(Owner(), "joy")) pointer->SetLocalRotation(engine::Euler({0, 0, angle}));
  Lean(lean, push);
}

void UIMoneyGameJoy::Lean(Vec3 degrees, Vec3 push) {
  if (!joy) return;
  joy->SetLocalRotation(engine::Euler(degrees));
  if (const auto knob = ChildAt(joy, 0)) knob->SetLocalPosition(push);
}

void UIMoneyGameJoy::Describe(engine::TypeInfo<UIMoneyGameJoy>& type) { OPTIONALS(joy); }

}  // namespace Tolvane
