#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneGlobalMask.h"
#include "features/lobby/MainUIRoot.h"
#include "features/lobby/PlainScreen.h"

namespace Tolvane {

void RegisterLobby(engine::TypeRegistry& types) {
  types.Add<MainSceneGlobalMask>();
  types.Add<MainUIRoot>();
  types.Add<Mirel::View::Panel::PlainScreen>();
}

}  // namespace Tolvane
