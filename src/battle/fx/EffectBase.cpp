#include "battle/fx/EffectBase.h"

#include "engine/types/TypeRegistry.h"

namespace Tolvane {
namespace {

void ToOrigin(const Ref<SceneObject>& object) {
  object->SetLocalPosition({});
  object->SetLocalRotation({});
}

}  // namespace

void EffectBase::AppendMaster(Ref<ISharedObjectMaster> master) {
  master->AddSharedObject(this);
  masters_.push_back(master);
}

Ref<ISharedObjectMaster> EffectBase::GetMaster(int64_t id) const {
  auto master = std::ranges::find(masters_, id, &Ref<ISharedObjectMaster>::Id);
  return master == masters_.end() ? nullptr : *master;
}

void EffectBase::OnBorrow() {
  Owner()->SetActive(true);
  ToOrigin(Owner());
  for (const auto& child : Owner()->Children()) {
    child->SetActive(false);
    child->SetLocalPosition({});
  }
}

void EffectBase::OnReturn() {
  Owner()->SetActive(false);
  Owner()->SetParent(nullptr);
  ToOrigin(Owner());
}

void RegisterBattleFx(engine::TypeRegistry& types) { types.Add<EffectBase>(); }

}  // namespace Tolvane
