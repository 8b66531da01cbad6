// The player's achievements, for the lobby's screens.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/quests/achievements/AchievementInfo.h"
#include "model/bag/LootList.h"

namespace Tolvane {

namespace Mirel::Data::Entity {
class Achievement;
}

// Follows the player's record.
class AchievementSystemManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "AchievementSystemManager";

  engine::Property<int> ReceiveResult{this, "ReceiveResult"};  // of the last claim: 0, or -1 until its reward has come
  engine::Children<AchievementInProgressViewModel> Achievements{this, "Achievements"};  // of every state
  engine::Children<AchievementCompleteViewModel> FinishAchievements{this, "FinishAchievements"};
  engine::Collection<DrawResultData> Loots{this, "Loots"};  // the rewards of the last claim

  engine::Command<int64_t> GetReward{this, "GetReward"};       // claims that of an achievement
  engine::Command<> FinishGetReward{this, "FinishGetReward"};  // The claim has ended, well or not.
};

// A claimed achievement counts as such at once, and gets its state back if the server refuses.
class AchievementSystemManagerController : public LobbyController<AchievementSystemManagerViewModel> {
  using ViewModel = AchievementSystemManagerViewModel;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  void Generate(ViewModel& vm, const Mirel::Data::Entity::Achievement& record);

  void GetReward(ViewModel& vm, int64_t id);
  void dealResult(ViewModel& vm, const Mirel::Data::Entity::LootObjects& reward);

  engine::Inject<AchievementInProgressController> rowController_{this};
};

class AchievementSystemManagerViewBase : public engine::View<AchievementSystemManagerViewModel> {
 public:
  void ExecuteGetReward(int64_t id) { Model().GetReward(id); }
  void ExecuteFinishGetReward() { Model().FinishGetReward(); }
};

}  // namespace Tolvane
