#include "engine/types/TypeRegistry.h"
#include "ui/hud/BattleNumberPanel.h"
#include "ui/hud/BattleUI.h"

namespace Tolvane {

void RegisterUiHud(engine::TypeRegistry& types) {
  // The display of a battle.
  types.Add<BattleNumberPanel>();
  types.Add<BattleScreenPanel>();
  types.Add<BattleUI>();
}

}  // namespace Tolvane
