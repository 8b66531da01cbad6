#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/servants/ServantIcons.h"
#include "features/servants/ServantListItemView.h"
#include "features/servants/ServantListPanelController.h"

namespace Tolvane {

void RegisterServants(engine::TypeRegistry& types) {
  MainSceneManager::Provide<ServantListItemController>();
  MainSceneManager::Provide<ServantListManagerController>();
  types.Add<ReminderComposeView>();
  types.Add<ServantIconInfo>();
  types.Add<ServantListForComposeWeaponView>();
  types.Add<ServantListItemView>();
  types.Add<ServantListManagerView>();
  types.Add<Mirel::View::Panel::ServantListPanelController>();
  types.Add<ServantWpIconInfo>();
  types.Add<Mirel::View::Panel::ShowServantListController>();
}

}  // namespace Tolvane
