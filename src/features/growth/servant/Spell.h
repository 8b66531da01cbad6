// What the servant screens show of one spell of a servant.
#pragma once

#include "model/NotifyingRecord.h"

namespace Tolvane {

class Spell : public NotifyingRecord {
 public:
  enum Slot { kActive = 1, kPassive1, kPassive2, kPassive3 };
  // The types. Each is also the key of its caption: GetNameStatic(spell.SpellType()).
  static constexpr const char *kSummon = "召唤技", *kGuard = "守护技", *kPassive = "被动技能";

  Spell() = default;
  Spell(int64_t spellID, int lv, int i);  // `i` is its slot; spell 0 leaves the record empty

  NOTIFYING(std::string, SpellID);
  NOTIFYING(int, SpellLevel);
  NOTIFYING(int, SpellCost);  // of its next level, in gold
  NOTIFYING(std::string, SpellName);
  NOTIFYING(std::string, SpellDesc);
  NOTIFYING(std::string, SpellType);
  NOTIFYING(std::string, SpellIcon);
  NOTIFYING(std::string, SpellEffect);  // with the numbers of its level
};

}  // namespace Tolvane
