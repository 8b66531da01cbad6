// Whoever has effects: a unit, a cast, a buff.
#pragma once

#include "core/SharedObjectPool.h"

namespace Tolvane {

class EffectMaster : public engine::Object, public ISharedObjectMaster {
 public:
  void AddSharedObject(Ref<ISharedObject> obj) override;
  void RemoveByID(int64_t id) override;
  void Remove(Ref<ISharedObject> obj) override { RemoveByID(obj.Id()); }
  void ClearAll() override;  // the newest goes first

 private:
  std::vector<Ref<ISharedObject>> list_;
};

}  // namespace Tolvane
