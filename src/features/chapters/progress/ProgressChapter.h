// The chapters and levels of the main story and of the daily modes, as their screens see them.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableSingleChapter;
class ObservableSingleLevel;
struct SingleProgress;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

struct TypeCsvInstance;
struct TypeCsvInstanceSet;

// The main story

class ProgressChapterViewModel;

class ProgressLevelViewModel : public engine::ViewModel {
 public:
  ProgressChapterViewModel* ParentProgressChapter() const;

  engine::Property<int64_t> LevelId{this, "LevelId"};
  engine::Property<bool> CanFight{this, "CanFight"};
  engine::Property<bool> IsClear{this, "IsClear"};
  engine::Property<int> BattleCount{this, "BattleCount"};
  engine::Property<int> BattleCountMax{this, "BattleCountMax"};
  engine::Property<bool> CanSweep{this, "CanSweep"};
};

class ProgressChapterViewModel : public engine::ViewModel {
 public:
  ProgressSystemManagerViewModel* ParentProgressSystemManager() const;

  engine::Property<int64_t> ChapterId{this, "ChapterId"};
  engine::Property<int> EnterCounts{this, "EnterCounts"};
  engine::Property<bool> IsLock{this, "IsLock"};
  engine::Property<std::string> ChapterName{this, "ChapterName"};
  engine::Property<int> EnterCountMax{this, "EnterCountMax"};
  engine::Property<int> ChapterType{this, "ChapterType"};
  engine::Children<ProgressLevelViewModel> NormalLevels{this, "NormalLevels"};
  engine::Children<ProgressLevelViewModel> EliteLevels{this, "EliteLevels"};
};

class ProgressLevelController : public LobbyController<ProgressLevelViewModel> {};

class ProgressChapterController : public LobbyController<ProgressChapterViewModel> {
 public:
  // Returns a chapter whose levels follow their records for as long as it lives.
  std::shared_ptr<ProgressChapterViewModel> CreateChapter(const Mirel::Data::Entity::ObservableSingleChapter& record);

 private:
  void Initialize(ProgressChapterViewModel& vm) override { KeepWithPlayer(vm); }
  void AddLevels(ProgressChapterViewModel& chapter);
  void UpdateItem(ProgressLevelViewModel& level, const Mirel::Data::Entity::ObservableSingleLevel& record);

  engine::Inject<ProgressLevelController> levelController_{this};
};

class ProgressChapterView : public engine::View<ProgressChapterViewModel> {};
class ProgressLevelView : public engine::View<ProgressLevelViewModel> {};

// The daily modes and the tower of weapon material

class DailyInstanceSetViewModel;

class DailyInstanceViewModel : public engine::ViewModel {
 public:
  DailyInstanceSetViewModel* ParentDailyInstanceSet() const;

  engine::Property<int64_t> ID{this, "ID"};
  engine::Property<bool> CanFight{this, "CanFight"};
  engine::Property<bool> IsPass{this, "IsPass"};
};

class DailyInstanceSetViewModel : public engine::ViewModel {
 public:
  ProgressSystemManagerViewModel* ParentProgressSystemManager() const;

  engine::Property<int64_t> Id{this, "Id"};
  engine::Property<int> EnterCounts{this, "EnterCounts"};
  engine::Children<DailyInstanceViewModel> Levels{this, "Levels"};
};

class DailyInstanceController : public LobbyController<DailyInstanceViewModel> {};

class DailyInstanceSetController : public LobbyController<DailyInstanceSetViewModel> {
 public:
  // Returns a chapter whose levels follow their records for as long as it lives.
  std::shared_ptr<DailyInstanceSetViewModel> CreateDailyInstanceSetViewModel(
      const Mirel::Data::Entity::ObservableSingleChapter& chapter);

 private:
  void Initialize(DailyInstanceSetViewModel& vm) override { KeepWithPlayer(vm); }
  void AddLevels(DailyInstanceSetViewModel& set);
  void AddLevel(DailyInstanceSetViewModel& set, Mirel::Data::Entity::ObservableSingleLevel& record);
  void UpdateItem(DailyInstanceViewModel& level, const Mirel::Data::Entity::ObservableSingleLevel& record);

  engine::Inject<DailyInstanceController> levelController_{this};
};

class DailyInstanceSetView : public engine::View<DailyInstanceSetViewModel> {};
class DailyInstanceView : public engine::View<DailyInstanceViewModel> {};

// Unlock checks by the player's level alone.
struct ProgressController {
  static constexpr int kOpen = 1000;
  static constexpr int kLocked = 2000;  // also for an unknown id

  static const TypeCsvInstance* GetInstanceTableData(int64_t level);
  static const TypeCsvInstanceSet* GetInstanceSetTableData(int64_t chapter);
  static int IsChapterUnlock(int64_t chapter);
  static int IsLevelUnlock(int64_t level);
  static int CanChapterBattle(int64_t chapter) { return IsChapterUnlock(chapter); }

  // Progress has the answers to these three.
  static int CanSweep(int64_t) { return 0; }
  static const TypeCsvInstance* GetLevel(int64_t) { return nullptr; }
  static const Mirel::Data::Entity::SingleProgress* GetProgressByChapterID(int64_t) { return nullptr; }
};

}  // namespace Tolvane
