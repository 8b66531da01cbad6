#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/servants/PropertyController.h"
#include "features/servants/ServantIcons.h"
#include "features/servants/ServantListItemView.h"
#include "features/servants/ServantListPanelController.h"
#include "features/servants/ServantWeaponExpItem.h"
#include "features/servants/SingleServantController.h"
#include "features/servants/SingleServantViews.h"
#include "features/servants/SpellPanelController.h"
#include "features/servants/StarPanelController.h"
#include "features/servants/VGU_CvItem.h"

namespace Tolvane {

void RegisterServants(engine::TypeRegistry& types) {
  MainSceneManager::Provide<ServantListItemController>();
  MainSceneManager::Provide<ServantListManagerController>();
  MainSceneManager::Provide<ServantWeaponExpItemController>();
  MainSceneManager::Provide<SingleServantController>();
  MainSceneManager::Provide<SingleServantFavController>();
  types.Add<PropertyController>();
  types.Add<ReminderComposeView>();
  types.Add<ServantIconInfo>();
  types.Add<ServantListForComposeWeaponView>();
  types.Add<ServantListItemView>();
  types.Add<ServantListManagerView>();
  types.Add<Mirel::View::Panel::ServantListPanelController>();
  types.Add<ServantWeaponExpItemView>();
  types.Add<ServantWpIconInfo>();
  types.Add<SingleServantAddExpView>();
  types.Add<SingleServantEquipComposeView>();
  types.Add<SingleServantEquipView>();
  types.Add<SingleServantFavViewBase>();
  types.Add<SingleServantPropertyView>();
  types.Add<SingleServantSPellsView>();
  types.Add<SingleServantWeaponView>();
  types.Add<Mirel::View::Panel::ShowServantListController>();
  types.Add<SpellPanelController>();
  types.Add<SpellShowView>();
  types.Add<StarPanelController>();
  types.Add<Mirel::View::Panel::VGU_CvItem>();
}

}  // namespace Tolvane
