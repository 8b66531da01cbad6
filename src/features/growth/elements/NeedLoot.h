// A material that a growth action takes, and how many of it.
#pragma once

#include "model/progress/LevelRecords.h"

namespace Tolvane {

class NeedLoot : public NotifyingRecord {
 public:
  NeedLoot() = default;  // asks for nothing: its item has no id
  NeedLoot(int64_t item, int num) : Item_(Loot(item, GlobalEnum::ResType::Item)), NeedNum_(num) {}

  NOTIFYING(Loot, Item);
  NOTIFYING(int, NeedNum);
};

}  // namespace Tolvane
