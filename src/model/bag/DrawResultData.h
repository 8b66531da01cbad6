// One entry of the screens that show what the player has got.
#pragma once

#include "model/servants/Piece.h"

namespace Tolvane {

struct DrawResultData {
  int LootType = 0;  // a GlobalEnum::ResType
  int64_t LootID = 0;
  int64_t Value = 0;
  int Num = 0;
  bool isFirstGet = false;      // the player's first servant, weapon or outfit of this kind
  std::vector<Piece> Pieces;    // what a duplicate turns into
  bool HaveKnifeStone = false;  // the stones that came with a duplicate weapon are part of this

  bool operator==(const DrawResultData&) const = default;
  static void Describe(engine::TypeInfo<DrawResultData>& type);
};

}  // namespace Tolvane
