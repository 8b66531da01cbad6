#include "engine/types/TypeRegistry.h"
#include "ui/teams/SelectLevelDetail.h"
#include "ui/teams/detail/RoleIconItem.h"
#include "ui/teams/retired/MazeTeamControl.h"
#include "ui/teams/retired/ReadyFightingControl.h"
#include "ui/teams/retired/SelectCardPanelControl.h"
#include "ui/teams/retired/SelectMercenarySvControl.h"
#include "ui/teams/retired/UIWinTeamInfo.h"
#include "ui/teams/selection/HireMercenaryView.h"
#include "ui/teams/selection/OwnServantControl.h"
#include "ui/teams/selection/SelectActivityAdvance.h"
#include "ui/teams/selection/SelectCardsController.h"
#include "ui/teams/selection/SelectProperty.h"
#include "ui/teams/selection/SelectServantForBattleView.h"
#include "ui/teams/selection/SelectingViewControl.h"
#include "ui/teams/selection/ServantPrefab.h"
#include "ui/teams/selection/WeaponInfos.h"

namespace Tolvane {

void RegisterTeamSelection(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<HireMercenaryView>();
  types.Add<ItemShow>();
  types.Add<MazeTeamControl>();
  types.Add<MobTips>();
  types.Add<MyServantsInfo>();
  types.Add<OwnServantControl>();
  types.Add<ReadyFightingControl>();
  types.Add<RoleIconItem>();
  types.Add<SelectActivityAdvance>();
  types.Add<SelectCardPanelControl>();
  types.Add<SelectCardsController>();
  types.Add<SelectMercenarySvControl>();
  types.Add<SelectingViewControl>();
  types.Add<SelectLevelDetail>();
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
