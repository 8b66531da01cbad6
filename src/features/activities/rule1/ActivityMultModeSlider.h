// Chooses for how many battles the next one counts, in gears.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ActivityMultModeSlider : public UIPanelSingle {
 public:
  void Init(int maxRate);
  int CurrentRate() const { return currentModeRate_; }  // 1 to MaxRate
  int MaxRate() const { return maxRate_; }
  void SetCurrentRate(int rate);  // also moves the slider
  void ForceUpdate(int rate);     // leaves the slider where it is
  void OnModeSliderChange();

  Ref<engine::Slider> modeSlider;
  Ref<engine::Sprite> modeRateNum;
  Delegate<void(ActivityMultModeSlider&)> OnSliderChange;  // also when code has moved it, unless it stood there already

  static void Describe(engine::TypeInfo<ActivityMultModeSlider>& type);

 private:
  int maxRate_ = 0, currentModeRate_ = 1;
};

}  // namespace Tolvane::Mirel::View::Panel
