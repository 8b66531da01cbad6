#include "battle/pools/SharedObjectPool.h"

#include "engine/core/Services.h"

namespace Tolvane {

SharedObjectPool& SharedObjectPool::GetInstance() { return engine::Services::Get<SharedObjectPool>(); }

void SharedObjectPool::AddSharedObject(const Ref<ISharedObject>& obj) {
  if (++addedSinceSweep_ >= kSweepInterval) DropDestroyed();
  if (list_.empty() || list_.back() != obj) list_.push_back(obj);  // each of its masters hands it in
  for (const auto& master : obj->GetMasters()) masters_.insert(master);
}

void SharedObjectPool::DropDestroyed() {
  addedSinceSweep_ = 0;
  std::erase(list_, nullptr);
  std::erase_if(masters_, [](const auto& master) { return !master; });
}

void SharedObjectPool::RemoveSharedObject(const Ref<ISharedObject>& obj) {
  if (std::erase(list_, obj) > 0 && obj) obj->DeleteSelf();
}

void SharedObjectPool::RemoveSharedObjectMaster(const Ref<ISharedObjectMaster>& master) {
  if (master && masters_.contains(master)) master->ClearAll();
}

void SharedObjectPool::ClearAll() {
  masters_.clear();
  auto list = std::exchange(list_, {});
  for (auto each = list.rbegin(); each != list.rend(); ++each) {
    if (*each) (*each)->DeleteSelf();
  }
}

}  // namespace Tolvane
