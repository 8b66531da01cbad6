#include "features/quests/achievements/UserAchievementManager.h"

#include "net/GuideLessonLocalManager.h"

namespace Tolvane {

void UserAchievementManagerController::Wire(UserAchievementManagerViewModel& vm) {
  On(vm.GetRewardChange, &UserAchievementManagerController::GetRewardChange);
}

void UserAchievementManagerController::GetRewardChange(UserAchievementManagerViewModel&, int64_t) {
  const auto& lessons = Mirel::Guide::GuideLessonLocalManager::GetInstance();
  if (lessons.IsLocalGuideActive()) lessons.OnClickGetAchievementReward();
}

}  // namespace Tolvane
