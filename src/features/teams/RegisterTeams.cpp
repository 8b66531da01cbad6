#include "engine/types/TypeRegistry.h"
#include "features/teams/retired/MazeTeamControl.h"
#include "features/teams/retired/ReadyFightingControl.h"
#include "features/teams/retired/SelectCardPanelControl.h"
#include "features/teams/retired/SelectMercenarySvControl.h"
#include "features/teams/retired/UIWinTeamInfo.h"
#include "features/teams/selection/HireMercenaryView.h"
#include "features/teams/selection/OwnServantControl.h"
#include "features/teams/selection/SelectActivityAdvance.h"
#include "features/teams/selection/SelectCardsController.h"
#include "features/teams/selection/SelectProperty.h"
#include "features/teams/selection/SelectServantForBattleView.h"
#include "features/teams/selection/SelectingViewControl.h"
#include "features/teams/selection/ServantPrefab.h"
#include "features/teams/selection/WeaponInfos.h"

namespace Tolvane {

void RegisterTeams(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<HireMercenaryView>();
  types.Add<ItemShow>();
  types.Add<MazeTeamControl>();
  types.Add<MyServantsInfo>();
  types.Add<OwnServantControl>();
  types.Add<ReadyFightingControl>();
  types.Add<SelectActivityAdvance>();
  types.Add<SelectCardPanelControl>();
  types.Add<SelectCardsController>();
  types.Add<SelectMercenarySvControl>();
  types.Add<SelectingViewControl>();
  types.Add<SelectProperty>();
  types.Add<SelectServantForBattleView>();
  types.Add<SelectWeaponControl>();
  types.Add<SelectWeaponSingle>();
  types.Add<ServantFashionAdvance>();
  types.Add<ServantInfos>();
  types.Add<ServantPrefab>();
  types.Add<SvSndRes>();
  types.Add<SynthesisEquipment>();
  types.Add<UIWinTeamInfo>();
  types.Add<WeaponInfos>();
  types.Add<WeaponWidePrefabInfo>();
}

}  // namespace Tolvane
