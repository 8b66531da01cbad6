// Turns rows of equipment into what the screens show of them.
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Tolvane {
struct ServantEquipment;
}

namespace Tolvane::Mirel::View::Panel {

struct CommonEquipmentData;
struct PropItemData;

struct EquipmentUtils {
  static bool CanComposite(const CommonEquipmentData& data);  // from other pieces, not from a number of one item
  static bool CanDress() { return false; }
  static CommonEquipmentData GetCommonEquipmentData(int64_t id, int kind);  // 0: equipment, 1: an item
  static std::shared_ptr<ServantEquipment> ServantEquipmentByObject(int64_t id, int kind);
  static void GetEquipCompoundElements(CommonEquipmentData& equipmentData);  // fills its recipe

  // The attributes of one piece as lines such as "Health +100".
  static std::string GetPropText(int64_t id);
  // The same as records of a list, in the order of their columns.
  static std::vector<std::shared_ptr<PropItemData>> PropsOf(int64_t id);
};

}  // namespace Tolvane::Mirel::View::Panel
