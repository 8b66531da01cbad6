#include "features/activities/rule1/ActivityMultModeSlider.h"

#include <cmath>

#include "engine/ui/ProgressBar.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

void ActivityMultModeSlider::Init(int rates) {
  const bool isFirst = maxRate_ == 0;
  maxRate_ = std::max(rates, 1);
  modeSlider->SetSteps(maxRate_);
  if (isFirst) modeSlider->onChange.Add({this, &ActivityMultModeSlider::OnModeSliderChange});
}

void ActivityMultModeSlider::SetCurrentRate(int rate) {
  if (maxRate_ > 1) modeSlider->SetValue(static_cast<float>(rate - 1) / static_cast<float>(maxRate_ - 1));
  ForceUpdate(rate);
}

void ActivityMultModeSlider::ForceUpdate(int rate) {
  currentModeRate_ = std::clamp(rate, 1, std::max(maxRate_, 1));
  ScreenTools::SetSpriteName(modeRateNum, fmt::format("Gear_{}", currentModeRate_));
}

void ActivityMultModeSlider::OnModeSliderChange() {
  ForceUpdate(static_cast<int>(std::lround(modeSlider->Value() * static_cast<float>(maxRate_ - 1))) + 1);
  OnSliderChange(*this);
}

void ActivityMultModeSlider::Describe(engine::TypeInfo<ActivityMultModeSlider>& type) {
  FIELDS(modeSlider, modeRateNum);
}

}  // namespace Tolvane::Mirel::View::Panel
