#include "battle/skills/packs/PackCombiner.h"

#include "battle/buffs/BufferPack.h"
#include "battle/skills/packs/ControlPacks.h"
#include "battle/skills/packs/DamagePackProcessor.h"
#include "battle/skills/packs/HealthPack.h"
#include "battle/units/Entity.h"

namespace Tolvane {

PackCombiner::PackCombiner(Entity& target)
    : entity_(target),
      processorList_{std::make_unique<BuffPackProcessor>(target),   std::make_unique<DispelPackProcessor>(target),
                     std::make_unique<HealthPackProcessor>(target), std::make_unique<DamagePackProcessor>(target),
                     std::make_unique<VectorPackProcessor>(target), std::make_unique<TauntPackProcessor>(target)} {}

PackCombiner::~PackCombiner() = default;

void PackCombiner::Collect(const std::shared_ptr<BasePack>& pack) {
  for (const auto& processor : processorList_) processor->Collect(pack);
}

// A pack that arrives during the pass is still resolved in it if its processor is yet to come.
void PackCombiner::CombinCaculate() {
  if (entity_.isDead()) return;
  for (const auto& processor : processorList_) {
    try {
      processor->Calulate();
    } catch (...) {
      processor->Reset();  // or the same packs would be resolved again in every step
      throw;
    }
    processor->Reset();
  }
}

void PackCombiner::Reset() {
  for (const auto& processor : processorList_) processor->Reset();
}

void PackCombiner::Clear() {
  for (const auto& processor : processorList_) processor->Clear();
}

}  // namespace Tolvane
