#include "features/login/HiddenSwitches.h"

#include "core/UtilLog.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/touch/UIButtonLongPressTick.h"

namespace Tolvane::Mirel::View::Panel {

void HiddenSwitch::Start() {
  constexpr int kFramesPerTick = 30;
  constexpr int kTicksPerSpeed = 6;  // there is only one speed
  tickComp->onTick = {this, &HiddenSwitch::onTickTrigger};
  tickComp->onTickDone = {this, &HiddenSwitch::onTickDone};
  tickComp->ChangeTickFreq({kFramesPerTick}, {kTicksPerSpeed});
}

void HiddenSwitch::onTickTrigger(int tickDelta) { tickSum_ += tickDelta; }

void HiddenSwitch::onTickDone() {
  if (std::exchange(tickSum_, 0) >= neededTicks_) Reveal();
}

void HiddenOption::Reveal() {
  for (const Ref<SceneObject>& box : {connRemoteBox, debugBox, netLogBox}) box->SetActive(true);
}

void HiddenOption::OnDebugSelectionChanged() { UtilLog::SetLogView(engine::Toggle::Current()->Value()); }
void HiddenOption::OnNetLogSelectionChanged() { UtilLog::SetLogOpen(engine::Toggle::Current()->Value()); }

void HiddenOption::Describe(engine::TypeInfo<HiddenOption>& type) {
  FIELDS(tickComp, connRemoteBox, debugBox, netLogBox);
  OPTIONALS(skipGuideBox);
  METHODS(OnDebugSelectionChanged, OnNetLogSelectionChanged);
}

void HiddenResetBtn::Reveal() { ResetConfirmPanel->SetActive(true); }

void HiddenResetBtn::Describe(engine::TypeInfo<HiddenResetBtn>& type) { FIELDS(tickComp, ResetConfirmPanel); }

}  // namespace Tolvane::Mirel::View::Panel
