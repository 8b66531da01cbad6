#include "rules/SpellEffect.h"

#include "config/NeededRow.h"
#include "config/TypeCsvSpell.h"
#include "engine/base/Text.h"

namespace Tolvane {

double SpellEffect(int64_t spell, int level) {
  const TypeCsvSpell* row = spell != 0 ? NeededRow(&ManagerCsv::GetSpell, spell) : nullptr;
  if (!row) return 0;
  const double base = engine::Text::ToDouble(row->string_argu1).value_or(0);
  return base + engine::Text::ToDouble(row->string_argu2).value_or(0) * level;
}

}  // namespace Tolvane
