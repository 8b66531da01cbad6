#include "features/activities/activityplay/ActivityPlaySystemManager.h"

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvStoryGroup.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "model/progress/Story.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/ActivityPlayRequests.h"
#include "rules/RewardEntries.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/items/RewardRoom.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Mirel::Playmode::BasicActivityPlayMode;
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
  using Self = ActivityPlaySystemManagerController;
  On(vm.ReceiveInitStamina, &Self::ReceiveInitStamina);
  On(vm.ReceiveDailyStamina, &Self::ReceiveDailyStamina);
  On(vm.UnlockAPStory, &Self::UnlockAPStory);
  On(vm.GetRank, &Self::GetRank);
  On(vm.Sweep, &Self::Sweep);
  On(vm.Reset, &Self::Reset);
  On(vm.GetReward, &Self::GetReward);
  On(vm.GoToNextFloorRule1, &Self::GoToNextFloorRule1);
  On(vm.AttributeAdd, &Self::AttributeAdd);
  On(vm.AttributeReset, &Self::AttributeReset);
  On(vm.Rule5Reset, &Self::Rule5Reset);
  On(vm.Rule5GiveUp, &Self::Rule5GiveUp);
  On(vm.Rule5Getreward, &Self::Rule5Getreward);
  On(vm.Rule5UnlockFinalRound, &Self::Rule5UnlockFinalRound);
  On(vm.ChangeKey, &Self::ChangeKey);
}

// What the element follows. The running activity decides which items are its currencies.

void ActivityPlaySystemManagerController::Initialize(ViewModel& vm) {
  const Function follow{this, &ActivityPlaySystemManagerController::FollowRecord};
  const auto onChange = [follow](PropertyChangeedObservable&) { follow(); };
  vm.AddBinding(CurrentUser().getActivityPlay().Subscribe({this, onChange}));
  vm.AddBinding(CurrentPlayer().Subscribe({this, onChange}));
  // Not through the bag's element, which leaves out what its screen hides.
  const auto count = [follow, onChange, &vm, this](const std::shared_ptr<ObservableSingleItem>& item) {
    vm.AddBinding(item->Subscribe({this, onChange}));
    follow();
  };
  engine::BindCollection<std::shared_ptr<ObservableSingleItem>>(
      CurrentUser().GetPackage().ObservableItems(), vm, {this, count},
      {this, [follow](const std::shared_ptr<ObservableSingleItem>&) { follow(); }});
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
  const TypeCsvActivityGames* row = GameTables().GetActivityGames(CurrentUser().getActivityPlay().Serial());
  std::vector<DrawResultData> gift;
  if (row)
    gift.push_back(
        {static_cast<int>(GlobalEnum::ResType::Item), row->everyday_stamina_item, 0, row->everyday_stamina_item_num});
  const auto request = std::make_shared<GainActivityPlayDailyStamina>();
  request->OnSuccessfulDelegate += {this, [gift] {
                                      CurrentUser().getActivityPlay().SetActivityStaminaDaily(true);
                                      for (const DrawResultData& item : gift)
                                        CurrentUser().GetPackage().ChangeItemCount(item.LootID, item.Num);
                                      GetAwardsPanel::ShowQuastFallItem(gift);
                                    }};
  TakeIfItFits(gift, {this, [request] { ProtocolManager::GetInstance().SendNormalMassage(request); }});
}

// Story and rankings

void ActivityPlaySystemManagerController::UnlockAPStory(ViewModel&) {
  ActivityPlay& play = CurrentUser().getActivityPlay();
  const bool isFirstTime = play.IsFirstTimeEnter();
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<ActivityPlayEnter>());
  if (!isFirstTime) return;
  play.SetUnlockStory(true);
  const TypeCsvActivityGames* row = GameTables().GetActivityGames(play.Serial());
  const TypeCsvStoryGroup* stories = row ? GameTables().GetStoryGroup(row->story_group) : nullptr;
  if (stories) CurrentUser().getStory().CheckAndUnlockStory(stories->ID, stories->first_story, false, 0);
}

void ActivityPlaySystemManagerController::GetRank(ViewModel& vm, int type) {
  ProtocolManager& server = ProtocolManager::GetInstance();
  const auto known = BasicActivityPlayMode::GetRankDataByType(type);
  const bool isDue = !known || known->NextRankTime < GUtilTime::toUtcTimestamp();
  if (server.CheckNormalMsg() || !isDue) return vm.FinishGetRank();
  server.SendNormalMessageSeq(
      {std::make_shared<GetActivityPlayInfo>(), std::make_shared<Mirel::Data::NetIO::GetRank>()},
      {&vm, [&vm] { vm.FinishGetRank(); }});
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

}  // namespace Tolvane
