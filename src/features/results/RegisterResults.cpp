#include "engine/types/TypeRegistry.h"
#include "features/results/SUT_Item.h"
#include "features/results/SettlementBuyItemPanel.h"
#include "features/results/SettlementCells.h"
#include "features/results/SettlementParts.h"
#include "features/results/SettlementUI.h"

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
