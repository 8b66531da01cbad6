// What the buttons of the weapon screens do. Each handler checks, changes the player's record and tells the server.
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/growth/elements/CurrentServantWeaponInfoController.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/ProtocolManager.h"
#include "net/requests/WeaponRequests.h"
#include "rules/ServantInfoHelper.h"
#include "rules/WeaponDevelopInfo.h"
#include "rules/WeaponGrowth.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Mirel::View::Panel::UITool;

void CurrentServantWeaponInfoController::Wire(ViewModel& vm) {
  using Self = CurrentServantWeaponInfoController;
  On(vm.SelectWeapon, &Self::SelectWeapon);
  On(vm.SubmitAddWeaponExp, &Self::SubmitAddWeaponExp);
  On(vm.PromoteWeaponSpell, &Self::PromoteWeaponSpell);
  On(vm.ComposeWeapon, &Self::ComposeWeapon);
  On(vm.SwitchSkin, &Self::SwitchSkin);
}

namespace {

constexpr int kAwakenedSkin = 2;

Package& Bag() { return CurrentUser().GetPackage(); }
ObservableSingleServant* ServantOf(int64_t id) { return CurrentUser().GetServantInfo().GetObservableServantsByID(id); }

// Null if the servant has no such weapon, or it is not locked as asked.
ObservableServantWeapon* WeaponOf(ObservableSingleServant& servant, int64_t id, bool isUnlock) {
  for (const auto& weapon : servant.ServantWeapons()) {
    if (weapon->WeaponCardID() == id && weapon->IsUnLock() == isUnlock) return weapon.get();
  }
  return nullptr;
}

void Pay(int64_t gold) { CurrentPlayer().SetGold(CurrentPlayer().Gold() - gold); }

template <class Request, class... A>
void Send(A&&... arguments) {
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<Request>(std::forward<A>(arguments)...));
}

}  // namespace

void CurrentServantWeaponInfoController::SelectWeapon(ViewModel& vm, int64_t weapon) {
  const auto listed = std::ranges::find(vm.WeaponList, weapon, &ServantWeaponSimpleInfo::WeaponCardID);
  if (listed == vm.WeaponList.end()) return UtilLog::LogError("SelectWeapon id erorr:{}", weapon);
  vm.CurrentWeaponCardID = weapon;
}

// Experience

namespace {

// Tries all before anything is taken. Logs and returns null if the rule refuses one.
std::shared_ptr<WeaponDevelopInfo> Feed(int64_t servant, const UseItemArgus& uses) {
  auto growth = std::make_shared<WeaponDevelopInfo>(servant);
  for (const auto& [id, num] : uses.Arugs) {
    const auto food = std::make_shared<WeaponExpItemInfo>(id, num, static_cast<int>(WeaponGrowth::ExpOf(id)), num);
    const std::string refusal = ServantInfoHelper::TryAddWeaponExpFake(
        servant, growth->WeaponLevelFake, growth->WeaponExpFake, growth, food, num, false, {}, nullptr);
    if (refusal == GlobalErrorCode::kAllowed) continue;
    UtilLog::LogError("####can not add weapon exp：{}", refusal);
    return nullptr;
  }
  return growth;
}

// What goes beyond the levels that the servant allows is kept, up to a limit.
int64_t ExpOf(const WeaponDevelopInfo& growth) {
  return growth.WeaponExpFake + std::max(std::min(growth.OverFlowExp, growth.OverFlowExpMax), 0);
}

void TakeFromBag(const UseItemArgus& uses) {
  for (const auto& [id, num] : uses.Arugs) {
    if (GameTables().GetItem(id)) {
      Bag().ChangeItemCount(id, -num);
    } else if (GameTables().GetServantEquip(id)) {
      Bag().ChangeEquipCount(id, -num);
    }
  }
}

void SendFood(int64_t servant, const UseItemArgus& uses) {
  std::vector<int64_t> items, equips;
  std::vector<int> itemNums, equipNums;
  for (const auto& [id, num] : uses.Arugs) {
    const bool isEquip = GameTables().GetServantEquip(id) != nullptr;
    (isEquip ? equips : items).push_back(id);
    (isEquip ? equipNums : itemNums).push_back(num);
  }
  Send<ServantWeaponAddExp>(servant, items, itemNums, equips, equipNums);
}

}  // namespace

void CurrentServantWeaponInfoController::SubmitAddWeaponExp(ViewModel&, const UseItemArgus& uses) {
  if (uses.Arugs.empty()) UtilLog::Log("SubmitAddWeaponExp arg is empty");
  Servant* servant = ServantOf(SingleServant->ServantCardID);
  const auto growth = servant ? Feed(servant->ServantCardID(), uses) : nullptr;
  if (!growth) return;
  TakeFromBag(uses);
  Pay(static_cast<int64_t>(std::floor(growth->WeaponCostFake + 0.5)));
  servant->SetWeaponExp(ExpOf(*growth));
  servant->SetWeaponLevel(growth->WeaponLevelFake);
  SendFood(servant->ServantCardID(), uses);
}

// New weapons

namespace {

// Whoever owns the servant already gets pieces of it with each new weapon.
int PiecesWith(int rare) {
  switch (rare) {
    case UITool::kRareSSR:
      return Constants::Number("SERVANT_PIECE_WITH_WEAPON_SSR");
    case UITool::kRareSR:
      return Constants::Number("SERVANT_PIECE_WITH_WEAPON_SR");
    case UITool::kRareR:
      return Constants::Number("SERVANT_PIECE_WITH_WEAPON_R");
    default:
      return 0;
  }
}

}  // namespace

void CurrentServantWeaponInfoController::ComposeWeapon(ViewModel&, int64_t weapon) {
  const std::string refusal = ServantInfoHelper::CanComposeWeapon(weapon);
  if (refusal != GlobalErrorCode::kAllowed) return UtilLog::LogError("ComposeWeapon:{}", refusal);
  const WeaponRow& row = *GameTables().GetServantWeapon(weapon);  // the rule has asked for that row and its servant
  Servant& servant = *ServantOf(row.servant_id);
  Weapon* locked = WeaponOf(servant, weapon, false);
  if (!locked || !servant.GetSvTD()) return UtilLog::LogError("ComposeWeapon: {} has no record", weapon);
  for (int i = 1; i <= 3; ++i) Bag().ChangeItemCount(row.compose_item_id(i), -row.compose_item_num(i));
  if (servant.IsExist()) {  // after the payment, which makes room for them
    Bag().ChangeItemCount(servant.GetSvTD()->item_id, PiecesWith(row.weapon_rare));
  } else {
    servant.SetIsExist(true);
  }
  locked->SetIsUnLock(true);
  Send<ServantWeaponCompose>(weapon);
}

// Promotion and skins

void CurrentServantWeaponInfoController::PromoteWeaponSpell(ViewModel& vm) {
  const int64_t id = vm.CurrentWeaponCardID, servantID = SingleServant->ServantCardID;
  const std::string refusal = ServantInfoHelper::CanPromoteWeaponSpell(id);
  if (refusal != GlobalErrorCode::kAllowed) return UtilLog::LogError("PromoteWeaponSpell : {}", refusal);
  Servant* servant = ServantOf(servantID);
  Weapon* weapon = servant ? WeaponOf(*servant, id, true) : nullptr;
  if (!weapon) return UtilLog::LogError("PromoteWeaponSpell Not Found : {}", servantID);
  const WeaponRow& row = *GameTables().GetServantWeapon(id);
  for (int i = 1; i <= 3; ++i) Bag().ChangeItemCount(row.promote1_item(i), -row.promote1_item_num(i));
  weapon->SetWaponSpellPromoteLv(weapon->WaponSpellPromoteLv() + 1);
  Pay(row.promote1_gold);
  weapon->SetWpCurSkin(kAwakenedSkin);
  weapon->SetWpSkins(weapon->WpSkins() | 1 << (kAwakenedSkin - 1));
  UpdateCanPromoteSpellInfo();
  UpdatePromoteSpellItemInfo();
  Send<ServantWeaponSpellPromote>(id);
}

void CurrentServantWeaponInfoController::SwitchSkin(ViewModel& vm, int skinIndex) {
  const int64_t weapon = vm.CurrentWeaponCardID, servant = SingleServant->ServantCardID;
  if (ServantInfoHelper::CanSwitchWeaponSkin(servant, weapon, skinIndex) != GlobalErrorCode::kAllowed) return;
  CurrentUser().GetServantInfo().GetObservableServantWeaponByID(servant, weapon)->SetWpCurSkin(skinIndex);
  Send<ServantSwitchWeaponSkin>(weapon, skinIndex);
}

}  // namespace Tolvane
