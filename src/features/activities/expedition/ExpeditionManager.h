// The lobby's view of the expedition, and the commands of its screens.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "model/NotifyingRecord.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LootList.h"

namespace Tolvane {

class ExpeditionProgressInfo;
class ExpeditionServant;

class CommitExpeditionServant : public NotifyingRecord {
 public:
  std::vector<int64_t> Servants;  // card ids
};

class ExpeditionManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "ExpeditionManager";
  static constexpr int kSucceeded = 0;  // also while the request is pending
  static constexpr int kFailed = -1;

  engine::Property<int> CurrentIndex{this, "CurrentIndex"};  // the point where the player stands, from 1
  engine::Property<int> ResetResult{this, "ResetResult"};
  engine::Property<int> ReceiveChestResult{this, "ReceiveChestResult"};
  engine::Property<int64_t> ChestGold{this, "ChestGold"};  // left to views
  engine::Property<int> hp{this, "hp"};                    // the hero's, carried from level to level
  engine::Property<int> EnterCount{this, "EnterCount"};    // how often the player may still begin anew
  engine::Property<bool> IsOpen{this, "IsOpen"};
  engine::Property<int> CscCurrency{this, "CscCurrency"};

  // The party of the present run; who leaves it stays here until RefreshExpedition.
  engine::Collection<std::shared_ptr<ExpeditionServant>> Servants{this, "Servants"};
  engine::Collection<std::shared_ptr<ExpeditionProgressInfo>> ExpeditionInfo{this, "ExpeditionInfo"};  // the road
  engine::Collection<DrawResultData> ReceiveLoots{this, "ReceiveLoots"};                               // of a chest
  engine::Collection<int64_t> SelectedServants{this, "SelectedServants"};

  // Those that begin with Finish only notify.
  engine::Command<> ResetExpedition{this, "ResetExpedition"};
  engine::Command<Tolvane::CommitExpeditionServant> CommitExpeditionServant{this, "CommitExpeditionServant"};
  engine::Command<> ReceiveChest{this, "ReceiveChest"};
  engine::Command<> RefreshExpedition{this, "RefreshExpedition"};  // from the player's record
  engine::Command<> FinishReset{this, "FinishReset"};              // it has succeeded
  engine::Command<> FinishLoot{this, "FinishLoot"};                // see ReceiveChestResult
  engine::Command<int> GetRank{this, "GetRank"};  // fetches all rankings if the one of this type is due
  engine::Command<> FinishGetRank{this, "FinishGetRank"};
};

class ExpeditionManagerController : public LobbyController<ExpeditionManagerViewModel> {
 public:
  using ViewModel = ExpeditionManagerViewModel;

 private:
  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  void RefreshExpedition(ViewModel& vm);
  void UpdateExpeditionInfo();
  void UpdateExpeditionServant();

  void ResetExpedition(ViewModel& vm);
  void CommitExpeditionServant(ViewModel& vm, const Tolvane::CommitExpeditionServant& chosen);
  void ReceiveChest(ViewModel& vm);
  void GetRank(ViewModel& vm, int type);
};

class ExpeditionManagerViewBase : public engine::View<ExpeditionManagerViewModel> {
 public:
  void ExecuteResetExpedition() { Model().ResetExpedition(); }
  void ExecuteCommitExpeditionServant(const CommitExpeditionServant& chosen) {
    Model().CommitExpeditionServant(chosen);
  }
  void ExecuteReceiveChest() { Model().ReceiveChest(); }
  void ExecuteRefreshExpedition() { Model().RefreshExpedition(); }
  void ExecuteFinishReset() { Model().FinishReset(); }
  void ExecuteFinishLoot() { Model().FinishLoot(); }
  void ExecuteGetRank(int type) { Model().GetRank(type); }
  void ExecuteFinishGetRank() { Model().FinishGetRank(); }
};

// These sit beside a panel, which reads the element through them.

class ExpeditionManagerView : public ExpeditionManagerViewBase {  // tells the map what has happened
  void Bind(ExpeditionManagerViewModel& vm) override;
};

class ExpeditionRankView : public ExpeditionManagerViewBase {  // redraws the ranking
  void Bind(ExpeditionManagerViewModel& vm) override;
};

class ExpeditionSelectLevelView : public ExpeditionManagerViewBase {};  // for the level detail
class ExpeditionIsOpenView : public ExpeditionManagerViewBase {};       // for templates

}  // namespace Tolvane
