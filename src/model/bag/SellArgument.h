// The argument of the bag's commands: sell, use and open.
#pragma once

#include <cstdint>
#include <string>

namespace Tolvane {

// Each setter notifies, also when the value stays the same.
class SellArgument {
 public:
  int64_t id() const { return id_; }
  void SetId(int64_t value) { Change(id_, value, "id"); }
  int num() const { return num_; }
  void SetNum(int value) { Change(num_, value, "num"); }
  int64_t addgold() const { return addgold_; }  // what a sale brings
  void SetAddgold(int64_t value) { Change(addgold_, value, "addgold"); }
  // For a sale, 0 is an item and any other value a piece of equipment. For a chest it is the item's sub-type.
  int ItemType() const { return itemType_; }
  void SetItemType(int value) { Change(itemType_, value, "ItemType"); }

  int64_t TargetItem = 0;                      // chosen from a chest
  Signal<const std::string&> PropertyChanged;  // with the property's name

 private:
  template <class T>
  void Change(T& field, T value, const char* name) {
    field = value;
    PropertyChanged(name);
  }

  int64_t id_ = 0;
  int num_ = 0;
  int64_t addgold_ = 0;
  int itemType_ = 0;
};

}  // namespace Tolvane
