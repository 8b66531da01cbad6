#include "features/growth/servant/Spell.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "config/TypeCsvSpell.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "rules/SpellEffect.h"

namespace Tolvane {

namespace {

// Texts mark the number that grows with the level by "##" and the level itself by "$$".
std::string EffectOf(const TypeCsvSpell& row, int level) {
  using namespace engine::Text;
  const double number = std::nearbyint(SpellEffect(row.ID, level));  // halves go to the even neighbour
  std::string text = GameTables().GetName(row.spell_desc_floor);
  text = Replace(text, "##", Fixed(number, 0));
  text = Replace(text, "$$", Of(level));
  return Replace(text, "\\n", "\n");
}

}  // namespace

Spell::Spell(int64_t spellID, int lv, int i) {
  if (spellID == 0) return;
  SpellID_ = std::to_string(spellID);
  SpellLevel_ = lv;

  if (i >= kActive && i <= kPassive3) {
    SpellType_ = i == kActive ? kSummon : i == kPassive1 ? kGuard : kPassive;
    if (const TypeCsvServantLevelInfo* level = GameTables().GetServantLevelInfo(lv))
      SpellCost_ = i == kActive ? level->spell_cost_active : level->spell_cost_passive;
  }

  const TypeCsvSpell* row = NeededRow(&ManagerCsv::GetSpell, spellID);
  if (!row) return;
  SpellName_ = GameTables().GetName(row->spell_name);
  SpellDesc_ = GameTables().GetName(row->spell_desc_top);
  SpellEffect_ = EffectOf(*row, lv);
  SpellIcon_ = row->spell_icon;
}

}  // namespace Tolvane
