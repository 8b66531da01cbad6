#include "rules/ItemContents.h"

#include "config/TypeCsvItem.h"

namespace Tolvane {

std::vector<ItemContent> ContentsOf(const TypeCsvItem& item) {
  constexpr int kSlots = 15;
  std::vector<ItemContent> contents;
  for (int i = 1; i <= kSlots; ++i) {
    if (item.item_set_type(i) != 0)
      contents.push_back({item.item_set_type(i), item.item_set_id(i), item.item_set_value(i), item.item_set_num(i)});
  }
  return contents;
}

}  // namespace Tolvane
