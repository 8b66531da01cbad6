/*
 * Writes the values and marks of a `DamageInfo` as one line of text, in the order of their
 * declaration and without the three object references.
 */
#include "battle/skills/packs/DamageInfo.h"

#include "engine/base/Text.h"

namespace Tolvane {

std::string DamageInfo::ToString() const {
  std::string text = "【DamageInfo】";
  const auto add = [&text](std::string_view name, auto value) {
    text += fmt::format("{}:{}     ", name, engine::Text::Of(value));
  };
  // The names are plain strings, so a field that is added or renamed must be entered here by hand.
  add("isDamage", isDamage);
  add("physicValue", physicValue);
  add("magicValue", magicValue);
  add("solidValue", solidValue);
  add("healValue", healValue);
  add("isCombin", isCombin);
  add("isHit", isHit);
  add("isAbsorb", isAbsorb);
  add("isCritical", isCritical);
  add("isImmue", isImmue);
  add("isDodge", isDodge);
  add("isBackhit", isBackhit);
  add("isSteal", isSteal);
  add("isResist", isResist);
  add("isStun", isStun);
  add("isSlience", isSlience);
  add("isNomove", isNomove);
  add("isLinklife", isLinklife);
  return text;
}

}  // namespace Tolvane
