// The crystal balls of the draw screen, one for each kind of pool, and the ring on which they stand.
#pragma once

#include <utility>
#include <vector>

#include "engine/tween/Tween.h"
#include "features/gacha/DrawInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class CrystalBallButton : public UIPanelSingle {
 public:
  static constexpr float a = 350, b = 350;                     // the half axes of the ring, in interface units
  static Vec2 GetEllipsePoint(float angle, float a, float b);  // in radians

  float PlayClickEffect();                           // for the current draw; returns how many seconds it takes
  void SetAngle(float targetAngle, float duration);  // ends an earlier change at once
  void SyncData(engine::DateTime nextFreeTime, int freeCountTotal, int freeCountCurrent);
  void SetAdState(bool isNormal);  // or its advertisement is small

  LuckDrawTypes drawType = LuckDrawTypes::Gold;  // of the pools that it shows
  Ref<SceneObject> clickEffectContainer;
  Ref<SceneObject> clickEffectSource, clickEffectSource10;  // for one draw and for ten
  Ref<ButtonEx> probButton;                                 // opens the odds; some balls have none
  Ref<engine::Widget> adTex;
  float targetAngle = 0;  // degrees; the template gives the first one
  bool isDebug = false;   // the angle follows the target in each frame

  float angle = 0;
  Delegate<void(Ref<CrystalBallButton>)> OnMoveComplete;
  int freeCountTotal = 0, freeCountCurrent = 0;
  engine::DateTime nextFreeTime;

  void Awake() override;
  void Update() override { Refresh(); }
  static void Describe(engine::TypeInfo<CrystalBallButton>& type);

 private:
  void Refresh();

  std::vector<std::pair<Ref<engine::Widget>, int>> childrenDepthDict_;  // the depths of the template
  engine::Tween tweener_;
  Ref<SceneObject> clickEffect_;
  float clickEffectDuration_ = 3;
};

// A place on the ring, which lies flat around its parent.
class CrystalBallPos : public engine::Component {
 public:
  void SetAngle(int angle, int index);  // in degrees

  int angle = 0;
  int index = 0;

  static void Describe(engine::TypeInfo<CrystalBallPos>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
