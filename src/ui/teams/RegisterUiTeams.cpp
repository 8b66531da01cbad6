#include "engine/types/TypeRegistry.h"
#include "ui/teams/SUT_Item.h"
#include "ui/teams/SettlementUI.h"

namespace Tolvane {

void RegisterUiTeams(engine::TypeRegistry& types) {
  types.Add<Mirel::View::Panel::SettlementUI>();
  types.Add<Mirel::View::Panel::SUT_Item>();
}

}  // namespace Tolvane
