#include "battle/hud/skills/UIBattleSkillViewSkillJoystick.h"

#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/hud/HudWindow.h"
#include "battle/skills/SkillTPL.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/HeroEntity.h"
#include "config/TypeCsvSpell.h"
#include "engine/ui/Sprite.h"

namespace Tolvane {
namespace {

using Joystick = UIBattleSkillViewSkillJoystick;

constexpr float kSecondsToSelect = 1;
// In pixels
constexpr float kPathToSelect = 20;
constexpr float kPathToSteer = 10;
constexpr float kStickRadius = 100;
constexpr float kLongestTapDrop = 50;

bool IsLineLayout() { return MngrData::instance().UIBattleSkillType() == MngrData::UIBattleSkillTypeEnum::Line; }

}  // namespace

Joystick::UIBattleSkillViewSkillJoystick(Ref<SceneObject> view, Ref<SceneObject> cancelArea, ReleaseListener onRelease,
                                         FunctionUIBattleSkillViewSkillJoystick onWeapon)
    : listenerReleaseHD_(std::move(onRelease)),
      listenerWeaponHD_(std::move(onWeapon)),
      view_(view),
      point_(Hud::Child(view, "offset/point")),
      viewCancel_(cancelArea) {
  hide();
}

void Joystick::show(UIBattleSkillViewSkill& skill) {
  hide();  // a second finger takes over from the first
  finger_.FollowPress();
  skill_ = &skill;
  time_ = 0;
  moveDistance_ = 0;
  moveDistanceWhileSelect_ = 0;
  activePosition_ = finger_.Position();
  moveDistancePre_ = activePosition_;
  Hud::Show(point_, true);
}

void Joystick::hide() {
  const Ref<CameraControlSuper> camera = CameraControlSuper::instance();
  if (std::exchange(skill_, nullptr) && camera) camera->setOffsetSkillOff();
  Hud::Show(view_, false);
  Hud::Show(viewCancel_, false);
  area_.hide();
}

void Joystick::eventUpdate() {
  if (!skill_) return;
  if (finger_.IsLifted()) {
    if (!InputIsSelect() && finger_.Position() != Vec2(0)) FollowFinger();  // a flick may be over within a frame
    if (!InputMouseOnCancel()) Release();
    return hide();
  }
  FollowFinger();
  time_ += engine::Time::Delta();
  TintCancel();
  if (!InputIsSelect()) return;
  if (!area_.isShow() && IsLineLayout())
    activePosition_ =
        Finger::ToPixel(Hud::PositionOf(skill_->viewSkill())) + Vec2(Hud::PositionOf(Hud::Child(view_, "offset")));
  if (!IsPowerFull()) return;
  if (!area_.isShow()) showView();
  DrawArea();
}

bool Joystick::InputIsSelect() const { return time_ >= kSecondsToSelect || moveDistance_ >= kPathToSelect; }
bool Joystick::InputMoveWhileSelect() const { return moveDistanceWhileSelect_ >= kPathToSteer; }
bool Joystick::IsPowerFull() const { return !skill_->isBattleSkillUnableReleaseType() && skill_->IsPowerFull(); }

bool Joystick::InputMouseOnCancel() const {
  constexpr float kRadiusWithoutSprite = 60;
  if (!viewCancel_) return false;
  const Ref<engine::Sprite> sprite = viewCancel_->Get<engine::Sprite>();
  const float radius = sprite ? static_cast<float>(sprite->Width()) / 2 : kRadiusWithoutSprite;
  return glm::distance(Finger::ToCornerUnits(finger_.Position()), viewCancel_->LocalPosition()) <= radius;
}

// Until the finger steers, the aim is a tiny step off the hero's feet.
Vec3 Joystick::dirXZ() const {
  constexpr float kRestingStep = -0.02f;
  const Ref<HeroEntity> hero = HeroEntity::instance;
  if (InputMoveWhileSelect() || !hero) return {knob_.x, 0, knob_.y};
  return hero->Owner()->Rotation() * Vec3(kRestingStep);
}

void Joystick::Release() {
  if (InputIsSelect() || !IsLineLayout()) {
    if (!IsPowerFull()) return;
    if (InputIsSelect()) DrawArea();  // the hero may have moved since, and a spot out of range would never be reached
    return listenerReleaseHD_(*skill_, area_.releaseData(skill_->skillTPL()->property));
  }
  const bool isTap = activePosition_.y - finger_.Position().y <= kLongestTapDrop;
  if (isTap && !skill_->isBattleSkillUnableWeaponType()) listenerWeaponHD_(*skill_);
}

void Joystick::FollowFinger() {
  const Vec2 position = finger_.Position();
  const float step = glm::distance(position, std::exchange(moveDistancePre_, position));
  moveDistance_ += step;
  if (InputIsSelect()) moveDistanceWhileSelect_ += step;

  knob_ = !IsLineLayout() || InputMoveWhileSelect() ? position - activePosition_ : Vec2(0);
  if (glm::length(knob_) > kStickRadius) knob_ = glm::normalize(knob_) * kStickRadius;
  Hud::SetPosition(point_, {knob_, 0});
}

void Joystick::TintCancel() {
  if (!viewCancel_) return;
  const bool isCancelling = InputMouseOnCancel();
  Hud::SetTint(viewCancel_->Get<engine::Sprite>(), isCancelling ? Kit::kRose : Kit::kWhite);
  area_.SetColor(isCancelling ? Kit::kRose : UIBattleSkillViewArea::kAimColor);
}

void Joystick::showView() {
  Hud::SetPosition(view_, Finger::ToCornerUnits(activePosition_) - Hud::PositionOf(Hud::Child(view_, "offset")));
  Hud::Show(view_, true);
  Hud::Show(viewCancel_, true);
  const TypeCsvSpell* spell = skill_->csvSpell();
  const Ref<CameraControlSuper> camera = CameraControlSuper::instance();
  if (camera && spell && spell->is_pull_the_lens == 1) camera->setOffsetSkill(camera->skillOffset);
}

// Full power implies a hero and a skill.
void Joystick::DrawArea() {
  area_.draw(skill_->skillTPL()->property, HeroEntity::instance->feetPosition(), dirXZ() / kStickRadius);
}

}  // namespace Tolvane
