/*
 * Adds the buffs of queued packs to the unit that the processor serves. A pack that did not hit
 * adds none and goes to `ShowNonDamageInfo` instead.
 */
#include "battle/buffs/BufferPack.h"

#include "battle/buffs/BuffUtil.h"
#include "battle/skills/LoggerModual.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/Entity.h"

namespace Tolvane {

std::string BufferPack::ToString() const {
  std::string text = fmt::format("BuffPack: Count {}::", ids.size());
  for (size_t slot = 0; slot < ids.size(); ++slot) text += fmt::format("buffid:{} Layer:{}, ", ids[slot], layers[slot]);
  return text;
}

void BuffPackProcessor::Calulate() {
  // Without packs the end line is not logged either.
  if (packs_.empty()) return;
  OldestFirst([this](const BufferPack& pack) { Apply(pack); });
  Logger::Debug(Logger::kPack, nullptr, LoggerPackModual::FUNC_NAME_PACK_BUFF_END);
}

void BuffPackProcessor::Apply(const BufferPack& pack) {
  if (!pack.param.isHit) return PackUtil::ShowNonDamageInfo(pack, entity);
  // The test sees the slot before it is decremented, so the unsigned counter runs 2, 1, 0 and
  // stops without wrapping.
  for (size_t slot = pack.ids.size(); slot-- > 0;)
    if (pack.ids[slot] != 0 && pack.layers[slot] != 0)
      BuffUtil::AddBuffWithAttached(pack.ids[slot], &entity, pack.source, pack.buffSourceVO, pack.layers[slot]);
}

}  // namespace Tolvane
