// The level that the player has chosen, for the level detail screen and the start of its battle.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "model/progress/LevelRecords.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableSingleChapter;
class ObservableSingleLevel;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

// Written by ProgressSystemManagerViewModel::SelectlLevelByID, and kept current by the progress controllers.
class CurrentLevelDetailViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "CurrentLevelDetail";
  using InfoPtr = std::shared_ptr<CurrentLevelDetailInfo>;

  InfoPtr ComputeCurrentLevelInfoComputedProperty() const;

  // Both take over what has changed, if the record is the one shown.
  void Follow(const Mirel::Data::Entity::ObservableSingleLevel& level);
  void Follow(const Mirel::Data::Entity::ObservableSingleChapter& chapter);

  engine::Property<int64_t> LevelId{this, "LevelId"};      // 0 for none
  engine::Property<int> BattleCount{this, "BattleCount"};  // attempts used
  engine::Property<int> ResetCount{this, "ResetCount"};
  engine::Property<bool> IsLevelLock{this, "IsLevelLock"};
  engine::Property<bool> IsChapterLock{this, "IsChapterLock"};
  engine::Property<int64_t> ChapterId{this, "ChapterId"};  // a selection leaves it as it is
  engine::Property<bool> CanSweep{this, "CanSweep"};
  engine::Computed<InfoPtr> CurrentLevelInfoComputedProperty{
      this,
      "CurrentLevelInfoComputedProperty",
      [this] { return ComputeCurrentLevelInfoComputedProperty(); },
      {&LevelId}};
};

class CurrentLevelDetailController : public LobbyController<CurrentLevelDetailViewModel> {
  void Initialize(CurrentLevelDetailViewModel& vm) override { KeepWithPlayer(vm); }
};

// Redraws the open level detail screen when a count changes.
class CurrentLevelDetailView : public engine::View<CurrentLevelDetailViewModel> {
 public:
  void BattleCountChanged(int value);
  void ResetCountChanged(int value);

 private:
  void Bind(CurrentLevelDetailViewModel& vm) override;
};

}  // namespace Tolvane
