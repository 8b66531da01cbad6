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
    : _listenerReleaseHD(std::move(onRelease)),
      _listenerWeaponHD(std::move(onWeapon)),
      _view(view),
      _point(Hud::Child(view, "offset/point")),
      _viewCancel(cancelArea) {
  hide();
}

void Joystick::show(UIBattleSkillViewSkill& skill) {
  hide();  // a second finger takes over from the first
  finger_.FollowPress();
  _skill = &skill;
  _time = 0;
  _moveDistance = 0;
  _moveDistanceWhileSelect = 0;
  _activePosition = finger_.Position();
  _moveDistancePre = _activePosition;
  Hud::Show(_point, true);
}

void Joystick::hide() {
  const Ref<CameraControlSuper> camera = CameraControlSuper::instance();
  if (std::exchange(_skill, nullptr) && camera) camera->setOffsetSkillOff();
  Hud::Show(_view, false);
  Hud::Show(_viewCancel, false);
  _area.hide();
}

void Joystick::eventUpdate() {
  if (!_skill) return;
  if (finger_.IsLifted()) {
    if (!InputIsSelect() && finger_.Position() != Vec2(0)) FollowFinger();  // a flick may be over within a frame
    if (!InputMouseOnCancel()) Release();
    return hide();
  }
  FollowFinger();
  _time += engine::Time::Delta();
  TintCancel();
  if (!InputIsSelect()) return;
  if (!_area.isShow() && IsLineLayout())
    _activePosition =
        Finger::ToPixel(Hud::PositionOf(_skill->viewSkill())) + Vec2(Hud::PositionOf(Hud::Child(_view, "offset")));
  if (!IsPowerFull()) return;
  if (!_area.isShow()) showView();
  DrawArea();
}

bool Joystick::InputIsSelect() const { return _time >= kSecondsToSelect || _moveDistance >= kPathToSelect; }
bool Joystick::InputMoveWhileSelect() const { return _moveDistanceWhileSelect >= kPathToSteer; }
bool Joystick::IsPowerFull() const { return !_skill->isBattleSkillUnableReleaseType() && _skill->IsPowerFull(); }

bool Joystick::InputMouseOnCancel() const {
  constexpr float kRadiusWithoutSprite = 60;
  if (!_viewCancel) return false;
  const Ref<engine::Sprite> sprite = _viewCancel->Get<engine::Sprite>();
  const float radius = sprite ? static_cast<float>(sprite->Width()) / 2 : kRadiusWithoutSprite;
  return glm::distance(Finger::ToCornerUnits(finger_.Position()), _viewCancel->LocalPosition()) <= radius;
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
    return _listenerReleaseHD(*_skill, _area.releaseData(_skill->skillTPL()->property));
  }
  const bool isTap = _activePosition.y - finger_.Position().y <= kLongestTapDrop;
  if (isTap && !_skill->isBattleSkillUnableWeaponType()) _listenerWeaponHD(*_skill);
}

void Joystick::FollowFinger() {
  const Vec2 position = finger_.Position();
  const float step = glm::distance(position, std::exchange(_moveDistancePre, position));
  _moveDistance += step;
  if (InputIsSelect()) _moveDistanceWhileSelect += step;

  knob_ = !IsLineLayout() || InputMoveWhileSelect() ? position - _activePosition : Vec2(0);
  if (glm::length(knob_) > kStickRadius) knob_ = glm::normalize(knob_) * kStickRadius;
  Hud::SetPosition(_point, {knob_, 0});
}

void Joystick::TintCancel() {
  if (!_viewCancel) return;
  const bool isCancelling = InputMouseOnCancel();
  Hud::SetTint(_viewCancel->Get<engine::Sprite>(), isCancelling ? Kit::kRose : Kit::kWhite);
  _area.SetColor(isCancelling ? Kit::kRose : UIBattleSkillViewArea::kAimColor);
}

void Joystick::showView() {
  Hud::SetPosition(_view, Finger::ToCornerUnits(_activePosition) - Hud::PositionOf(Hud::Child(_view, "offset")));
  Hud::Show(_view, true);
  Hud::Show(_viewCancel, true);
  const TypeCsvSpell* spell = _skill->csvSpell();
  const Ref<CameraControlSuper> camera = CameraControlSuper::instance();
  if (camera && spell && spell->is_pull_the_lens == 1) camera->setOffsetSkill(camera->skillOffset);
}

// Full power implies a hero and a skill.
void Joystick::DrawArea() {
  _area.draw(_skill->skillTPL()->property, HeroEntity::instance->feetPosition(), dirXZ() / kStickRadius);
}

}  // namespace Tolvane
