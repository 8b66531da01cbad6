#include "features/growth/elements/CurrentServantWeaponInfoController.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalErrorCode.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/Allowed.h"
#include "rules/ServantInfoHelper.h"
#include "rules/WeaponGrowth.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;

namespace {

// Records notify of every assignment.
template <class R, class T>
void SetIfChanged(R& record, T (R::*get)() const, void (R::*set)(T), std::type_identity_t<T> value) {
  if ((record.*get)() != value) (record.*set)(value);
}

}  // namespace

// What it follows

void CurrentServantWeaponInfoController::Initialize(ViewModel& vm) {
  using Self = CurrentServantWeaponInfoController;
  for (const Materials& materials : {vm.PromoteMaterials(), vm.ComposeMaterials()}) {
    for (const ViewModel::Material& material : materials) material.need = std::make_shared<NeedLoot>();
  }
  UserInfo& user = CurrentUser();
  using StackPtr = std::shared_ptr<Stack>;
  engine::BindCollection(user.GetServantInfo().ObservableServants(), vm, {this, &Self::AddServant}, {});
  vm.AddBinding(vm.CurrentWeaponCardID.Subscribe({this, &Self::ServantWeaponCardIDChange}));
  vm.AddBinding(SingleServant->ServantCardID.Subscribe({this, &Self::ServantCardIDChange}));
  engine::BindCollection<StackPtr>(user.GetPackage().ObservableItems(), vm, {this, &Self::AddItem},
                                   {this, &Self::RemoveItem});
  engine::BindCollection<StackPtr>(user.GetPackage().ObservableEquips(), vm, {this, &Self::AddEquip},
                                   {this, &Self::RemoveEquip});
  vm.AddBinding(user.GetPlayer().Subscribe({this, &Self::UpdatePlayer}));
  KeepWithPlayer(vm);
}

template <class R>
void CurrentServantWeaponInfoController::Watch(const std::shared_ptr<R>& record,
                                               void (CurrentServantWeaponInfoController::*update)(R&)) {
  const auto changed = [this, update](Record& each) { (this->*update)(static_cast<R&>(each)); };
  CurrentServantWeaponInfo->AddBinding(record->Subscribe({this, changed}));
}

// The servant and its weapons

void CurrentServantWeaponInfoController::AddServant(const std::shared_ptr<Servant>& servant) {
  using Self = CurrentServantWeaponInfoController;
  Watch(servant, &Self::UpdateCurrentServant);
  engine::BindCollection(servant->ServantWeapons(), *CurrentServantWeaponInfo, {this, &Self::AddServantWeapon}, {});
}

void CurrentServantWeaponInfoController::AddServantWeapon(const std::shared_ptr<Weapon>& weapon) {
  Watch(weapon, &CurrentServantWeaponInfoController::UpdateServantWeapon);
}

void CurrentServantWeaponInfoController::ServantCardIDChange(int64_t cardid) {
  ViewModel& vm = *CurrentServantWeaponInfo;
  vm.WeaponList.Clear();
  if (Servant* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(cardid)) {
    List(*servant, true);
    List(*servant, false);
  }
  vm.CurrentWeaponCardID = vm.WeaponList.Count() > 0 ? vm.WeaponList[0]->WeaponCardID() : 0;
  UpdateCanUnlock();
  UpdateCanPromoteSpellInfo();
}

void CurrentServantWeaponInfoController::List(Servant& servant, bool isUnlock) {
  for (const WeaponRow* row : GameDataHelper::GetInstance().GetServantWeaponByServantID(servant.ServantCardID())) {
    const auto found = std::ranges::find_if(servant.ServantWeapons(), [&](const auto& weapon) {
      return weapon->WeaponCardID() == row->ID && weapon->IsUnLock() == isUnlock;
    });
    if (found == servant.ServantWeapons().end()) continue;
    const Weapon& weapon = **found;
    CurrentServantWeaponInfo->WeaponList.Add(std::make_shared<ServantWeaponSimpleInfo>(
        row->ID, weapon.WaponSpellPromoteLv(), isUnlock, weapon.WpSkins(), weapon.WpCurSkin()));
  }
}

void CurrentServantWeaponInfoController::ServantWeaponCardIDChange(int64_t weapon) {
  const int64_t servant = SingleServant->ServantCardID;
  if (Servant* shown = CurrentUser().GetServantInfo().GetObservableServantsByID(servant)) UpdateCurrentServant(*shown);
  const Weapon* selected = CurrentUser().GetServantInfo().GetObservableServantWeaponByID(servant, weapon);
  const Weapon none;
  ShowSelected(selected ? *selected : none);
  if (selected && !selected->IsUnLock()) return UpdateComposeItemInfo(weapon);
  UpdatePromoteSpellItemInfo();
  UpdateCanPromoteSpellInfo();
}

void CurrentServantWeaponInfoController::UpdateCurrentServant(Servant& servant) {
  ViewModel& vm = *CurrentServantWeaponInfo;
  if (servant.ServantCardID() != SingleServant->ServantCardID) return;
  SetIfChanged(vm.WeaponExp, servant.WeaponExp());
  SetIfChanged(vm.WeaponLevel, servant.WeaponLevel());
  SetIfChanged(vm.ServantWeaponSpellLv, servant.WeaponLevel());
}

void CurrentServantWeaponInfoController::UpdateServantWeapon(Weapon& weapon) {
  if (weapon.ServantCardID() != SingleServant->ServantCardID) return;
  using Listed = ServantWeaponSimpleInfo;
  for (const auto& listed : CurrentServantWeaponInfo->WeaponList) {
    if (listed->WeaponCardID() != weapon.WeaponCardID()) continue;
    SetIfChanged(*listed, &Listed::SpellPromoteLv, &Listed::SetSpellPromoteLv, weapon.WaponSpellPromoteLv());
    SetIfChanged(*listed, &Listed::isUnlock, &Listed::SetisUnlock, weapon.IsUnLock());
    SetIfChanged(*listed, &Listed::CurrentSkinIndex, &Listed::SetCurrentSkinIndex, weapon.WpCurSkin());
    SetIfChanged(*listed, &Listed::SkinState, &Listed::SetSkinState, weapon.WpSkins());
  }
  if (weapon.WeaponCardID() == CurrentServantWeaponInfo->CurrentWeaponCardID) ShowSelected(weapon);
}

void CurrentServantWeaponInfoController::ShowSelected(const Weapon& weapon) {
  ViewModel& vm = *CurrentServantWeaponInfo;
  SetIfChanged(vm.IsUnlock, weapon.IsUnLock());
  SetIfChanged(vm.WeaponSpellPromoteLv, weapon.WaponSpellPromoteLv());
  SetIfChanged(vm.CurrentSkinIndex, weapon.WpCurSkin());
  SetIfChanged(vm.SkinState, weapon.WpSkins());
}

// What they need

void CurrentServantWeaponInfoController::UpdateComposeItemInfo(int64_t weapon) {
  ShowMaterials(CurrentServantWeaponInfo->ComposeMaterials(), NeededRow(&ManagerCsv::GetServantWeapon, weapon),
                &WeaponRow::compose_item_id, &WeaponRow::compose_item_num);
  UpdateCanUnlock();
}

// All promotions of a weapon take the same.
void CurrentServantWeaponInfoController::UpdatePromoteSpellItemInfo() {
  ViewModel& vm = *CurrentServantWeaponInfo;
  const bool canRise = vm.WeaponSpellPromoteLv < Constants::Number("CHARACTER_MAX_WEAPON_SPELL_PROMOTE");
  ShowMaterials(vm.PromoteMaterials(), canRise ? GameTables().GetServantWeapon(vm.CurrentWeaponCardID) : nullptr,
                &WeaponRow::promote1_item, &WeaponRow::promote1_item_num);
}

void CurrentServantWeaponInfoController::ShowMaterials(const Materials& materials, const WeaponRow* row,
                                                       int64_t (WeaponRow::*item)(int) const,
                                                       int (WeaponRow::*num)(int) const) {
  int number = 0;
  for (const ViewModel::Material& material : materials) {
    ++number;
    const int64_t id = row ? (row->*item)(number) : 0;
    material.need = id != 0 ? std::make_shared<NeedLoot>(id, (row->*num)(number)) : std::make_shared<NeedLoot>();
    SetIfChanged(material.held, CurrentUser().GetPackage().GetItemNum(id));
  }
}

void CurrentServantWeaponInfoController::UpdateCanUnlock() {
  const auto& weapons = CurrentServantWeaponInfo->WeaponList;
  int number = 0;
  for (const ViewModel::Place& place : CurrentServantWeaponInfo->Places()) {
    if (number == weapons.Count()) return;
    const ServantWeaponSimpleInfo& weapon = *weapons[number++];
    SetIfChanged(place.id, weapon.WeaponCardID());
    SetIfChanged(place.canCompose,
                 !weapon.isUnlock() && IsAllowed(ServantInfoHelper::CanComposeWeapon(weapon.WeaponCardID())));
  }
}

void CurrentServantWeaponInfoController::UpdateCanPromoteSpellInfo() {
  for (const ViewModel::Place& place : CurrentServantWeaponInfo->Places())
    SetIfChanged(place.canPromote, IsAllowed(ServantInfoHelper::CanPromoteWeaponSpell(place.id)));
}

// The bag

void CurrentServantWeaponInfoController::AddItem(const std::shared_ptr<Stack>& item) {
  AddFood(*item);
  CheckPromoteMaterial(item->ID());
  Watch(item, &CurrentServantWeaponInfoController::UpdateItem);
}

void CurrentServantWeaponInfoController::UpdateItem(Stack& item) {
  ShowHeld(item.ID(), item.Num());
  UpdateEquip(item);
  CheckPromoteMaterial(item.ID());
  UpdateCanUnlock();
}

void CurrentServantWeaponInfoController::RemoveItem(const std::shared_ptr<Stack>& item) {
  ShowHeld(item->ID(), 0);
  RemoveFood(item->ID());
  CheckPromoteMaterial(item->ID());
}

void CurrentServantWeaponInfoController::AddEquip(const std::shared_ptr<Stack>& equip) {
  AddFood(*equip);
  Watch(equip, &CurrentServantWeaponInfoController::UpdateEquip);
}

void CurrentServantWeaponInfoController::UpdateEquip(Stack& equip) {
  for (const auto& food : CurrentServantWeaponInfo->WeaponExpItems) {
    if (food->ID == equip.ID()) SetIfChanged(food->Num, equip.Num());
  }
}

void CurrentServantWeaponInfoController::RemoveEquip(const std::shared_ptr<Stack>& equip) { RemoveFood(equip->ID()); }

void CurrentServantWeaponInfoController::AddFood(const Stack& stack) {
  if (WeaponGrowth::ExpOf(stack.ID()) <= 0) return;
  const auto food = engine::ViewModelContainer::Current().Get<ServantWeaponExpItemController>().Create();
  food->ID = stack.ID();
  food->Num = stack.Num();
  food->Info = PackageItemDetail(stack.ID());
  CurrentServantWeaponInfo->WeaponExpItems.Add(food);
}

void CurrentServantWeaponInfoController::RemoveFood(int64_t id) {
  auto& foods = CurrentServantWeaponInfo->WeaponExpItems;
  for (int i = foods.Count() - 1; i >= 0; --i) {
    if (foods[i]->ID == id) return foods.RemoveAt(i);
  }
}

void CurrentServantWeaponInfoController::ShowHeld(int64_t item, int num) {
  ViewModel& vm = *CurrentServantWeaponInfo;
  for (const Materials& materials : {vm.PromoteMaterials(), vm.ComposeMaterials()}) {
    for (const ViewModel::Material& material : materials) {
      if (material.need->Item().lootID() == std::to_string(item)) SetIfChanged(material.held, num);
    }
  }
}

void CurrentServantWeaponInfoController::CheckPromoteMaterial(int64_t item) {
  const auto& materials = GameDataHelper::GetInstance().GetPromoteServantWeaponNeedItem();
  if (std::ranges::find(materials, item) != std::ranges::end(materials)) UpdateCanPromoteSpellInfo();
}

}  // namespace Tolvane
