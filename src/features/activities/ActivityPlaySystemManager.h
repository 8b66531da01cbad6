// The lobby's view of the activity play, and the commands of its screens.
// Incomplete: only the sweep of the levels that are entered with tickets.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/chapters/progress/LevelRecords.h"
#include "features/lobby/LobbyController.h"
#include "model/bag/LootList.h"

namespace Tolvane {

class ActivityPlaySystemManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "ActivityPlaySystemManager";
  static constexpr int kSweepSucceeded = 0;
  static constexpr int kSweepUnfinished = -1;  // pending, or failed

  engine::Property<int> SweepResult{this, "SweepResult"};
  engine::Collection<DrawResultData> DrawLoot{this, "DrawLoot"};  // of the last sweep

  engine::Command<SweepArgu> Sweep{this, "Sweep"};     // its count is the number of tickets
  engine::Command<> FinishSweep{this, "FinishSweep"};  // notifies; see SweepResult
};

class ActivityPlaySystemManagerController : public LobbyController<ActivityPlaySystemManagerViewModel> {
 public:
  using ViewModel = ActivityPlaySystemManagerViewModel;

 private:
  void Wire(ViewModel& vm) override;
  void Sweep(ViewModel& vm, SweepArgu argu);
  void TakeLoot(int64_t level, int tickets, const Mirel::Data::Entity::LootObjects& reward);
  void EndSweep();
};

class ActivityPlaySystemManagerViewBase : public engine::View<ActivityPlaySystemManagerViewModel> {
 public:
  void ExecuteSweep(const SweepArgu& argu) { Model().Sweep(argu); }
};

// Sits on the level detail, and tells it of the end of a sweep. On the sweep panel it only gives access to the loot.
class ApLevelDetailView : public ActivityPlaySystemManagerViewBase {
  void Bind(ActivityPlaySystemManagerViewModel& vm) override;
  void FinishSweepExecuted();
};

}  // namespace Tolvane
