// What feeding a servant would bring.
#include "config/NeededRow.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "rules/ExpDevelopInfo.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {

std::string ServantInfoHelper::ChageServantExpFake(ExpDevelopInfo& info, SvExpItemInfo& item, int num) {
  if (std::string reason = info.CanAddExp(); reason != GlobalErrorCode::kAllowed) return reason;
  int used = std::min(num, item.Num);
  if (used < 1 || item.Exp < 1) return GlobalErrorCode::kAllowed;

  int64_t exp = GMath::Sum(info.ExpFake, int64_t{used} * item.Exp);
  while (exp >= info.ExpLimitFake && info.LevelFake < info.LevelLimit) {
    const TypeCsvServantLevelInfo* next = NeededRow(&ManagerCsv::GetServantLevelInfo, info.LevelFake + 1);
    if (!next) break;
    exp = GMath::Difference(exp, info.ExpLimitFake);
    info.ExpLimitFake = next->levelup_exp;
    ++info.LevelFake;
  }
  const int64_t spare = GMath::Difference(exp, info.ExpLimitFake) / item.Exp;  // those would count nothing
  used = static_cast<int>(used - std::clamp<int64_t>(spare, 0, used));
  info.ExpFake = std::min(exp, info.ExpLimitFake);
  info.useItemArgus.Add(item.ID, used);
  item.Num -= used;
  return GlobalErrorCode::kAllowed;
}

}  // namespace Tolvane::Mirel::Data::Entity
