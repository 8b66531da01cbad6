#include "features/growth/equipment/EquipmentUtils.h"

#include <fmt/format.h>

#include "config/NeededRow.h"
#include "config/ObservableRows.h"
#include "config/TypeCsvServantEquip.h"
#include "features/growth/elements/PropItem.h"
#include "model/GameDataHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/ArticleData.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using Data::Entity::GameDataHelper;

bool EquipmentUtils::CanComposite(const CommonEquipmentData& data) { return data.debris.empty(); }

CommonEquipmentData EquipmentUtils::GetCommonEquipmentData(int64_t id, int kind) {
  return CommonEquipmentData::ServantEquipmentToCommonEquipmentData(*ServantEquipmentByObject(id, kind));
}

// Without a row it is empty.
std::shared_ptr<ServantEquipment> EquipmentUtils::ServantEquipmentByObject(int64_t id, int kind) {
  auto equipment = std::make_shared<ServantEquipment>();
  const GameDataHelper::Cells cells = GameDataHelper::GetEquipDetailByID(std::to_string(id), kind);
  if (cells.empty()) return equipment;
  equipment->EquipID = std::get<std::string>(cells[0]);
  equipment->EquipName = std::get<std::string>(cells[1]);
  equipment->EquipDesc = std::get<std::string>(cells[2]);
  equipment->EquipIcon = std::get<std::string>(cells[3]);
  equipment->EquipColor = std::get<int32_t>(cells[4]);
  return equipment;
}

void EquipmentUtils::GetEquipCompoundElements(CommonEquipmentData& equipmentData) {
  const GameDataHelper::Cells recipe = GameDataHelper::GetEquipCompoundElements(equipmentData.id);
  if (recipe.size() == 2) {
    equipmentData.debris = {static_cast<int>(std::get<int64_t>(recipe[0])), std::get<int32_t>(recipe[1])};
  } else if (!recipe.empty()) {
    equipmentData.needEquipmentList.clear();
    for (const auto& part : recipe) {
      if (const auto id = std::get<int64_t>(part); id != 0) equipmentData.needEquipmentList.push_back(id);
    }
  }
}

std::string EquipmentUtils::GetPropText(int64_t id) {
  constexpr int kShown = 13;  // the kinds that have a name
  const auto sums = GameDataHelper::GetEquipmentProperties({id});
  std::string text;
  for (int kind = 1; kind <= kShown; ++kind) {
    if (sums[kind - 1] != 0)
      text += ScreenTools::StaticText("{0}+{1}", UITool::GetAttributeIext(kind), sums[kind - 1]) + "\n";
  }
  return text;
}

std::vector<std::shared_ptr<PropItemData>> EquipmentUtils::PropsOf(int64_t id) {
  constexpr int kAttributes = 5;
  std::vector<std::shared_ptr<PropItemData>> props;
  const TypeCsvServantEquip* row = NeededRow(&ManagerCsv::GetServantEquip, id);
  for (int i = 1; row && i <= kAttributes; ++i) {
    if (row->attribute_type(i) != 0)
      props.push_back(
          std::make_shared<PropItemData>(row->attribute_type(i), static_cast<float>(row->attribute_value(i))));
  }
  return props;
}

}  // namespace Tolvane::Mirel::View::Panel
