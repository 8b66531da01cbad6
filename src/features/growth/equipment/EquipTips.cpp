#include "features/growth/equipment/EquipTips.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantEquip.h"
#include "engine/ui/Table.h"
#include "features/growth/elements/PropItem.h"
#include "features/growth/equipment/EquipmentUtils.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

void EquipTips::Awake() {
  ResTips::Awake();
  propValues = ScreenTools::Child<UIPanelSingleContainer>(Owner(), "Container/DetailTable/Props");
}

void EquipTips::OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) {
  ResTips::OpenPanel(std::move(data), target);
  if (!resTipsData || !propValues) return;
  propValues->Create(EquipmentUtils::PropsOf(resTipsData->uiRawResData->id));
  if (detailTable) detailTable->Reposition();
}

// The base class prices items only. It has prepared the description.
void EquipTips::DrawPrice() {
  const TypeCsvServantEquip* equip = GameTables().GetServantEquip(resTipsData->id);
  if (equip) price = equip->sell_price;
  ResTips::DrawPrice();
}

}  // namespace Tolvane::Mirel::View::Panel
