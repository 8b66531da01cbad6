// Keeps the weapons of the shown servant in step with the player's records, and develops them.
#pragma once

#include "features/growth/elements/CurrentServantWeaponInfoViewModel.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableServantWeapon;
class ObservableSingleItem;
class ObservableSingleServant;
class PropertyChangeedObservable;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

struct TypeCsvServantWeapon;

// Serves the lobby's one view model of this class.
class CurrentServantWeaponInfoController : public LobbyController<CurrentServantWeaponInfoViewModel> {
 public:
  using ViewModel = CurrentServantWeaponInfoViewModel;

 private:
  using Record = Mirel::Data::Entity::PropertyChangeedObservable;
  using Servant = Mirel::Data::Entity::ObservableSingleServant;
  using Weapon = Mirel::Data::Entity::ObservableServantWeapon;
  using Stack = Mirel::Data::Entity::ObservableSingleItem;
  using Materials = std::array<ViewModel::Material, 3>;
  using WeaponRow = TypeCsvServantWeapon;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  // `update` hears of each later change of the record.
  template <class R>
  void Watch(const std::shared_ptr<R>& record, void (CurrentServantWeaponInfoController::*update)(R&));

  // The servant and its weapons
  void AddServant(const std::shared_ptr<Servant>& servant);
  void AddServantWeapon(const std::shared_ptr<Weapon>& weapon);
  void ServantCardIDChange(int64_t cardid);
  void List(Servant& servant, bool isUnlock);
  void ServantWeaponCardIDChange(int64_t weapon);
  void UpdateCurrentServant(Servant& servant);
  void UpdateServantWeapon(Weapon& weapon);
  void ShowSelected(const Weapon& weapon);

  // What they need
  void UpdateComposeItemInfo(int64_t weapon);
  void UpdatePromoteSpellItemInfo();
  void ShowMaterials(const Materials& materials, const WeaponRow* row, int64_t (WeaponRow::*item)(int) const,
                     int (WeaponRow::*num)(int) const);
  void UpdateCanUnlock();
  void UpdateCanPromoteSpellInfo();

  // The bag and the purse
  void AddItem(const std::shared_ptr<Stack>& item);
  void UpdateItem(Stack& item);
  void RemoveItem(const std::shared_ptr<Stack>& item);
  void AddEquip(const std::shared_ptr<Stack>& equip);
  void UpdateEquip(Stack& equip);
  void RemoveEquip(const std::shared_ptr<Stack>& equip);
  void AddFood(const Stack& stack);
  void RemoveFood(int64_t id);
  void ShowHeld(int64_t item, int num);
  void CheckPromoteMaterial(int64_t item);
  void UpdatePlayer(Record&) { UpdateCanPromoteSpellInfo(); }

  // The commands
  void SelectWeapon(ViewModel& vm, int64_t weapon);
  void SubmitAddWeaponExp(ViewModel& vm, const UseItemArgus& uses);
  void PromoteWeaponSpell(ViewModel& vm);
  void ComposeWeapon(ViewModel& vm, int64_t weapon);
  void SwitchSkin(ViewModel& vm, int skinIndex);
};

}  // namespace Tolvane
