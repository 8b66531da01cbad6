// What feeding a weapon would bring.
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeaponAttr.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"
#include "rules/WeaponDevelopInfo.h"
#include "rules/WeaponGrowth.h"

namespace Tolvane::Mirel::Data::Entity {

int ServantInfoHelper::GetWeaponExpLimit(int64_t weaponid, int level) {
  const TypeCsvServantWeaponAttr* row =
      ManagerCsv::GetInstance().GetServantWeaponAttr(GMath::IdOfLevel(weaponid, level, 1000));
  return row ? row->levelup_exp : 0;
}

std::string ServantInfoHelper::CanAddWeaponExp(int64_t servantCardID, int level, int64_t exp) {
  ObservableSingleServant* servant = UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(servantCardID);
  if (!servant || !servant->GetSvTD()) return GlobalErrorCode::SERVAN_SERVANT_NULL;
  if (std::ranges::none_of(servant->ServantWeapons(), [](const auto& weapon) { return weapon->IsUnLock(); }))
    return GlobalErrorCode::SERVAN_WEAPON_NULL;
  if (level >= Constants::Number("CHARACTER_MAX_WEAPON_LEVEL")) return GlobalErrorCode::SERVAN_WEAPON_EXP_REACH_MAX_LV;
  const bool hasRoom = WeaponGrowth::CanReach(*servant, GMath::Sum(level, 1)) ||
                       exp < GetWeaponExpLimit(servant->GetSvTD()->weapon_info, level);
  return hasRoom ? GlobalErrorCode::kAllowed : GlobalErrorCode::SERVAN_WEAPON_EXP_REACH_USER_LV;
}

int ServantInfoHelper::ChangeWeaponExpFake(WeaponDevelopInfo& info, WeaponExpItemInfo& weaponExpItemInfo, int num) {
  WeaponExpItemInfo& item = weaponExpItemInfo;
  const int64_t value = WeaponGrowth::ExpOf(item.ID);
  if (value <= 0) return 0;
  const int picked = item.NumMax - item.Num;
  const int used = std::max(std::min(num, item.Num), -picked);
  info.useItemArgus.Add(item.ID, used);
  const WeaponGrowth growth(info);
  // Of those that are new, as many go back as would only add to what the servant's level holds up.
  const int spare = static_cast<int>(std::clamp<int64_t>(growth.overflow / value, 0, std::max(used, 0)));
  info.useItemArgus.Add(item.ID, -spare);
  item.Num -= used - spare;

  info.WeaponLevelFake = growth.level;
  info.WeaponExpFake = growth.exp;
  info.WeaponExpLimitFake = growth.limit;
  info.OverFlowExp = GMath::Sum(0, GMath::Difference(growth.overflow, spare * value));
  info.increasedTotalExp = static_cast<float>(GMath::Difference(growth.gain, spare * value));
  return 0;
}

}  // namespace Tolvane::Mirel::Data::Entity
