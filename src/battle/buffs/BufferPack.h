// The pack that brings up to three buffs to a unit.
#pragma once

#include <array>

#include "battle/skills/packs/BasePack.h"

namespace Tolvane {

struct BuffSourcePropDTO;

struct BufferPack : BasePack {
  static constexpr PackKind kKind = PackKind::Buff;
  BufferPack() : BasePack(kKind) {}
  std::string ToString() const;

  std::array<int64_t, 3> ids{};  // a slot whose id or layer count is 0 is empty
  std::array<int, 3> layers{};
  Ref<Entity> source;
  Ref<Entity> target;
  std::shared_ptr<const BuffSourcePropDTO> buffSourceVO;
};

class BuffPackProcessor : public PackProcessor<BufferPack> {
 public:
  using PackProcessor::PackProcessor;
  void Calulate() override;

 private:
  void Apply(const BufferPack& pack);
};

}  // namespace Tolvane
