#include "features/activities/activityplay/ActivityPlayRuleViews.h"

#include "features/activities/rule1/AGMO_DetailPanel.h"
#include "features/activities/rule1/ActivityGameModeOne.h"
#include "features/activities/rule3/ActivityGamePanel.h"
#include "features/activities/towers/AP5_ExchangePanel.h"
#include "features/activities/towers/AP5_TowerPanels.h"
#include "features/activities/towers/ActivityGameModeFourPanel.h"
#include "features/activities/towers/ActivityRule5Panel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace Mirel::View::Panel;

namespace {

// Calls the panel beside the view, if there is one.
template <class Panel>
Function Tell(engine::Component& view, void (Panel::*finish)()) {
  return {&view, [&view, finish] {
            if (const Ref<Panel> panel = view.Owner()->Get<Panel>()) (panel.operator->()->*finish)();
          }};
}

}  // namespace

void ActivityPlaySystemManagerRule1View::Bind(ActivityPlaySystemManagerViewModel& vm) {
  Executed(vm.FinishGetRewaed, Tell(*this, &ActivityGameModeOne::GetRewardFinish));
  Executed(vm.FinishReset, Tell(*this, &ActivityGameModeOne::ResetFinish));
  Executed(vm.FinishGoToNextFloorRule1, Tell(*this, &ActivityGameModeOne::GoToNextFloorRule1Finish));
}

void ActivityPlaySystemManagerView::Bind(ActivityPlaySystemManagerViewModel& vm) {
  Executed(vm.FinishGetRewaed, Tell(*this, &ActivityGamePanel::GetRewardFinish));
  Executed(vm.FinishReset, Tell(*this, &ActivityGamePanel::OnResetFinish));
}

void ActivityPlaySystemManagerRule4View::Bind(ActivityPlaySystemManagerViewModel& vm) {
  const auto refreshThen = [this](Function finish) -> Function {
    return {this, [this, finish = std::move(finish)] {
              UITool::Refresh(this);
              finish();
            }};
  };
  Executed(vm.FinishGetRewaed, refreshThen(Tell(*this, &ActivityGameModeFourPanel::ClaimFinish)));
  Executed(vm.FinishReset, refreshThen(Tell(*this, &ActivityGameModeFourPanel::ResetFinish)));
}

void ApRule5View::Bind(ActivityPlaySystemManagerViewModel& vm) {
  Executed(vm.FinishRule5Reset, Tell(*this, &AP5_LowerTowerPanel::OnResetFinish));
  Executed(vm.FinishRule5Getreward, Tell(*this, &ActivityRule5Panel::OnRewardFinish));
  Executed(vm.FinishRule5GiveUp, Tell(*this, &AP5_UpperTowerPanel::Rule5GiveUpFinish));
  Executed(vm.FinishRule5UnlockFinalRound, Tell(*this, &AP5_LowerTowerPanel::UnlockUpperTowerFinish));
  Executed(vm.FinishChangeKey, Tell(*this, &AP5_ExchangePanel::OnChangeFinished));
}

void ActivityPlayAttributeView::Bind(ActivityPlaySystemManagerViewModel& vm) {
  Executed(vm.FinishAttributeAdd, Tell(*this, &AGMO_DetailPanel::SavePropFinish));
  Executed(vm.FinishAttributeReset, Tell(*this, &AGMO_DetailPanel::ResetPropFinish));
}

}  // namespace Tolvane
