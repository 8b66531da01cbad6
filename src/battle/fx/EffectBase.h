// An effect that is seen in the battle.
#pragma once

#include "core/IResource.h"
#include "core/SharedObjectPool.h"

namespace Tolvane {

// It ends with the first of its masters that lets go of it.
class EffectBase : public engine::Component, public IResource, public ISharedObject {
 public:
  void AppendMaster(Ref<ISharedObjectMaster> master) override;
  void DeleteSelf() override { engine::Destroy(Owner()); }
  Ref<ISharedObjectMaster> GetMaster(int64_t id) const override;
  std::vector<Ref<ISharedObjectMaster>> GetMasters() const override { return masters_; }

  void OnBorrow() override;
  void OnReturn() override;

 private:
  std::vector<Ref<ISharedObjectMaster>> masters_;
};

}  // namespace Tolvane
