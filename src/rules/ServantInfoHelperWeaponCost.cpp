// What feeding a weapon would cost.
#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "rules/ServantInfoHelper.h"
#include "rules/WeaponDevelopInfo.h"
#include "rules/WeaponGrowth.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

void Change(WeaponDevelopInfo& info, WeaponExpItemInfo& item, int num) {
  ServantInfoHelper::ChangeWeaponExpFake(info, item, num);
  info.WeaponCostFake = WeaponGrowth(info).cost;
}

}  // namespace

int ServantInfoHelper::CheckSvWeaponExpNeedGold(WeaponDevelopInfo& info, const WeaponExpItemInfo& weaponExpItemInfo,
                                                int num) {
  const int64_t gold = UserInfo::GetInstance().GetPlayer().Gold();
  for (int count = 1; count <= num; ++count) {
    const WeaponGrowth growth(info, int64_t{count} * weaponExpItemInfo.Exp);
    if (std::floor(growth.cost + 0.5) > gold) return count - 1;
    info.WeaponLevelFake = growth.level;
    info.WeaponExpFake = growth.exp;
    info.WeaponCostFake = growth.cost;
    info.OverFlowExp = growth.waits;
    if (growth.waits || growth.limit == 0) return count;  // no other would count
  }
  return std::max(num, 0);
}

std::string ServantInfoHelper::TryAddWeaponExpFake(int64_t, int level, int64_t exp,
                                                   const std::shared_ptr<WeaponDevelopInfo>& info,
                                                   const std::shared_ptr<WeaponExpItemInfo>& weaponExpItemInfo, int num,
                                                   bool needWarning, ItemIncreaseFresh ItemIncreaseFreshMethod,
                                                   Ref<View::Panel::IntensifyLootItem> IntensifyLootItem) {
  if (info->OverFlowExp > 0) {
    UtilLog::Log("请先提升英灵等级{}|{}|{}", info->OverFlowExp, level, exp);
    return GlobalErrorCode::SERVAN_WEAPON_EXP_REACH_USER_LV;
  }
  std::string reason = CanAddWeaponExp(info->servantCardID, info->WeaponLevelFake, info->WeaponExpFake);
  if (reason != GlobalErrorCode::kAllowed || weaponExpItemInfo->Num < 1) return reason;

  WeaponDevelopInfo next = *info;
  const int count = CheckSvWeaponExpNeedGold(next, *weaponExpItemInfo, std::min(num, weaponExpItemInfo->Num));
  if (count == 0) return GlobalErrorCode::SERVAN_WEAPON_EXP_NEED_GOLD;
  if (!needWarning || next.OverFlowExp == 0) {
    Change(*info, *weaponExpItemInfo, count);
    return GlobalErrorCode::kAllowed;
  }

  // The last one goes beyond what the servant's level allows: the player may leave it out.
  const auto use = [preview = std::weak_ptr(info), item = weaponExpItemInfo, ItemIncreaseFreshMethod,
                    IntensifyLootItem](int num) {
    const auto info = preview.lock();
    if (!info || num == 0) return;
    Change(*info, *item, num);
    ItemIncreaseFreshMethod(IntensifyLootItem, *item);
  };
  ManagerCsv& texts = GameTables();
  Ask(
      texts.GetNameStatic("SvWpExpOverMaxTitle"), texts.GetNameStatic("SvWpExpOverMaxContent"),
      [use, count] { use(count); }, [use, count] { use(count - 1); });
  return GlobalErrorCode::kAllowed;
}

int ServantInfoHelper::TryCancelWeaponExpFake(WeaponDevelopInfo& info, WeaponExpItemInfo& weaponExpItemInfo, int num) {
  Change(info, weaponExpItemInfo, num);
  return 0;
}

}  // namespace Tolvane::Mirel::Data::Entity
