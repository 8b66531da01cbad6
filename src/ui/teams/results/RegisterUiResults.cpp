#include "engine/types/TypeRegistry.h"
#include "ui/teams/results/SettlementBuyItemPanel.h"
#include "ui/teams/results/SettlementCells.h"
#include "ui/teams/results/SettlementParts.h"

namespace Tolvane {

void RegisterUiResults(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<BarBase>();
  types.Add<FailCausePanel>();
  types.Add<FCP_Item>();
  types.Add<SBIP_Item>();
  types.Add<SeetlementWatchmenUI>();
  types.Add<SetItemInfo>();
  types.Add<SettlementBuyItemPanel>();
  types.Add<SettlementLoot>();
  types.Add<SettlementLootUI>();
  types.Add<SettlementTask>();
  types.Add<UIImageSwitch>();
}

}  // namespace Tolvane
