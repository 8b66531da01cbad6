#include "engine/types/TypeRegistry.h"
#include "ui/hud/BattleNumberPanel.h"

namespace Tolvane {

void RegisterUiHud(engine::TypeRegistry& types) {
  // The display of a battle.
  types.Add<BattleNumberPanel>();
}

}  // namespace Tolvane
