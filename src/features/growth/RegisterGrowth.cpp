#include "engine/types/TypeRegistry.h"
#include "features/growth/FashionSystemManager.h"
#include "features/growth/HeroClothPanel.h"
#include "features/growth/HeroDevPanel.h"
#include "features/growth/HeroId.h"
#include "features/growth/HeroSwitchSkin.h"
#include "features/growth/StarUpSuccPanel.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterGrowth(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<FashionSystemManagerController>();
  types.Add<FashionForBattleView>();
  types.Add<FashionForMainUIView>();
  types.Add<HairWind>();
  types.Add<HeroClothForBattlePanel>();
  types.Add<HeroClothPanel>();
  types.Add<HeroId>();
  types.Add<HeroSwitchSkin>();
  types.Add<SgcClothItem>();
  types.Add<StarUpSuccPanel>();
  types.Add<Mirel::View::Panel::HeroDevPanel>();
}

}  // namespace Tolvane
