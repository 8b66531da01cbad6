// Tells the tutorial's first steps that the player has claimed an achievement.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/quests/achievements/AchievementInfo.h"

namespace Tolvane {

class UserAchievementManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "UserAchievementManager";

  // Nothing fills these.
  engine::Collection<AchievementData> Achievements{this, "Achievements"};
  engine::Collection<FinishAchievementData> FinishAchievements{this, "FinishAchievements"};

  engine::Command<int64_t> GetRewardChange{this, "GetRewardChange"};  // the achievement that was claimed
  engine::Command<> RefreshAchieve{this, "RefreshAchieve"};           // has no effect
};

class UserAchievementManagerController : public LobbyController<UserAchievementManagerViewModel> {
  void Wire(UserAchievementManagerViewModel& vm) override;
  void GetRewardChange(UserAchievementManagerViewModel& vm, int64_t id);
};

class UserAchievementManagerViewBase : public engine::View<UserAchievementManagerViewModel> {
 public:
  void ExecuteGetRewardChange(int64_t id) { Model().GetRewardChange(id); }
  void ExecuteRefreshAchieve() { Model().RefreshAchieve(); }
};

}  // namespace Tolvane
