#include "engine/types/TypeRegistry.h"
#include "features/activities/activityplay/ActivityPlayRuleViews.h"
#include "features/activities/towers/AP5_Dialogs.h"
#include "features/activities/towers/AP5_ExchangePanel.h"
#include "features/activities/towers/AP5_TowerPanels.h"
#include "features/activities/towers/ActivityGameModeFourPanel.h"
#include "features/activities/towers/ActivityRule5Panel.h"

namespace Tolvane {

void RegisterTowers(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<AGMF_Award>();
  types.Add<AGMF_AwardPanel>();
  types.Add<AGMF_BuffDetailPanel>();
  types.Add<AGMF_ConfirmPanel>();
  types.Add<AGMF_LevelIcon>();
  types.Add<AGMF_TowerPoint>();
  types.Add<AP5_BuffDetailPanel>();
  types.Add<AP5_ClearAward>();
  types.Add<AP5_CloseUpperTipsPanel>();
  types.Add<AP5_ExchangeKey>();
  types.Add<AP5_ExchangePanel>();
  types.Add<AP5_Key>();
  types.Add<AP5_LayerControlPanel>();
  types.Add<AP5_LevelIcon>();
  types.Add<AP5_LevelStateIcon>();
  types.Add<AP5_LowerTowerPanel>();
  types.Add<AP5_ResetConfirmPanel>();
  types.Add<AP5_SelectAwardBuff>();
  types.Add<AP5_SelectBuff>();
  types.Add<AP5_TowerPanelBase>();
  types.Add<AP5_UnlockUpperTipsPanel>();
  types.Add<AP5_UpperTowerPanel>();
  types.Add<AR5_EntrancePanel>();
  types.Add<ActivityGameModeFourPanel>();
  types.Add<ActivityRule5Panel>();
  types.Add<TowerFloors>();
  types.Add<ActivityPlaySystemManagerRule4View>();
  types.Add<ApRule5View>();
}

}  // namespace Tolvane
