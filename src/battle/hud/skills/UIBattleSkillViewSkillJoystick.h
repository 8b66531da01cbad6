// The aiming stick: follows the finger that pressed a skill button until it casts, cancels or switches weapons.
#pragma once

#include "battle/hud/skills/Finger.h"
#include "battle/hud/skills/UIBattleSkillViewArea.h"
#include "battle/hud/skills/UIBattleSkillViewSkill.h"

namespace Tolvane {

// A press becomes an aim ("is selected") after a second or a short drag. A quick tap casts without an aim, except in
// the layout `Line`, where it asks for the servant's weapon.
class UIBattleSkillViewSkillJoystick {
 public:
  using ReleaseListener = Delegate<void(UIBattleSkillViewSkill&, std::optional<Vec3> aimedPoint)>;

  UIBattleSkillViewSkillJoystick(Ref<SceneObject> view, Ref<SceneObject> cancelArea, ReleaseListener onRelease,
                                 FunctionUIBattleSkillViewSkillJoystick onWeapon);

  void show(UIBattleSkillViewSkill& skill);                       // in the frame of the press
  void hide();                                                    // ends the aim without a cast
  void eventUpdate();                                             // once a frame
  const UIBattleSkillViewSkill* skill() const { return skill_; }  // null while no aim is open

 private:
  bool InputIsSelect() const;
  bool InputMoveWhileSelect() const;
  bool InputMouseOnCancel() const;
  bool IsPowerFull() const;
  Vec3 dirXZ() const;

  void Release();
  void FollowFinger();
  void TintCancel();
  void showView();
  void DrawArea();

  UIBattleSkillViewArea area_;
  ReleaseListener listenerReleaseHD_;
  FunctionUIBattleSkillViewSkillJoystick listenerWeaponHD_;
  Ref<SceneObject> view_, point_, viewCancel_;

  UIBattleSkillViewSkill* skill_ = nullptr;
  Finger finger_;
  float time_ = 0;
  // In pixels
  Vec2 activePosition_{0};   // the centre of the stick
  Vec2 moveDistancePre_{0};  // the finger in the frame before
  Vec2 knob_{0};
  float moveDistance_ = 0, moveDistanceWhileSelect_ = 0;
};

}  // namespace Tolvane
