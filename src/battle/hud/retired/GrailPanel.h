// A vessel filled with the hero's health, from which balls of light can fly to a point.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class GrailPanel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;  // measures the health against the cap of the player's level
  void OnClick() { OpenPanel(nullptr); }
  void UpdateBloodValue(float value) const;
  void LightingBallMoveTo(Ref<SceneObject> target) const;

  Ref<engine::Sprite> blood;
  Ref<SceneObject> lightingBalls;  // each child is a ball, whose first child is its core

  void Awake() override;
  static void Describe(engine::TypeInfo<GrailPanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
