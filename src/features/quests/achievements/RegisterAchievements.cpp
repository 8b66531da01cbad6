#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/quests/achievements/AchievementController.h"
#include "features/quests/achievements/AchievementSystemManagerView.h"
#include "features/quests/achievements/UserAchievementManager.h"

namespace Tolvane {

void RegisterAchievements(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<AchievementCompleteController>();
  MainSceneManager::Provide<AchievementInProgressController>();
  MainSceneManager::Provide<AchievementSystemManagerController>();
  MainSceneManager::Provide<UserAchievementManagerController>();
  types.Add<AchievementCompleteView>();
  types.Add<AchievementController>();
  types.Add<AchievementInProgressView>();
  types.Add<AchievementSystemManagerView>();
  types.Add<RewardItem>();
}

}  // namespace Tolvane
