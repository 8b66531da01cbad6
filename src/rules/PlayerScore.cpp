#include "rules/PlayerScore.h"

#include "config/NeededRow.h"
#include "config/TypeCsvAttributeValue.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "engine/math/Math.h"

namespace Tolvane {

int PlayerScore::GetPCS(int64_t level) {
  const TypeCsvCharacterLevelInfo* row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, level);
  if (!row) return 0;
  float sum = 0;
  int64_t attribute = 0;
  for (int value : {row->hp, row->physical_attack, row->magical_attack, row->physical_defense, row->magical_defense}) {
    const TypeCsvAttributeValue* weight = NeededRow(&ManagerCsv::GetAttributeValue, ++attribute);
    if (weight) sum += static_cast<float>(value) * (static_cast<float>(weight->attr_value) / 10000);
  }
  return engine::Truncate(sum);
}

}  // namespace Tolvane
