#include "rules/WeaponDevelopInfo.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeaponAttr.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {

WeaponDevelopInfo::WeaponDevelopInfo(int64_t servantCardID) : servantCardID(servantCardID) {
  const UserInfo& info = UserInfo::GetInstance();
  const ObservableSingleServant* servant = info.GetServantInfo().GetObservableServantsByID(servantCardID);
  if (!servant || !servant->GetSvTD()) {
    UtilLog::LogError("there is no servant {}", servantCardID);
    return;
  }
  weaponInfo = servant->GetSvTD()->weapon_info;
  WeaponLevelFake = WeaponLevel = servant->WeaponLevel();
  WeaponExpFake = WeaponExp = servant->WeaponExp();
  WeaponExpLimitFake = ServantInfoHelper::GetWeaponExpLimit(weaponInfo, WeaponLevel);

  auto row = [this](int level) {
    return NeededRow(&ManagerCsv::GetServantWeaponAttr, GMath::IdOfLevel(weaponInfo, level, 1000));
  };
  auto highestFor = [&](int ownerLevel) {
    int level = 0;
    while (level + 1 < WeaponLevelMax) {
      const TypeCsvServantWeaponAttr* next = row(level + 1);
      if (!next || next->min_level > ownerLevel) break;
      ++level;
    }
    return level;
  };
  WeaponLevelMax = Constants::Number("CHARACTER_MAX_WEAPON_LEVEL");
  WeaponLevelMaxLimitByServantLevel = highestFor(servant->Level());
  WeaponLevelCacheMaxLimitByUserLevel = highestFor(info.GetPlayer().Level());
  for (int level = WeaponLevelMaxLimitByServantLevel; level <= WeaponLevelCacheMaxLimitByUserLevel; ++level) {
    const TypeCsvServantWeaponAttr* next = row(level + 1);
    if (!next) break;
    OverFlowExpMax = GMath::Sum(OverFlowExpMax, next->levelup_exp);
    OverFlowCostGoldExpMax = GMath::Sum(OverFlowCostGoldExpMax, next->levelup_gold);
  }
}

void WeaponDevelopInfo::Describe(engine::TypeInfo<WeaponDevelopInfo>& type) {
  type.Constructor<int64_t>();
  FIELDS(servantCardID, WeaponLevel, WeaponExp, WeaponLevelFake, WeaponExpFake, WeaponExpLimitFake, WeaponLevelMax,
         increasedTotalExp, WeaponCostFake, OverFlowExp, useItemArgus);
}

void WeaponExpItemInfo::Describe(engine::TypeInfo<WeaponExpItemInfo>& type) {
  type.Constructor<int64_t, int, int, int>();
  FIELDS(ID, Num, Exp, NumMax);
}

}  // namespace Tolvane::Mirel::Data::Entity
