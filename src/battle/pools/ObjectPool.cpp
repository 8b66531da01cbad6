#include "battle/pools/ObjectPool.h"

#include "battle/units/Hierarchy.h"
#include "engine/core/Services.h"

namespace Tolvane {

void ObjectPool::CreatePool(const Ref<Component>& prefab) { instance()->objectLookup_.try_emplace(prefab->Owner()); }

Ref<SceneObject> ObjectPool::Take(const Ref<SceneObject>& prefab, Vec3 position, Quat rotation) {
  auto pool = objectLookup_.find(prefab);
  if (pool == objectLookup_.end()) return engine::Instantiate(prefab, position, rotation);

  Ref<SceneObject> copy;
  for (auto& waiting = pool->second; !copy && !waiting.empty(); waiting.pop_front()) copy = waiting.front();
  if (copy) {
    copy->SetParent(nullptr);
    copy->SetLocalPosition(position);
    copy->SetLocalRotation(rotation);
    copy->SetActive(true);
  } else {
    copy = engine::Instantiate(prefab, position, rotation);
  }
  prefabLookup_[copy] = prefab;
  return copy;
}

void ObjectPool::Recycle(const Ref<Component>& obj) {
  if (!obj) return;
  Ref<ObjectPool> pool = instance();
  Ref<SceneObject> copy = obj->Owner();
  auto known = pool->prefabLookup_.extract(copy);
  if (!known) return engine::Destroy(copy);
  pool->objectLookup_[known.mapped()].push_back(copy);
  copy->SetParent(pool->Owner());
  copy->SetActive(false);
}

int ObjectPool::Count(const Ref<Component>& prefab) {
  const auto& lookup = instance()->objectLookup_;
  auto pool = lookup.find(prefab->Owner());
  return pool == lookup.end() ? 0 : static_cast<int>(pool->second.size());
}

void ObjectPool::Clear() {
  instance()->objectLookup_.clear();
  instance()->prefabLookup_.clear();
}

Ref<ObjectPool> ObjectPool::instance() {
  struct Holder {
    Ref<ObjectPool> pool;
  };
  Ref<ObjectPool>& pool = engine::Services::Get<Holder>().pool;
  if (!pool) pool = SceneObject::Create("_ObjectPool", Hierarchy::mainLayer())->Add<ObjectPool>();
  return pool;
}

}  // namespace Tolvane
