// The lobby's view of the activity play, and the commands of its screens.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "model/bag/LootList.h"
#include "model/progress/LevelRecords.h"

namespace actionmod {
class ExtraInfo;
}

namespace Tolvane {

// Keys that are given for another one.
class ChangeKeyArg : public NotifyingRecord {
 public:
  NOTIFYING(int64_t, Target);
  NOTIFYING(std::vector<int64_t>, Item);
  NOTIFYING(std::vector<int>, Num);  // of each item
};

class ActivityPlaySystemManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "ActivityPlaySystemManager";
  static constexpr int kSweepSucceeded = 0;
  static constexpr int kSweepUnfinished = -1;  // pending, or failed

  engine::Property<bool> IsOpen{this, "IsOpen"};
  engine::Property<bool> IsReceiveInitStamina{this, "IsReceiveInitStamina"};    // the stamina to begin with was claimed
  engine::Property<bool> IsReceiveDailyStamina{this, "IsReceiveDailyStamina"};  // today's was
  engine::Property<int64_t> Currency{this, "Currency"};
  engine::Property<int64_t> ActivityStamina{this, "ActivityStamina"};
  engine::Property<bool> UnlockStory{this, "UnlockStory"};  // the player has entered it once
  engine::Property<bool> ActOpen{this, "ActOpen"};          // it runs; after that only rewards can be taken
  engine::Property<int64_t> Ticket{this, "Ticket"};         // for levels that are entered with tickets
  engine::Property<int> FightCount{this, "FightCount"};     // today, in those levels
  engine::Property<int> SweepResult{this, "SweepResult"};
  engine::Property<int64_t> Currency2{this, "Currency2"};

  engine::Collection<DrawResultData> DrawLoot{this, "DrawLoot"};  // of the last round or sweep
  engine::Collection<DrawResultData> ExtraWeapon{this, "ExtraWeapon"};
  engine::Collection<DrawResultData> ExtraBonus{this, "ExtraBonus"};
  engine::Collection<int64_t> LootBuff{this, "LootBuff"};        // the buff that the last round has given, if any
  engine::Collection<int> LootBuffLayer{this, "LootBuffLayer"};  // and by how many layers

  // Those that begin with Finish only notify.
  engine::Command<> ReceiveInitStamina{this, "ReceiveInitStamina"};  // claims the stamina that the activity begins with
  engine::Command<> ReceiveDailyStamina{this, "ReceiveDailyStamina"};  // claims today's stamina item
  engine::Command<int> Reset{this, "Reset"};                           // of a floor, in rules 1, 3 and 4
  engine::Command<> GetReward{this, "GetReward"};                      // of a round, in the same rules
  engine::Command<> FinishGetRewaed{this, "FinishGetRewaed"};
  engine::Command<> FinishReset{this, "FinishReset"};
  engine::Command<> UnlockAPStory{this, "UnlockAPStory"};  // the player enters the activity for the first time
  engine::Command<int> GetRank{this, "GetRank"};           // of this kind
  engine::Command<> FinishGetRank{this, "FinishGetRank"};
  engine::Command<SweepArgu> Sweep{this, "Sweep"};     // its count is the number of tickets
  engine::Command<> FinishSweep{this, "FinishSweep"};  // see SweepResult
  engine::Command<> GoToNextFloorRule1{this, "GoToNextFloorRule1"};
  engine::Command<> FinishGoToNextFloorRule1{this, "FinishGoToNextFloorRule1"};
  engine::Command<std::string> AttributeAdd{this, "AttributeAdd"};  // five numbers of points, joined by "|"
  engine::Command<> FinishAttributeAdd{this, "FinishAttributeAdd"};
  engine::Command<> AttributeReset{this, "AttributeReset"};
  engine::Command<> FinishAttributeReset{this, "FinishAttributeReset"};
  engine::Command<Rule5Argu> Rule5Reset{this, "Rule5Reset"};    // of a tower
  engine::Command<Rule5Argu> Rule5GiveUp{this, "Rule5GiveUp"};  // of a final round
  engine::Command<Rule5Argu> Rule5Getreward{this, "Rule5Getreward"};
  engine::Command<> FinishRule5Reset{this, "FinishRule5Reset"};
  engine::Command<> FinishRule5GiveUp{this, "FinishRule5GiveUp"};
  engine::Command<> FinishRule5Getreward{this, "FinishRule5Getreward"};
  engine::Command<int> Rule5UnlockFinalRound{this, "Rule5UnlockFinalRound"};  // 1 is the normal difficulty
  engine::Command<ChangeKeyArg> ChangeKey{this, "ChangeKey"};
  engine::Command<> FinishRule5UnlockFinalRound{this, "FinishRule5UnlockFinalRound"};
  engine::Command<> FinishChangeKey{this, "FinishChangeKey"};
};

// A command that its check refuses sends nothing and ends without its Finish command. What is taken from the player
// before the answer has come is given back when the server refuses.
class ActivityPlaySystemManagerController : public LobbyController<ActivityPlaySystemManagerViewModel> {
 public:
  using ViewModel = ActivityPlaySystemManagerViewModel;

 private:
  using LootObjects = Mirel::Data::Entity::LootObjects;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  void FollowRecord();

  // The activity as a whole
  void ReceiveInitStamina(ViewModel& vm);
  void ReceiveDailyStamina(ViewModel& vm);
  void UnlockAPStory(ViewModel& vm);
  void GetRank(ViewModel& vm, int type);
  void Sweep(ViewModel& vm, SweepArgu argu);
  void TakeLoot(int64_t level, int tickets, const LootObjects& reward);
  void EndSweep();

  // Floors
  void Reset(ViewModel& vm, int floor);
  void GetReward(ViewModel& vm);
  void GoToNextFloorRule1(ViewModel& vm);
  void ForgetRewards(ViewModel& vm);
  void dealGetRuleDataResult(int result, const LootObjects& reward, const actionmod::ExtraInfo& sideData, int mode,
                             const std::string& difficult, bool isspecial);
  void dealGetRule4ExtraBonusDataResult(int result, const LootObjects& reward);

  // Attribute points
  void AttributeAdd(ViewModel& vm, const std::string& points);
  void AttributeReset(ViewModel& vm);

  // The towers of rule 5
  void Rule5Reset(ViewModel& vm, const Rule5Argu& tower);
  void Rule5GiveUp(ViewModel& vm, const Rule5Argu& tower);
  void Rule5Getreward(ViewModel& vm, const Rule5Argu& tower);
  void Rule5UnlockFinalRound(ViewModel& vm, int difficulty);
  void ChangeKey(ViewModel& vm, const ChangeKeyArg& keys);
};

class ActivityPlaySystemManagerViewBase : public engine::View<ActivityPlaySystemManagerViewModel> {
 public:
  void ExecuteReceiveInitStamina() { Model().ReceiveInitStamina(); }
  void ExecuteReceiveDailyStamina() { Model().ReceiveDailyStamina(); }
  void ExecuteReset(int argument) { Model().Reset(argument); }
  void ExecuteGetReward() { Model().GetReward(); }
  void ExecuteFinishGetRewaed() { Model().FinishGetRewaed(); }
  void ExecuteFinishReset() { Model().FinishReset(); }
  void ExecuteUnlockAPStory() { Model().UnlockAPStory(); }
  void ExecuteGetRank(int argument) { Model().GetRank(argument); }
  void ExecuteFinishGetRank() { Model().FinishGetRank(); }
  void ExecuteSweep(const SweepArgu& argument) { Model().Sweep(argument); }
  void ExecuteFinishSweep() { Model().FinishSweep(); }
  void ExecuteGoToNextFloorRule1() { Model().GoToNextFloorRule1(); }
  void ExecuteFinishGoToNextFloorRule1() { Model().FinishGoToNextFloorRule1(); }
  void ExecuteAttributeAdd(const std::string& argument) { Model().AttributeAdd(argument); }
  void ExecuteFinishAttributeAdd() { Model().FinishAttributeAdd(); }
  void ExecuteAttributeReset() { Model().AttributeReset(); }
  void ExecuteFinishAttributeReset() { Model().FinishAttributeReset(); }
  void ExecuteRule5Reset(const Rule5Argu& argument) { Model().Rule5Reset(argument); }
  void ExecuteRule5GiveUp(const Rule5Argu& argument) { Model().Rule5GiveUp(argument); }
  void ExecuteRule5Getreward(const Rule5Argu& argument) { Model().Rule5Getreward(argument); }
  void ExecuteFinishRule5Reset() { Model().FinishRule5Reset(); }
  void ExecuteFinishRule5GiveUp() { Model().FinishRule5GiveUp(); }
  void ExecuteFinishRule5Getreward() { Model().FinishRule5Getreward(); }
  void ExecuteRule5UnlockFinalRound(int argument) { Model().Rule5UnlockFinalRound(argument); }
  void ExecuteChangeKey(const ChangeKeyArg& argument) { Model().ChangeKey(argument); }
  void ExecuteFinishRule5UnlockFinalRound() { Model().FinishRule5UnlockFinalRound(); }
  void ExecuteFinishChangeKey() { Model().FinishChangeKey(); }
};

// These sit beside a panel and tell it what has happened to the element.

class ApLevelDetailView : public ActivityPlaySystemManagerViewBase {
  void Bind(ActivityPlaySystemManagerViewModel& vm) override;
  void FinishSweepExecuted();  // for the level detail; on the sweep panel the view only gives access to the loot
};

class ActivityPlayMainUIView : public ActivityPlaySystemManagerViewBase {  // for the lobby
  void Bind(ActivityPlaySystemManagerViewModel& vm) override;
  void ActOpenChanged(bool isOpen);
};

class ActivityPlayRankView : public ActivityPlaySystemManagerViewBase {  // for rankings
  void Bind(ActivityPlaySystemManagerViewModel& vm) override;
  void FinishGetRankExecuted();
};

}  // namespace Tolvane
