#include "battle/fx/EffectMaster.h"

namespace Tolvane {

void EffectMaster::AddSharedObject(Ref<ISharedObject> obj) {
  SharedObjectPool::GetInstance().AddSharedObject(obj);
  list_.push_back(obj);
}

void EffectMaster::RemoveByID(int64_t id) {
  auto found = std::ranges::find(list_, id, &Ref<ISharedObject>::Id);
  if (found == list_.end()) return;
  Ref<ISharedObject> obj = *found;
  list_.erase(found);
  SharedObjectPool::GetInstance().RemoveSharedObject(obj);
}

void EffectMaster::ClearAll() {
  auto list = std::exchange(list_, {});
  for (auto each = list.rbegin(); each != list.rend(); ++each)
    SharedObjectPool::GetInstance().RemoveSharedObject(*each);
}

}  // namespace Tolvane
