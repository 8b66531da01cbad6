#include "engine/types/TypeRegistry.h"
#include "features/activities/catchgame/UIMoneyGame.h"
#include "features/activities/catchgame/UIMoneyGameJoy.h"

namespace Tolvane {

void RegisterCatchGame(engine::TypeRegistry& types) {
  types.Add<UIMoneyGame>();
  types.Add<UIMoneyGameJoy>();
}

}  // namespace Tolvane
