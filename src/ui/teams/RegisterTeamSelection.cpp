#include "engine/types/TypeRegistry.h"
#include "ui/teams/SelectLevelDetail.h"
#include "ui/teams/detail/RoleIconItem.h"
#include "ui/teams/selection/HireMercenaryView.h"
#include "ui/teams/selection/OwnServantControl.h"
#include "ui/teams/selection/SelectActivityAdvance.h"
#include "ui/teams/selection/SelectCardPanelControl.h"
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
  types.Add<MobTips>();
  types.Add<OwnServantControl>();
  types.Add<RoleIconItem>();
  types.Add<SelectActivityAdvance>();
  types.Add<SelectCardPanelControl>();
  types.Add<SelectCardsController>();
  types.Add<SelectingViewControl>();
  types.Add<SelectLevelDetail>();
  types.Add<SelectProperty>();
  types.Add<SelectServantForBattleView>();
  types.Add<SelectWeaponControl>();
  types.Add<SelectWeaponSingle>();
  types.Add<ServantFashionAdvance>();
  types.Add<ServantInfos>();
  types.Add<ServantPrefab>();
  types.Add<WeaponInfos>();
  types.Add<WeaponWidePrefabInfo>();
}

}  // namespace Tolvane
