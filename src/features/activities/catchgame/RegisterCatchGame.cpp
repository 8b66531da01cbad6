#include "engine/types/TypeRegistry.h"
#include "features/activities/catchgame/MoneyGameControl.h"
#include "features/activities/catchgame/MoneyGameOver.h"
#include "features/activities/catchgame/UIMoneyGame.h"
#include "features/activities/catchgame/UIMoneyGameJoy.h"

namespace Tolvane {

void RegisterCatchGame(engine::TypeRegistry& types) {
  types.Add<Mirel::View::Panel::MoneyGameControl>();
  types.Add<Mirel::Data::NetIO::MoneyGameOver>();
  types.Add<UIMoneyGame>();
  types.Add<UIMoneyGameJoy>();
}

}  // namespace Tolvane
