#include "model/bag/DrawResultData.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void DrawResultData::Describe(engine::TypeInfo<DrawResultData>& type) {
  FIELDS(LootType, LootID, Value, Num, isFirstGet, Pieces, HaveKnifeStone);
}

}  // namespace Tolvane
