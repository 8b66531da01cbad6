#include "features/shop/screen/ShopStock.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvGoods.h"
#include "core/GUtilTime.h"
#include "features/shop/ShopSystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "proto/timer.pb.h"
#include "rules/ShopInfoHelper.h"

namespace Tolvane::ShopStock {
namespace {

template <class Test>
bool AnyGoods(const ShopSet& set, Test test) {
  return std::ranges::any_of(set.Shops,
                             [&](const ShopInfo& shop) { return std::ranges::any_of(shop.AllGoods, std::ref(test)); });
}

}  // namespace

std::vector<ShopSet*> SetsIn(int64_t bigSet) {
  std::vector<ShopSet*> sets;
  const auto shop = engine::ViewModelContainer::Current().Find<ShopSystemManagerViewModel>();
  if (!shop) return sets;
  for (const int64_t id : Mirel::Data::Entity::ShopInfoHelper::GetShopSetListInBigSet(bigSet)) {
    if (ShopSet* set = shop->FindSet(id)) sets.push_back(set);
  }
  return sets;
}

bool HasStopped(const ShopSet& set) { return set.StopTime() != 0 && set.StopTime() <= GUtilTime::toUtcTimestamp(); }

bool HasEnded(int64_t goods) {
  const TypeCsvGoods* row = GameTables().GetGoods(goods);
  if (!row || row->time_id == 0) return false;
  const timermod::TimeData* window = Mirel::Data::Entity::TimeInfoHelper::GetTimeDatas(row->time_id);
  return window && window->endtime() != 0 && window->endtime() <= GUtilTime::toUtcTimestamp();
}

bool IsNull(int64_t bigSet) {
  return std::ranges::none_of(SetsIn(bigSet), [](const ShopSet* set) {
    return !HasStopped(*set) && AnyGoods(*set, [](const GoodInfo&) { return true; });
  });
}

bool IsSellOut(int64_t bigSet) {
  return std::ranges::none_of(SetsIn(bigSet), [](const ShopSet* set) {
    return AnyGoods(*set, [](const GoodInfo& goods) { return goods.Num() != 0; });
  });
}

bool IsOutTime(int64_t bigSet) {
  return std::ranges::none_of(SetsIn(bigSet), [](const ShopSet* set) {
    return !HasStopped(*set) && AnyGoods(*set, [](const GoodInfo& goods) { return !HasEnded(goods.ID()); });
  });
}

}  // namespace Tolvane::ShopStock
