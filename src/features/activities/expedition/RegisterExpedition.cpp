#include "engine/types/TypeRegistry.h"
#include "features/activities/expedition/ExpeditionBillboard.h"
#include "features/activities/expedition/ExpeditionEnd.h"
#include "features/activities/expedition/ExpeditionManager.h"
#include "features/activities/expedition/ExpeditionMarkers.h"
#include "features/activities/expedition/ExpeditionUI.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterExpedition(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<ExpeditionManagerController>();
  types.Add<ExpChestsIcon>();
  types.Add<ExpChestsPoint>();
  types.Add<ExpGeneralLevelIcon>();
  types.Add<ExpPoint>();
  types.Add<ExpRoad>();
  types.Add<ExpeditionBillboard>();
  types.Add<ExpeditionEnd>();
  types.Add<ExpeditionHistoryRanking>();
  types.Add<ExpeditionIsOpenView>();
  types.Add<ExpeditionManagerView>();
  types.Add<ExpeditionRankView>();
  types.Add<ExpeditionRewardsIcon>();
  types.Add<ExpeditionSelectLevelView>();
  types.Add<ExpeditionUI>();
}

}  // namespace Tolvane
