#include "core/SharedObjectPool.h"

#include "engine/core/Services.h"

namespace Tolvane {

SharedObjectPool& SharedObjectPool::GetInstance() { return engine::Services::Get<SharedObjectPool>(); }

void SharedObjectPool::AddSharedObject(const Ref<ISharedObject>& obj) {
  list_.push_back(obj);
  for (const auto& master : obj->GetMasters()) masters_.insert(master);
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
