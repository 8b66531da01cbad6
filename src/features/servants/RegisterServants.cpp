#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/servants/ServantIcons.h"
#include "features/servants/ServantListManager.h"
#include "features/servants/ServantWeaponExpItem.h"
#include "features/servants/SingleServantController.h"

namespace Tolvane {

void RegisterServants(engine::TypeRegistry& types) {
  MainSceneManager::Provide<ServantListManagerController>();
  MainSceneManager::Provide<ServantWeaponExpItemController>();
  MainSceneManager::Provide<SingleServantController>();
  types.Add<ServantIconInfo>();
  types.Add<ServantWeaponExpItemView>();
  types.Add<ServantWpIconInfo>();
}

}  // namespace Tolvane
