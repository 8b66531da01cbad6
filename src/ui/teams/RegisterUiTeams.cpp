#include "engine/types/TypeRegistry.h"
#include "ui/teams/SettlementUI.h"

namespace Tolvane {

void RegisterUiTeams(engine::TypeRegistry& types) { types.Add<Mirel::View::Panel::SettlementUI>(); }

}  // namespace Tolvane
