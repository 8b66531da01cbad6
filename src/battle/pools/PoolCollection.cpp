#include "battle/pools/PoolCollection.h"

#include "battle/pools/SimpleObjectPool.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct Pools {
  OrderedMap<std::string, std::shared_ptr<SimpleObjectPool>> poolDic;
};
auto& PoolDic() { return engine::Services::Get<Pools>().poolDic; }

}  // namespace

std::shared_ptr<SimpleObjectPool> PoolCollection::GetPool(const std::string& key) {
  auto pool = FindPool(key);
  if (!pool) UtilLog::LogWarning("Can not find target pool " + key);
  return pool;
}

std::shared_ptr<SimpleObjectPool> PoolCollection::FindPool(const std::string& key) {
  auto* pool = PoolDic().Find(key);
  return pool ? *pool : nullptr;
}

void PoolCollection::AddPool(const std::string& key, std::shared_ptr<SimpleObjectPool> pool) {
  if (!PoolDic().Contains(key)) PoolDic().Set(key, std::move(pool));
}

void PoolCollection::ClearPool() { PoolDic().Clear(); }

void PoolCollection::LasyFullFill() {
  for (const auto& [key, pool] : PoolDic()) pool->OnFullFill();
}

}  // namespace Tolvane
