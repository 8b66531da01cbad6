#include "features/activities/ActivityPlaySystemManager.h"

#include "config/Constants.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "net/ProtocolManager.h"
#include "net/requests/ActivityPlayRequests.h"
#include "rules/RewardEntries.h"
#include "ui/teams/SelectLevelDetail.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

namespace {

bool CanSweep(int64_t level) {
  const auto& levels = CurrentUser().getActivityPlay().AccelerateInstanceList();
  return std::ranges::any_of(levels, [&](const ApAccLevelInfo& each) { return each.ID == level && each.CanSweep; });
}

bool IsShown(const DrawResultData& loot) {
  return loot.LootType != static_cast<int>(GlobalEnum::ResType::GuildVitality);
}

}  // namespace

void ActivityPlaySystemManagerController::Wire(ViewModel& vm) {
  On(vm.Sweep, &ActivityPlaySystemManagerController::Sweep);
}

void ActivityPlaySystemManagerController::Sweep(ViewModel& vm, SweepArgu argu) {
  using Self = ActivityPlaySystemManagerController;
  const ActivityPlay& play = CurrentUser().getActivityPlay();
  const int64_t level = engine::Text::ToInt64(argu.InstanceID()).value_or(0);
  if (play.BattleCount() >= play.BattleMax()) return UtilLog::LogError("扫荡次数不足");
  if (!CanSweep(level)) return UtilLog::LogError("关卡不能扫荡");

  vm.SweepResult = ViewModel::kSweepUnfinished;
  vm.DrawLoot.Clear();
  const auto request = std::make_shared<ApAccelerateLevelSweep>(level, engine::Text::ToInt(argu.Count()).value_or(0));
  request->DearResult += {this, &Self::TakeLoot};
  request->OnSuccessfulDelegate += {this, &Self::EndSweep};
  request->OnFailedDelegate += {this, [this](const std::string&) { EndSweep(); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void ActivityPlaySystemManagerController::TakeLoot(int64_t, int tickets, const LootObjects& reward) {
  ActivityPlay& play = CurrentUser().getActivityPlay();
  play.SetBattleCount(play.BattleCount() + 1);  // however many tickets it took
  CurrentUser().GetPackage().ChangeItemCount(Constants::Id("ACCELERATE_TICKET"), -tickets);

  for (const DrawResultData& loot : RewardEntries::Take(reward).loots) {
    if (IsShown(loot)) ActivityPlaySystemManager->DrawLoot.Add(loot);
  }
  ActivityPlaySystemManager->SweepResult = ViewModel::kSweepSucceeded;
}

void ActivityPlaySystemManagerController::EndSweep() { ActivityPlaySystemManager->FinishSweep(); }

void ApLevelDetailView::Bind(ActivityPlaySystemManagerViewModel& vm) {
  Executed(vm.FinishSweep, {this, &ApLevelDetailView::FinishSweepExecuted});
}

void ApLevelDetailView::FinishSweepExecuted() {
  const auto screen = Owner()->Get<Mirel::View::Panel::SelectLevelDetail>();
  const bool hasLoot = Model().SweepResult == ActivityPlaySystemManagerViewModel::kSweepSucceeded;
  if (screen && hasLoot && Owner()->ActiveInHierarchy()) screen->ActivitySweepSuccful();
}

}  // namespace Tolvane
