// The owner of effects: a unit, a cast or a buff.
#pragma once

#include <string_view>
#include <vector>

#include "battle/pools/SharedObjectPool.h"

namespace Tolvane {

class EffectBase;

// An effect may have several masters and ends as soon as any of them removes it.
class EffectMaster : public engine::Object, public ISharedObjectMaster {
 public:
  void AddSharedObject(Ref<ISharedObject> obj) override;
  Ref<EffectBase> GetEffectByURL(std::string_view url) const;  // the newest live effect of that template

  void RemoveByID(int64_t id) override;
  void Remove(Ref<ISharedObject> obj) override { RemoveByID(obj.Id()); }
  void RemoveEffectByURL(std::string_view url);  // ends the newest effect of that template
  void ClearAll() override;                      // ends all of them, newest first

 private:
  std::vector<Ref<ISharedObject>> list_;  // oldest first
};

}  // namespace Tolvane
