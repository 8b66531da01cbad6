#include "engine/types/TypeRegistry.h"
#include "features/activities/AwardUtils.h"
#include "features/activities/LuaNetProxy.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/activities/retired/AGP_BillboardPanel.h"
#include "features/activities/retired/ExpeditionHelp.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterActivities(engine::TypeRegistry& types) {
  using namespace Mirel::Common::Utils;
  MainSceneManager::Provide<ActivityPlaySystemManagerController>();
  types.Add<Mirel::View::Panel::AGP_BillboardPanel>();
  types.Add<ActivityPlayMainUIView>();
  types.Add<ActivityPlayRankView>();
  types.Add<ApLevelDetailView>();
  types.Add<AwardUtils>();
  types.Add<LuaNetProxy>();
  types.Add<Mirel::View::Panel::ExpHelpPanel>();
  types.Add<Mirel::View::Panel::ExpeditionController>();
}

}  // namespace Tolvane
