#include "engine/types/TypeRegistry.h"
#include "features/activities/AwardUtils.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterActivities(engine::TypeRegistry& types) {
  using namespace Mirel::Common::Utils;
  MainSceneManager::Provide<ActivityPlaySystemManagerController>();
  types.Add<ActivityPlayMainUIView>();
  types.Add<ActivityPlayRankView>();
  types.Add<ApLevelDetailView>();
  types.Add<AwardUtils>();
}

}  // namespace Tolvane
