// What a cell of reward and loot lists shows.
#pragma once

#include "ui/widgets/UIRawResData.h"

namespace Tolvane {

class LotteryLootData : public Mirel::View::Panel::UIRawResData {
 public:
  LotteryLootData(int64_t resID, int lootCount) { OriginID = resID, OriginNum = lootCount; }  // -1: no count is shown
  LotteryLootData(GlobalEnum::ResType rType, int lootCount) {
    OriginType = rType, OriginNum = lootCount;
  }  // a currency
};

}  // namespace Tolvane
