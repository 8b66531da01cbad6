// A unit's collector: it keeps the packs thrown at the unit during a step and resolves them in the unit's late step.
#pragma once

#include <array>
#include <memory>

namespace Tolvane {

class Entity;
class IPackProcessor;
struct BasePack;

// Kinds are resolved in a fixed order: buffs, dispels, heals, damage, shifts, taunts. A buff therefore already acts on
// the blow that arrives with it.
class PackCombiner {
 public:
  explicit PackCombiner(Entity& target);
  ~PackCombiner();

  void Collect(const std::shared_ptr<BasePack>& pack);  // for `PackUtil::ThrowToTarget`
  void CombinCaculate();                                // does nothing for a dead unit
  void Reset();                                         // drops the waiting packs; running shifts stay
  void Clear();                                         // also ends the running shifts, for a unit that starts afresh

 private:
  Entity& entity_;
  std::array<std::unique_ptr<IPackProcessor>, 6> processorList_;
};

}  // namespace Tolvane
