#include "features/activities/activityplay/ActivityPlaySystemManager.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/bag/PackageManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/ActivityPlayRequests.h"
#include "rules/APInfoHelper.h"
#include "rules/RewardEntries.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/teams/SelectLevelDetail.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Mirel::View::Panel::GetAwardsPanel;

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
  On(vm.ReceiveInitStamina, &ActivityPlaySystemManagerController::ReceiveInitStamina);
  On(vm.ReceiveDailyStamina, &ActivityPlaySystemManagerController::ReceiveDailyStamina);
  On(vm.Sweep, &ActivityPlaySystemManagerController::Sweep);
}

// What the element follows. The running activity decides which items are its currencies.

void ActivityPlaySystemManagerController::Initialize(ViewModel& vm) {
  const Function follow{this, &ActivityPlaySystemManagerController::FollowRecord};
  const auto onChange = [follow](PropertyChangeedObservable&) { follow(); };
  vm.AddBinding(CurrentUser().getActivityPlay().Subscribe({this, onChange}));
  vm.AddBinding(CurrentPlayer().Subscribe({this, onChange}));
  vm.AddBinding(PackageManager->ItemToRefresh.OnPublish(follow));
  vm.AddBinding(PackageManager->AllBag.OnPublish(follow));
  FollowRecord();
  KeepWithPlayer(vm);
}

void ActivityPlaySystemManagerController::FollowRecord() {
  ViewModel& vm = *ActivityPlaySystemManager;
  const ActivityPlay& play = CurrentUser().getActivityPlay();
  const Package& bag = CurrentUser().GetPackage();
  const TypeCsvActivityGames* row = GameTables().GetActivityGames(play.Serial());
  SetIfChanged(vm.IsOpen, play.IsOpen());
  SetIfChanged(vm.ActOpen, play.ActOpen());
  SetIfChanged(vm.UnlockStory, play.UnlockStory());
  SetIfChanged(vm.IsReceiveInitStamina, play.ActivityStaminaInit());
  SetIfChanged(vm.IsReceiveDailyStamina, play.ActivityStaminaDaily());
  SetIfChanged(vm.FightCount, play.BattleCount());
  SetIfChanged(vm.ActivityStamina, CurrentPlayer().ActivityStamina());
  SetIfChanged(vm.Ticket, bag.GetItemNum(Constants::Id("ACCELERATE_TICKET")));
  SetIfChanged(vm.Currency, row ? bag.GetItemNum(row->currency_id) : 0);
  SetIfChanged(vm.Currency2, row ? bag.GetItemNum(row->currency_id2) : 0);
}

// Gifts of stamina

void ActivityPlaySystemManagerController::ReceiveInitStamina(ViewModel&) {
  const std::string refusal = APInfoHelper::CanReceiveInitStamina();
  if (refusal != GlobalErrorCode::kAllowed) UtilLog::LogError("CanReceiveInitStamina : {}", refusal);
  const auto request = std::make_shared<GainActivityPlayInitStamina>();
  request->OnSuccessfulDelegate +=
      {this, [] {
         ActivityPlay& play = CurrentUser().getActivityPlay();
         const TypeCsvActivityGames* row = GameTables().GetActivityGames(play.Serial());
         play.SetActivityStaminaInit(true);
         if (!row) return;
         CurrentPlayer().SetActivityStamina(GMath::Sum(CurrentPlayer().ActivityStamina(), row->init_stamina));
         GetAwardsPanel::ShowAPStamina(row->init_stamina);
       }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void ActivityPlaySystemManagerController::ReceiveDailyStamina(ViewModel&) {
  const std::string refusal = APInfoHelper::CanReceiveDailyStamina();
  if (refusal != GlobalErrorCode::kAllowed) {
    UtilLog::LogError("CanReceiveDailyStamina : {}", refusal);
    return NetworkAlertUI::TryShowWarningTipByTag(refusal);
  }
  const auto request = std::make_shared<GainActivityPlayDailyStamina>();
  request->OnSuccessfulDelegate += {this, [] {
                                      ActivityPlay& play = CurrentUser().getActivityPlay();
                                      const TypeCsvActivityGames* row = GameTables().GetActivityGames(play.Serial());
                                      play.SetActivityStaminaDaily(true);
                                      if (!row) return;
                                      const int64_t item = row->everyday_stamina_item;
                                      CurrentUser().GetPackage().ChangeItemCount(item, row->everyday_stamina_item_num);
                                      GetAwardsPanel::ShowQuastFallItem({{static_cast<int>(GlobalEnum::ResType::Item),
                                                                          item, 0, row->everyday_stamina_item_num}});
                                    }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

// Sweeps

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
