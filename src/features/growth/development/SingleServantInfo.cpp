#include "features/growth/development/SingleServantInfo.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalErrorCode.h"
#include "features/growth/elements/CurrentServantWeaponInfoViewModel.h"
#include "features/growth/servant/SingleServantViewModel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "rules/Allowed.h"
#include "rules/ServantInfoHelper.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using Data::Entity::ServantInfoHelper;

namespace {

NeedLootInfo Need(int64_t item, int num) { return {item, num, CurrentUser().GetPackage().GetItemNum(item)}; }

}  // namespace

// The weapon

SingleWeaponInfo::SingleWeaponInfo(int64_t id, int weaponIndex, CurrentServantWeaponInfoViewModel* weaponViewModel) {
  Bind(id, weaponIndex, weaponViewModel);
}

void SingleWeaponInfo::Bind(int64_t id, int weaponIndex, CurrentServantWeaponInfoViewModel* weaponViewModel) {
  this->id = id;
  this->weaponIndex = weaponIndex;
  isUnlock = false;
  awakeNeedRank = Constants::Number("PROMOTE_UNLOCK_RANK");
  if (weaponViewModel) ReadState(*weaponViewModel);
  if (id != 0) ReadTables();
}

void SingleWeaponInfo::ReadState(CurrentServantWeaponInfoViewModel& weapons) {
  exp = weapons.WeaponExp;
  level = weapons.WeaponLevel;
  const auto listed = std::ranges::find(weapons.WeaponList, id, &ServantWeaponSimpleInfo::WeaponCardID);
  if (listed == weapons.WeaponList.end()) return;
  const ServantWeaponSimpleInfo& weapon = **listed;
  isAwake = weapon.SpellPromoteLv() >= Constants::Number("CHARACTER_MAX_WEAPON_SPELL_PROMOTE");
  isUnlock = weapon.isUnlock();
  skinUnlockStates = weapon.SkinState();
  currentSkinIndex = weapon.CurrentSkinIndex();
}

void SingleWeaponInfo::ReadTables() {
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, id);
  if (!row) return;
  servantID = row->servant_id;
  canAwake = IsAllowed(ServantInfoHelper::CanPromoteWeaponSpell(id));
  canCompound = IsAllowed(ServantInfoHelper::CanComposeWeapon(id));
  composeItem1 = Need(row->compose_item_id1, row->compose_item_num1);
  composeItem2 = Need(row->compose_item_id2, row->compose_item_num2);
  composeItem3 = Need(row->compose_item_id3, row->compose_item_num3);
  awakeItem1 = Need(row->promote1_item1, row->promote1_item_num1);
  awakeItem2 = Need(row->promote1_item2, row->promote1_item_num2);
  awakeItem3 = Need(row->promote1_item3, row->promote1_item_num3);
  patk = static_cast<float>(ServantPropertyInfo::GetWeaponPhysicalATK(servantID, id, -1));
  matk = static_cast<float>(ServantPropertyInfo::GetWeaponMagicalATK(servantID, id, -1));
  awakeNeedGold = row->promote1_gold;
  const TypeCsvServant* servant = isUnlock ? GameTables().GetServant(servantID) : nullptr;
  if (servant) expLimit = ServantInfoHelper::GetWeaponExpLimit(servant->weapon_info, static_cast<int>(level));
}

// The servant

void SingleServantInfo::Bind(SingleServantViewModel& servantViewModel,
                             CurrentServantWeaponInfoViewModel& weaponViewModel) {
  id = servantViewModel.ServantCardID;
  exp = servantViewModel.Exp;
  expLimt = servantViewModel.ExpLimit;
  level = servantViewModel.Lv;
  star = servantViewModel.Star;
  favLv = servantViewModel.FavLv;
  favExp = servantViewModel.FavExp;
  rank = servantViewModel.Rank;
  imageSerial = servantViewModel.CurrentImange;
  canRankUp = IsAllowed(ServantInfoHelper::CanRankUp(id));
  canStarUp = IsAllowed(ServantInfoHelper::CanAddServantStar(id));
  currentWeaponID = weaponViewModel.CurrentWeaponCardID;
  ReadWeapons(&weaponViewModel);
  if (!GetWeapon(selectWeaponID)) selectWeaponID = defaultWeapon;
}

void SingleServantInfo::Bind(int64_t servantID) {
  id = servantID;
  ReadWeapons(nullptr);
  if (!GetWeapon(currentWeaponID)) currentWeaponID = defaultWeapon;
}

void SingleServantInfo::ReadWeapons(CurrentServantWeaponInfoViewModel* weaponViewModel) {
  weaponInfos.clear();
  for (const TypeCsvServantWeapon* row : UITool::GetServantWeaponTable()) {
    if (row->servant_id != id || row->ID == 0) continue;
    const int number = static_cast<int>(weaponInfos.size()) + 1;
    weaponInfos.push_back(std::make_shared<SingleWeaponInfo>(row->ID, number, weaponViewModel));
  }
  if (!weaponInfos.empty()) defaultWeapon = weaponInfos.front()->id;
}

SingleServantInfo::WeaponPtr SingleServantInfo::GetWeapon(int64_t weaponID) const {
  const auto found = std::ranges::find(weaponInfos, weaponID, &SingleWeaponInfo::id);
  return found != weaponInfos.end() ? *found : nullptr;
}

}  // namespace Tolvane::Mirel::View::Panel
