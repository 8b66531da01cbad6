#include "engine/types/TypeRegistry.h"
#include "features/growth/outfits/DressedHero.h"
#include "features/growth/outfits/FashionSystemManager.h"
#include "features/growth/outfits/HeroClothPanel.h"
#include "features/growth/outfits/HeroDevPages.h"
#include "features/growth/outfits/HeroDevPanel.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterOutfits(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<FashionSystemManagerController>();
  types.Add<DressedHero>();
  types.Add<FashionForBattleView>();
  types.Add<FashionForMainUIView>();
  types.Add<HAP_Item>();
  types.Add<HeroActionPanel>();
  types.Add<HeroClothForBattlePanel>();
  types.Add<HeroClothPanel>();
  types.Add<Mirel::View::Panel::HeroDevPanel>();
  types.Add<HeroDevPanelData>();
  types.Add<HeroPropPanel>();
  types.Add<HeroStroyPanel>();
  types.Add<SgcClothItem>();
}

}  // namespace Tolvane
