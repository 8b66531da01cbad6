#include "engine/types/TypeRegistry.h"
#include "features/growth/elements/CurrentServantStarInfo.h"
#include "features/growth/elements/CurrentServantWeaponInfoController.h"
#include "features/growth/elements/CurrentServantWeaponInfoViews.h"
#include "features/growth/elements/PropItem.h"
#include "features/growth/servant/ServantWeaponExpItem.h"
#include "features/growth/servant/SingleServantController.h"
#include "features/growth/servant/SingleServantViews.h"
#include "features/growth/weapons/WDP_SvIcon.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterGrowth(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<CurrentServantStarInfoController>();
  MainSceneManager::Provide<CurrentServantWeaponInfoController>();
  MainSceneManager::Provide<ServantWeaponExpItemController>();
  MainSceneManager::Provide<SingleServantController>();
  MainSceneManager::Provide<SingleServantFavController>();
  types.Add<CanComposeWeaponView>();
  types.Add<CurrentServantStarInfoView>();
  types.Add<CurrentServantWeaponAddExpView>();
  types.Add<CurrentServantWeaponInfoView>();
  types.Add<CurrentServantWeaponPromoteSpellView>();
  types.Add<CurrentServantWeaponPromoteView>();
  types.Add<PreviewWeaponInfoView>();
  types.Add<PropItem>();
  types.Add<PropItemData>();
  types.Add<ServantWeaponExpItemView>();
  types.Add<SingleServantAddExpView>();
  types.Add<SingleServantEquipComposeView>();
  types.Add<SingleServantEquipView>();
  types.Add<SingleServantFavViewBase>();
  types.Add<SingleServantPropertyView>();
  types.Add<SingleServantSPellsView>();
  types.Add<SingleServantWeaponView>();
  types.Add<WDP_SvIcon>();
  types.Add<WeaponAndSpellPromoteInfoView>();
  types.Add<WeaponButtonItem>();
}

}  // namespace Tolvane
