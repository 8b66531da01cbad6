#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/chapters/detail/SelectLevelDetail.h"
#include "features/lobby/MainScenePanel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace Mirel::View::Panel;

void ApLevelDetailView::Bind(ActivityPlaySystemManagerViewModel& vm) {
  Executed(vm.FinishSweep, {this, &ApLevelDetailView::FinishSweepExecuted});
}

void ApLevelDetailView::FinishSweepExecuted() {
  const auto screen = Owner()->Get<SelectLevelDetail>();
  const bool hasLoot = Model().SweepResult == ActivityPlaySystemManagerViewModel::kSweepSucceeded;
  if (screen && hasLoot && Owner()->ActiveInHierarchy()) screen->ActivitySweepSuccful();
}

void ActivityPlayMainUIView::Bind(ActivityPlaySystemManagerViewModel& vm) {
  Watch<bool>(vm.ActOpen, {this, &ActivityPlayMainUIView::ActOpenChanged});
}

// The entrance stays open while rewards can still be taken.
void ActivityPlayMainUIView::ActOpenChanged(bool) {
  const Mirel::Data::Entity::ActivityPlay& play = CurrentUser().getActivityPlay();
  if (MainScenePanel::current) MainScenePanel::current->SetActivityPlayState(play.ActOpen() || play.IsDelayOpen());
}

void ActivityPlayRankView::Bind(ActivityPlaySystemManagerViewModel& vm) {
  Executed(vm.FinishGetRank, {this, &ActivityPlayRankView::FinishGetRankExecuted});
}

void ActivityPlayRankView::FinishGetRankExecuted() { UITool::Refresh(Owner()->Get<ActivityPlayRankView>()); }

}  // namespace Tolvane
