#include "model/bag/DrawResultData.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void DrawResultData::Describe(engine::TypeInfo<DrawResultData>& type) {
  using Self = DrawResultData;
  type.Field("LootType", &Self::LootType).Field("LootID", &Self::LootID).Field("Value", &Self::Value);
  type.Field("Num", &Self::Num).Field("isFirstGet", &Self::isFirstGet).Field("Pieces", &Self::Pieces);
  type.Field("HaveKnifeStone", &Self::HaveKnifeStone);
}

}  // namespace Tolvane
