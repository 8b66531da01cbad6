// All servants that the player has or may get, as the servant screens list them.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "features/servants/ServantListItem.h"

namespace Tolvane::Mirel::Data::Entity {
// Declarations are enough, as this header uses these types only by reference or through
// shared_ptr.
class ObservableJob;
class ObservableServantWeapon;
class ObservableSingleItem;
class ObservableSingleServant;
class PropertyChangeedObservable;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

// Holds what the screens show and the commands they may give; the controller below fills the one
// and answers the other.
class ServantListManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "ServantCore";

  engine::Property<int> CurrentServantIndex{this, "CurrentServantIndex"};         // nothing reads it
  // Stays false until Initialize first calls CheckRedStar.
  engine::Property<bool> NeedShowRedStar{this, "NeedShowRedStar", false};         // there is something to do for one
  // The controller's subscriptions hold references to these entries, so removing one would leave
  // them dangling.
  engine::Children<ServantListItemViewModel> UserServants{this, "UserServants"};  // never removed
  void CheckRedStar();

  engine::Command<int64_t> TestAddServant{this, "TestAddServant"};            // has no effect
  engine::Command<std::string> TestChangeServant{this, "TestChangeServant"};  // "1001,12,2,1": level, rank, star
  engine::Command<int64_t> SelectSvFoDevelop{this, "SelectSvFoDevelop"};      // the servant screens show it
  engine::Command<std::string> SelectServantForBattle{this, "SelectServantForBattle"};  // "1001,1002"
  engine::Command<int64_t> ComposeSv{this, "ComposeSv"};                                // obsolete
};

// Data flows from the user's records into the entries. Entries are never written back; of the
// commands, only TestChangeServant alters a record.
class ServantListManagerController : public LobbyController<ServantListManagerViewModel> {
 public:
  using ViewModel = ServantListManagerViewModel;

 private:
  using Entry = ServantListItemViewModel;
  using Record = Mirel::Data::Entity::PropertyChangeedObservable;
  using Servant = Mirel::Data::Entity::ObservableSingleServant;
  using Weapon = Mirel::Data::Entity::ObservableServantWeapon;
  using Stack = Mirel::Data::Entity::ObservableSingleItem;
  using Job = Mirel::Data::Entity::ObservableJob;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;

  // The Add methods are called by the bound collections and subscribe to what they are given; the
  // Update methods below answer those subscriptions.
  void AddServant(const std::shared_ptr<Servant>& record);
  void AddServantWeapon(Entry& entry, const std::shared_ptr<Weapon>& weapon);
  void AddItem(const std::shared_ptr<Stack>& item);
  void AddQuestJob(const std::shared_ptr<Job>& job);

  // Copies the servant's own values; the weapons have their own records and go through
  // UpdateServantWeapon.
  void UpdateCurrentServant(Entry& entry, const Servant& record);
  void UpdateServantWeapon(Entry& entry, const Weapon& weapon);
  void UpdateItem(int64_t id);
  void UpdatePlayer(Record&);
  void UpdateJobInfo(const Job& job);
  // Both are static because they need only the entry and the rules. They write flags and leave the
  // red star to their callers.
  static void FreshCanCompose(Entry& entry);
  static void FreshCanWeaponSpellPromote(Entry& entry);

  void TestChangeServant(ViewModel& vm, const std::string& values);
  void SelectSvFoDevelop(ViewModel& vm, int64_t id);
  void SelectServantForBattle(ViewModel& vm, const std::string& ids);
  void ComposeSv(ViewModel& vm, int64_t);

  // The gold at the last check, by which UpdatePlayer tells a change of gold from other news about
  // the player.
  int64_t lastUserGold_ = 0;
  // Makes the entries, which AddServant then fills.
  engine::Inject<ServantListItemController> entries_{this};
};

// Gives a panel access to the list.
class ServantListManagerViewBase : public engine::View<ServantListManagerViewModel> {
 public:
  // These pass the call on to the view model's command, so a panel needs no access to the
  // controller.
  void ExecuteTestAddServant(int64_t id) { Model().TestAddServant(id); }
  void ExecuteTestChangeServant(const std::string& values) { Model().TestChangeServant(values); }
  void ExecuteSelectSvFoDevelop(int64_t id) { Model().SelectSvFoDevelop(id); }
  void ExecuteSelectServantForBattle(const std::string& ids) { Model().SelectServantForBattle(ids); }
  void ExecuteComposeSv(int64_t id) { Model().ComposeSv(id); }
};

class ServantListForComposeWeaponView : public ServantListManagerViewBase {};  // on the screen that makes weapons

// The mark on the main screen's servant button.
class ReminderComposeView : public ServantListManagerViewBase {
 private:
  // Follows only NeedShowRedStar and leaves the list itself alone.
  void Bind(ServantListManagerViewModel& vm) override;
};

}  // namespace Tolvane
