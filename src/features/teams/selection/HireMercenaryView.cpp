#include "features/teams/selection/HireMercenaryView.h"

#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/teams/hired/SelectActivityViewControl.h"
#include "features/teams/hired/SelectExpeditionViewControl.h"
#include "features/teams/hired/SetTeamPanelControl.h"
#include "features/teams/selection/SelectCardsController.h"
#include "features/teams/selection/SelectingViewControl.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

bool IsForActivity() {
  const auto& screen = SelectCardsController::current;
  return screen && screen->currmode && screen->currmode->GetModeType() == Playmode::ModeType::activity;
}

}  // namespace

void HireMercenaryView::Bind(GuildMercenaryManagerViewModel& vm) {
  using Self = HireMercenaryView;
  Executed(vm.FinishFreshCanHireList, {this, &Self::FinishFreshCanHireListExecuted});
  Executed(vm.FinishSelectBattleGroup, {this, &Self::FinishSelectBattleGroupExecuted});
  Executed(vm.FinishHireMercenary, {this, &Self::FinishHireMercenaryExecuted});
}

// The lists stay closed for a player who has gone back to the team meanwhile.

void HireMercenaryView::FinishFreshCanHireListExecuted() {
  if (Model().OpResult != 0) return Warn(GlobalErrorCode::EXPEDITION_NO_GUILD_CANNOT_HIRE);  // he has been thrown out
  if (IsForActivity()) {
    const SelectCardsController& screen = *SelectCardsController::current;
    if (IsShown(screen.selectingView) && screen.selectingActivityView) screen.selectingActivityView->OpenPanel(nullptr);
    return;
  }
  const auto& expedition = SelectExpeditionViewControl::current;
  if (!expedition || !expedition->team->IsOpen()) return;
  UtilLog::Log("成功刷新远征数据");
  expedition->team->FreshView();
  Hide(expedition->NoGuildView);
}

void HireMercenaryView::FinishSelectBattleGroupExecuted() {
  const auto& expedition = SelectExpeditionViewControl::current;
  if (!expedition || Model().OpResult != 0 || !IsShown(expedition)) return;
  expedition->OpenPanel(nullptr);
  UtilLog::Log("确定阵容回调成功");
}

void HireMercenaryView::FinishHireMercenaryExecuted() {
  const auto& screen = SelectCardsController::current;
  if (!screen || Model().OpResult != 0) return;
  if (IsShown(screen->selectingView)) screen->selectingView->OpenPanel(nullptr);
  if (screen->selectingActivityView) screen->selectingActivityView->ClosePanel({});
}

}  // namespace Tolvane::Mirel::View::Panel
