#include "battle/pools/SimpleObjectPool.h"

#include "assets/AssetsManager.h"
#include "battle/buffs/bullets/BulletFactory.h"
#include "battle/buffs/bullets/BulletPartFactory.h"
#include "battle/fx/EffectBase.h"
#include "battle/units/ai/BehaviourTree.h"
#include "core/UtilLog.h"

namespace Tolvane {

using AssetsType = AssetsManager::AssetsType;

void SimpleObjectPool::Fill(int count, Maker clone) {
  for (int i = 0; i < (count == 0 ? 1 : count); ++i) {
    Item item = (this->*clone)();
    if (!item.resource) return;
    items_.push_back(std::move(item));
  }
}

Ref<IResource> SimpleObjectPool::Lend(Maker clone) {
  if (Ref<IResource> free = GetExistOne()) return free;
  Fill(1, clone);
  return GetExistOne();
}

Ref<IResource> SimpleObjectPool::GetExistOne() {
  std::erase_if(items_, [](const Item& each) { return !each.resource; });  // destroyed, perhaps with its scene
  auto free = std::ranges::find(items_, false, &Item::isLent);
  if (free == items_.end()) return nullptr;
  free->isLent = true;
  Ref<IResource> resource = free->resource;
  resource->OnBorrow();
  return resource;
}

void SimpleObjectPool::CreateAndSaveNewOne(const Ref<IResource>& obj) {
  items_.push_back({.resource = obj, .isLent = true});
  obj->OnBorrow();
}

void SimpleObjectPool::Return(const Ref<IResource>& obj) {
  auto item = std::ranges::find(items_, obj, &Item::resource);
  if (item == items_.end()) {
    return UtilLog::LogWarning("Not has the behavior-tree ref in ressource-pool {}", obj.Id());
  }
  item->isLent = false;
  if (obj) obj->OnReturn();
}

void SimpleObjectPool::OnFullFill() {
  for (const Item& each : items_) {
    if (each.resource) each.resource->OnFullFill();
  }
}

int SimpleObjectPool::InFreeCount() const { return static_cast<int>(std::ranges::count(items_, true, &Item::isLent)); }

std::vector<Ref<IResource>> SimpleObjectPool::All() const {
  std::vector<Ref<IResource>> all;
  for (const Item& each : items_) all.push_back(each.resource);
  return all;
}

template <>
SimpleObjectPool::Item SimpleObjectPool::Clone<Bullet>() const {
  Ref<SceneObject> object = AssetsManager::LoadAndInstantiate(path_, AssetsType::Mob);
  if (object) object->SetActive(false);
  auto bullet = BulletPartFactory::CreateBullet(BulletFactory::GetTPL(GetID(id_)), object, path_);
  bullet->OnCloneComplete();
  return {bullet.get(), bullet};
}

template <>
SimpleObjectPool::Item SimpleObjectPool::Clone<EffectBase>() const {
  Ref<SceneObject> object = AssetsManager::LoadAndInstantiate(path_, AssetsType::Effect);
  if (!object) return {};
  Ref<EffectBase> effect = object->GetOrAdd<EffectBase>();
  effect->OnCloneComplete();
  object->SetName(id_);
  object->SetActive(false);
  return {effect};
}

template <>
SimpleObjectPool::Item SimpleObjectPool::Clone<BehaviourTree>() const {
  if (path_.empty()) {
    engine::Log::Error("path not set ...");
    return Item();
  }
  auto graph = AssetsManager::LoadResources<engine::Graph>(path_, AssetsType::Mob);
  auto source = std::dynamic_pointer_cast<BehaviourTree>(graph);
  if (!source) return {};
  auto tree = source->Preload();
  tree->OnCloneComplete();
  return {tree.get(), tree};
}

}  // namespace Tolvane
