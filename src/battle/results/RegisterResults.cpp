#include "battle/results/SUT_Item.h"
#include "battle/results/SettlementBuyItemPanel.h"
#include "battle/results/SettlementCells.h"
#include "battle/results/SettlementParts.h"
#include "battle/results/SettlementUI.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterResults(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<BarBase>();
  types.Add<FailCausePanel>();
  types.Add<FCP_Item>();
  types.Add<SBIP_Item>();
  types.Add<SUT_Item>();
  types.Add<SeetlementWatchmenUI>();
  types.Add<SetItemInfo>();
  types.Add<SettlementBuyItemPanel>();
  types.Add<SettlementLoot>();
  types.Add<SettlementLootUI>();
  types.Add<SettlementTask>();
  types.Add<SettlementUI>();
  types.Add<UIImageSwitch>();
}

}  // namespace Tolvane
