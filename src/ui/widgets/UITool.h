// What the screens share.
// Incomplete: only the loot list.
#pragma once

#include "model/bag/DrawResultData.h"
#include "model/bag/LotteryLootData.h"

namespace Tolvane {

struct UITool {
  // The cells of a reward: each loot, then the weapons with the servants that came with them. A weapon without its
  // servant gets no cell.
  static std::vector<LotteryLootData> GetLootDataList(const std::vector<DrawResultData>& weapons,
                                                      std::vector<DrawResultData> loots);
};

}  // namespace Tolvane
