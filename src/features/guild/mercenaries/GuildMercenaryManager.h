// The servants that the members of a guild lend each other.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "features/teams/selection/MercenaryArguments.h"

namespace Tolvane {

// One of them, as screens show him. Times are server seconds since 1970.
class GuildMercenarySv : public NotifyingRecord {
 public:
  explicit GuildMercenarySv(const Mirel::Data::Entity::MercenaryServant& servant);

  NOTIFYING(int64_t, ID);
  NOTIFYING(int64_t, User);  // who lends him
  NOTIFYING(int, Level);
  NOTIFYING(int, Rank);
  NOTIFYING(int, Star);
  NOTIFYING(int64_t, AddTime);  // since when
  NOTIFYING(int, WeaponLevel);
  NOTIFYING(int64_t, WeaponCardID);
  NOTIFYING(int, WeaponSpellPromoteLv);
  NOTIFYING(int, TimeProfit);  // what he has earned by waiting, and by being hired
  NOTIFYING(int, EmployProfit);
  NOTIFYING(int, EmployDailyProfit);
  NOTIFYING(int64_t, LastEmployTime);
  NOTIFYING(int, EmployCount);
  NOTIFYING(int, EmployDailyCount);
  NOTIFYING(int, Fashion);
  std::string RoleName;
  int WpCurSkin = 1;
};

// Each command sets OpResult to -1, and to 0 once it has succeeded; the command named Finish... tells of its end.
class GuildMercenaryManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "GuildMercenaryManager";
  using Servant = std::shared_ptr<const GuildMercenarySv>;

  engine::Property<int> MaxSvNum{this, "MaxSvNum"};  // how many the player may lend
  engine::Property<int> OpResult{this, "OpResult"};
  engine::Property<int> Mode{this, "Mode"};                                        // as the template has it
  engine::Property<int64_t> RemoveMercenaryReward{this, "RemoveMercenaryReward"};  // guild coins of the last recall
  engine::Property<int64_t> RemoveMecGoldReward{this, "RemoveMecGoldReward"};      // and its gold
  engine::Collection<Servant> Servants{this, "Servants"};                          // of the other members
  engine::Collection<Servant> OwnServants{this, "OwnServants"};
  engine::Collection<int> MercenaryRewards{this, "MercenaryRewards"};  // stays empty

  engine::Command<AddSvArgu> AddSv{this, "AddSv"};
  engine::Command<int64_t> RemoveSv{this, "RemoveSv"};
  engine::Command<> FreshMercenariesList{this, "FreshMercenariesList"};
  engine::Command<> FinishFresh{this, "FinishFresh"};
  engine::Command<> FinishAdd{this, "FinishAdd"};
  engine::Command<> FinishRemove{this, "FinishRemove"};
  engine::Command<> FreshCanHireList{this, "FreshCanHireList"};
  engine::Command<> FinishFreshCanHireList{this, "FinishFreshCanHireList"};
  engine::Command<SelectSvGroup> SelectBattleGroup{this, "SelectBattleGroup"};  // the expedition's team
  engine::Command<> FinishSelectBattleGroup{this, "FinishSelectBattleGroup"};
  engine::Command<SelectSvGroup> HireMercenary{this, "HireMercenary"};  // for the activity play
  engine::Command<> FinishHireMercenary{this, "FinishHireMercenary"};
};

class GuildMercenaryManagerController : public LobbyController<GuildMercenaryManagerViewModel> {
  using ViewModel = GuildMercenaryManagerViewModel;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  void UpdatePublicMercenary();
  void UpdateOwnMercenary();
  void UpdateGuildMercenary();

  void FreshMercenariesList(ViewModel& vm) { Fresh(vm.FinishFresh); }
  void FreshCanHireList(ViewModel& vm) { Fresh(vm.FinishFreshCanHireList); }
  void Fresh(engine::Command<>& finish);
  void AddSv(ViewModel& vm, const AddSvArgu& argu);
  void RemoveSv(ViewModel& vm, int64_t servant);
  void TakeReward(int64_t servant, int64_t guildCurrencyBefore, int64_t goldBefore);
  void SelectBattleGroup(ViewModel& vm, const SelectSvGroup& team);
  void HireMercenary(ViewModel& vm, const SelectSvGroup& team);
};

class GuildMercenaryManagerViewBase : public engine::View<GuildMercenaryManagerViewModel> {
 public:
  void ExecuteAddSv(const AddSvArgu& argu) { Model().AddSv(argu); }
  void ExecuteRemoveSv(int64_t servant) { Model().RemoveSv(servant); }
  void ExecuteFreshMercenariesList() { Model().FreshMercenariesList(); }
  void ExecuteFinishFresh() { Model().FinishFresh(); }
  void ExecuteFinishAdd() { Model().FinishAdd(); }
  void ExecuteFinishRemove() { Model().FinishRemove(); }
  void ExecuteFreshCanHireList() { Model().FreshCanHireList(); }
  void ExecuteFinishFreshCanHireList() { Model().FinishFreshCanHireList(); }
  void ExecuteSelectBattleGroup(const SelectSvGroup& team) { Model().SelectBattleGroup(team); }
  void ExecuteFinishSelectBattleGroup() { Model().FinishSelectBattleGroup(); }
  void ExecuteHireMercenary(const SelectSvGroup& team) { Model().HireMercenary(team); }
  void ExecuteFinishHireMercenary() { Model().FinishHireMercenary(); }
};

}  // namespace Tolvane
