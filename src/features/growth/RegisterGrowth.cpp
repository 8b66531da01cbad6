#include "engine/types/TypeRegistry.h"
#include "features/growth/DressedHero.h"
#include "features/growth/FashionSystemManager.h"
#include "features/growth/HeroClothPanel.h"
#include "features/growth/HeroDevPanel.h"
#include "features/growth/HeroId.h"
#include "features/growth/HeroSwitchSkin.h"
#include "features/growth/StarUpSuccPanel.h"
#include "features/growth/elements/CurrentServantStarInfo.h"
#include "features/growth/elements/CurrentServantWeaponInfoController.h"
#include "features/growth/elements/CurrentServantWeaponInfoViews.h"
#include "features/growth/weapons/WDP_SvIcon.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterGrowth(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<CurrentServantStarInfoController>();
  MainSceneManager::Provide<CurrentServantWeaponInfoController>();
  MainSceneManager::Provide<FashionSystemManagerController>();
  types.Add<CanComposeWeaponView>();
  types.Add<CurrentServantStarInfoView>();
  types.Add<CurrentServantWeaponAddExpView>();
  types.Add<CurrentServantWeaponInfoView>();
  types.Add<CurrentServantWeaponPromoteSpellView>();
  types.Add<CurrentServantWeaponPromoteView>();
  types.Add<DressedHero>();
  types.Add<FashionForBattleView>();
  types.Add<FashionForMainUIView>();
  types.Add<HairWind>();
  types.Add<HeroClothForBattlePanel>();
  types.Add<HeroClothPanel>();
  types.Add<HeroId>();
  types.Add<HeroSwitchSkin>();
  types.Add<PreviewWeaponInfoView>();
  types.Add<SgcClothItem>();
  types.Add<StarUpSuccPanel>();
  types.Add<WDP_SvIcon>();
  types.Add<WeaponAndSpellPromoteInfoView>();
  types.Add<WeaponButtonItem>();
  types.Add<Mirel::View::Panel::HeroDevPanel>();
}

}  // namespace Tolvane
