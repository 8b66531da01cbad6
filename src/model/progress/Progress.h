// How far the player has got through chapters and levels.
#pragma once

#include "engine/viewmodel/Property.h"

namespace Tolvane::Mirel::Data::Entity {

class ObservableSingleChapter;
class ObservableSingleLevel;

// One chapter as the server tells it.
struct SingleProgress {
  struct Chapter {
    int64_t ID = 0;
    int ChapterCount = 0;

    static void Describe(engine::TypeInfo<Chapter>& type);
  };
  struct Level {
    int64_t ID = 0;
    bool Pass = false;
    int Stars = 0;
    int BattleCount = 0, ResetCount = 0;  // of the day
    int Status = 0;                       // 1: unlocked
    bool CanSweep = false;

    static void Describe(engine::TypeInfo<Level>& type);
  };

  const Level* GetLevelByID(int64_t id) const;  // null if the chapter has no such level

  std::vector<Level> levelData;
  Chapter chapterData;

  static void Describe(engine::TypeInfo<SingleProgress>& type);
};

class Progress : public engine::Object {
 public:
  using SingleProgress = Entity::SingleProgress;
  using Chapters = std::vector<std::shared_ptr<ObservableSingleChapter>>;

  Progress();
  ~Progress() override;

  // Takes over what a reply tells: chapters that it leaves out stay as they are, at first locked. `MaterialLootTimes`
  // are the day's wins of weapon material.
  void UpdateProgress(const std::vector<SingleProgress>& reply, int MaterialLootTimes);
  void InitProgress();  // sees to it that every chapter of the tables has its record

  const Chapters& GetObservableMainChapters() const { return observableMainChapters_; }  // one following the other
  const Chapters& GetObservableDailyChapters() const { return observableDailyChapters_; }
  const Chapters& GetObservableWeaponDailyChapters() const { return observableWeaponDailyChapters_; }
  const Chapters& GetObservableActivityProgressChapters() const { return observableActivityProgressChapters_; }

  // The first in that order; null when there is none.
  ObservableSingleChapter* GetProgressByChapterID(int64_t id) const;
  ObservableSingleLevel* GetLevelByID(int64_t id) const;
  bool IsCleared(int64_t level) const;

  // The newest level of the main story that the player can reach; 0: none. Whoever changes levels has it found anew.
  engine::Property<int64_t>& ObservableNewUnlockMainLevel() { return newUnlockMainLevel_; }
  void UpdateNewUnLockMainLevel();
  int64_t FindNewUnlockMainLevel(const ObservableSingleChapter& chapter) const;

  engine::Property<int>& ObservableSetWeaoponTime() { return setWeaoponTime_; }  // the day's wins of weapon material
  int64_t TargetWeapon = 0;                                                      // what they are to be for; 0: none

  int64_t NewClearStoryLineInstance = 0;  // what the last battle cleared for the first time; 0: nothing
  int64_t GetNewClearStoryLineInstance() { return std::exchange(NewClearStoryLineInstance, 0); }

  int64_t lastBattleLevelID = 0;  // opened from the chapter map, which returns there after the battle; 0: none

  void ResetBattleCountAndResetCountAll();
  void ResetBattleCountByID(int64_t) {}  // nothing

  OrderedMap<int, int64_t> viewHistoryLevelDict;  // the story last viewed, by its type

  static void Describe(engine::TypeInfo<Progress>& type);

 private:
  void Take(const SingleProgress& chapter);
  Chapters& DailyListOf(int64_t chapter);

  Chapters observableMainChapters_, observableDailyChapters_, observableWeaponDailyChapters_,
      observableActivityProgressChapters_;
  engine::Property<int64_t> newUnlockMainLevel_{0};
  engine::Property<int> setWeaoponTime_{0};
};

// The level and chapter of the battle that was just played.
struct ProgressSimple {
  int Update();  // takes them from the play mode; returns 0

  int64_t CurrentLevel = 0, CurrentChapter = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
