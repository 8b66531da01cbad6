// The lobby's camera rig: turns with a drag, and moves to the fixed views that the main screen asks for.
#pragma once

#include "engine/tween/Tween.h"

namespace Tolvane {

// The rig's first child is the pivot, which carries the main camera. A new move does not cancel a running one.
class MainCameraController : public engine::Component {
 public:
  void Init();  // the home view, at once
  void MainSceneStart();

  void OpenExploreAnim();
  void CloseExploreAnim();

  // The close-up of the lead character takes the first and then the second. The caller chains them.
  engine::Tween HeroRotateAnim();
  engine::Tween HeroPositionAnim();
  void HeroStepAside(bool isAside);  // leaves room for a wide window beside her
  void HeroComeBackMain();

  void OpenKanban();  // the servant board
  void CloseKanban();

  void ToRotation(float sEulerX, float sEulerY, float sEulerZ);
  float SetRotationLimit(float _value) const;  // returns the yaw within the limits of a drag
  void SetAmount(float per) {}

  bool IsFaghting = false;          // locks dragging
  Ref<engine::Animator> feixingqi;  // of the aircraft
  Ref<engine::Animator> zuozhan;    // of the battle menu
  float minY = -8;
  float maxY = 25;
  float rotatinY = 0;        // the yaw last applied or asked for
  float offsetTime = 0.03f;  // the least time between two drag steps

  void Update() override;
  static void Describe(engine::TypeInfo<MainCameraController>& type);

 private:
  Ref<SceneObject> Pivot() const { return Owner()->Child(0); }
  bool IsLocked() const;
  void Drag();
  void SpringBack();

  engine::Tween heroStep_;
  bool isRotating_ = false;
  float timer_ = 0;
  float lastTouch_ = 0;  // the pointer's x at the last step
};

}  // namespace Tolvane
