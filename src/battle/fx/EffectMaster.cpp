/*
 * Keeps a master's effects in order of arrival and passes each addition and removal on to
 * SharedObjectPool. A removal takes the entry off the list before it tells the pool, so a call
 * back into this master during the pool's work finds the entry gone already.
 */
#include "battle/fx/EffectMaster.h"

#include <ranges>

#include "battle/fx/EffectBase.h"

namespace Tolvane {

void EffectMaster::AddSharedObject(Ref<ISharedObject> obj) {
  std::erase(list_, nullptr);  // those that have ended through another master or by themselves
  SharedObjectPool::GetInstance().AddSharedObject(obj);
  list_.push_back(obj);
}

Ref<EffectBase> EffectMaster::GetEffectByURL(std::string_view url) const {
  for (const Ref<ISharedObject>& each : list_ | std::views::reverse) {
    const Ref<EffectBase> effect = each.As<EffectBase>();
    if (effect && effect->url == url) return effect;
  }
  return nullptr;
}

void EffectMaster::RemoveByID(int64_t id) {
  const auto found = std::ranges::find(list_, id, &Ref<ISharedObject>::Id);
  if (found == list_.end()) return;
  const Ref<ISharedObject> obj = *found;
  list_.erase(found);
  SharedObjectPool::GetInstance().RemoveSharedObject(obj);
}

void EffectMaster::RemoveEffectByURL(std::string_view url) {
  if (const Ref<EffectBase> effect = GetEffectByURL(url)) RemoveByID(effect.Id());
}

void EffectMaster::ClearAll() {
  // Emptied before the loop, so a call back into this master cannot change the vector being
  // walked.
  const auto effects = std::exchange(list_, {});
  for (const auto& effect : effects | std::views::reverse) SharedObjectPool::GetInstance().RemoveSharedObject(effect);
}

}  // namespace Tolvane
