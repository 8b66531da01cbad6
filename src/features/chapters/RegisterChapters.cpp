#include "engine/types/TypeRegistry.h"
#include "features/chapters/progress/CurrentLevelDetail.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterChapters(engine::TypeRegistry& types) {
  MainSceneManager::Provide<CurrentLevelDetailController>();
  MainSceneManager::Provide<DailyInstanceController>();
  MainSceneManager::Provide<DailyInstanceSetController>();
  MainSceneManager::Provide<ProgressChapterController>();
  MainSceneManager::Provide<ProgressLevelController>();
  MainSceneManager::Provide<ProgressSystemManagerController>();

  types.Add<CurrentLevelDetailView>();
  types.Add<DailyInstanceSetView>();
  types.Add<DailyInstanceView>();
  types.Add<DailyProgressManagerView>();
  types.Add<MainProgressManagerView>();
  types.Add<ProgressChapterView>();
  types.Add<ProgressLevelView>();
  types.Add<ProgressSystemForLevelDetailView>();
  types.Add<ProgressSystemSweepView>();
}

}  // namespace Tolvane
