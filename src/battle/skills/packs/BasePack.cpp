/*
 * Merges two rolls of a pack into one and writes a roll out as text.
 */
#include "battle/skills/packs/BasePack.h"

#include "engine/base/Text.h"

namespace Tolvane {

PackParam& PackParam::Overlay(const PackParam& other) {
  isHit |= other.isHit;
  // Starting from a new `PackParam`, true & false gives false: one undodged roll settles it.
  isDodge &= other.isDodge;
  isPhasicCrit |= other.isPhasicCrit;
  isMagicCrit |= other.isMagicCrit;
  return *this;
}

std::string PackParam::ToString() const {
  using engine::Text::Of;
  return fmt::format("\nisHit :{}\nisDodge :{}\nisPhasicCrit :{}\nisMagicCrit :{}\n", Of(isHit), Of(isDodge),
                     Of(isPhasicCrit), Of(isMagicCrit));
}

}  // namespace Tolvane
