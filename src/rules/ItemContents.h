// What chests and packs hold.
#pragma once

#include <cstdint>
#include <vector>

namespace Tolvane {

struct TypeCsvItem;

struct ItemContent {
  int type = 0;  // a GlobalEnum::ResType
  int64_t id = 0;
  int value = 0, num = 0;
};

std::vector<ItemContent> ContentsOf(const TypeCsvItem& item);  // in its order, without the empty slots

}  // namespace Tolvane
