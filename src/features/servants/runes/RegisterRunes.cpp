#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/servants/runes/RuneManager.h"

namespace Tolvane {

void RegisterRunes(engine::TypeRegistry& types) {
  MainSceneManager::Provide<RuneItemController>();
  MainSceneManager::Provide<RuneManagerController>();
  types.Add<RuneDevelpoView>();
  types.Add<RuneItemViewBase>();
  types.Add<RuneManagerView>();
  types.Add<ServantRuneView>();
}

}  // namespace Tolvane
