#include "rules/WeaponGrowth.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantWeaponAttr.h"
#include "core/GMath.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/WeaponDevelopInfo.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

const TypeCsvServantWeaponAttr* Row(int64_t weaponInfo, int level) {
  return ManagerCsv::GetInstance().GetServantWeaponAttr(GMath::IdOfLevel(weaponInfo, level, 1000));
}

int64_t Bar(const WeaponDevelopInfo& info, int level) {
  const TypeCsvServantWeaponAttr* row = level < info.WeaponLevelMax ? Row(info.weaponInfo, level) : nullptr;
  return row ? row->levelup_exp : 0;
}

}  // namespace

int64_t WeaponGrowth::ExpOf(int64_t id) {
  if (const TypeCsvItem* item = ManagerCsv::GetInstance().GetItem(id)) return item->weapon_value;
  const TypeCsvServantEquip* equip = ManagerCsv::GetInstance().GetServantEquip(id);
  return equip ? equip->weapon_value : 0;
}

bool WeaponGrowth::CanReach(const ObservableSingleServant& servant, int level) {
  const TypeCsvServantWeaponAttr* row = servant.GetSvTD() ? Row(servant.GetSvTD()->weapon_info, level) : nullptr;
  return row && servant.Level() >= row->min_level;
}

WeaponGrowth::WeaponGrowth(const WeaponDevelopInfo& info, int64_t more)
    : gain(more), level(info.WeaponLevel), exp(info.WeaponExp), limit(Bar(info, level)), info_(info) {
  for (const auto& [id, num] : info.useItemArgus.Arugs) gain = GMath::Sum(gain, num * ExpOf(id));
  if (gain > 0) Feed();
}

void WeaponGrowth::Feed() {
  const ObservableSingleServant* servant =
      UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(info_.servantCardID);
  int64_t total = GMath::Sum(exp, gain);
  while (limit != 0 && total >= limit && servant && CanReach(*servant, GMath::Sum(level, 1))) {
    Pay(level, exp, limit);
    total = GMath::Difference(total, limit);
    exp = 0;
    limit = Bar(info_, ++level);
  }
  Pay(level, exp, std::min(total, limit));
  exp = std::min(total, limit);
  if (limit == 0 || total < limit) return;
  waits = true;
  overflow = GMath::Difference(total, limit);
  PayAhead(overflow);
}

// What is kept for levels that wait for the servant's is paid now, as far as the player's own level allows them.
void WeaponGrowth::PayAhead(int64_t rest) {
  int next = GMath::Sum(level, 1);
  for (; next < info_.WeaponLevelCacheMaxLimitByUserLevel && Bar(info_, next) < rest; ++next) {
    Pay(next, 0, Bar(info_, next));
    rest = GMath::Difference(rest, Bar(info_, next));
  }
  Pay(next, 0, std::min(rest, Bar(info_, next)));
}

// Each part of a level costs its share of the level's price.
void WeaponGrowth::Pay(int ofLevel, int64_t from, int64_t to) {
  const int64_t bar = Bar(info_, ofLevel);
  if (to <= from || bar == 0) return;
  const float share = static_cast<float>(GMath::Difference(to, from)) / static_cast<float>(bar);
  cost += static_cast<float>(Row(info_.weaponInfo, ofLevel)->levelup_gold) * share;
}

}  // namespace Tolvane::Mirel::Data::Entity
