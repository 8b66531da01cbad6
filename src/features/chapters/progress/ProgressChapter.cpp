#include "features/chapters/progress/ProgressChapter.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "features/chapters/progress/CurrentLevelDetail.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;

namespace {

const ObservableSingleChapter* FindChapter(const Progress::Chapters& chapters, int64_t id) {
  const auto found = std::ranges::find(chapters, id, &ObservableSingleChapter::ID);
  return found == chapters.end() ? nullptr : found->get();
}

}  // namespace

ProgressChapterViewModel* ProgressLevelViewModel::ParentProgressChapter() const {
  return Parent<ProgressChapterViewModel>();
}

ProgressSystemManagerViewModel* ProgressChapterViewModel::ParentProgressSystemManager() const {
  return Parent<ProgressSystemManagerViewModel>();
}

std::shared_ptr<ProgressChapterViewModel> ProgressChapterController::CreateChapter(
    const ObservableSingleChapter& record) {
  const auto chapter = Create();
  chapter->ChapterId = record.ID();
  chapter->EnterCounts = record.Count();
  chapter->IsLock = record.IsLock();
  if (const TypeCsvInstanceSet* row = GameTables().GetInstanceSet(record.ID())) {
    chapter->ChapterName = GameTables().GetName(row->instance_set_chinesename);
    chapter->EnterCountMax = row->instance_set_enter_limit;
    chapter->ChapterType = row->instance_set_type;
  }
  AddLevels(*chapter);
  return chapter;
}

void ProgressChapterController::AddLevels(ProgressChapterViewModel& chapter) {
  const auto* records = FindChapter(CurrentUser().GetProgress().GetObservableMainChapters(), chapter.ChapterId);
  if (!records) return;
  for (const auto& record : records->Levels()) {
    const TypeCsvInstance* row = GameTables().GetInstance(record->ID());
    if (!row || (row->instance_type != LevelTypes::kNormal && row->instance_type != LevelTypes::kElite)) continue;
    const auto level = levelController_->Create();
    level->LevelId = record->ID();
    level->BattleCountMax = row->instance_enter_limit;
    UpdateItem(*level, *record);
    (row->instance_type == LevelTypes::kNormal ? chapter.NormalLevels : chapter.EliteLevels).Add(level);
    chapter.AddBinding(record->Subscribe({this, [this, level](PropertyChangeedObservable& changed) {
                                            UpdateItem(*level, static_cast<ObservableSingleLevel&>(changed));
                                          }}));
  }
}

void ProgressChapterController::UpdateItem(ProgressLevelViewModel& level, const ObservableSingleLevel& record) {
  SetIfChanged(level.CanFight, record.UnLocok());
  SetIfChanged(level.IsClear, record.IsClear());
  SetIfChanged(level.BattleCount, record.BattleCount());
  SetIfChanged(level.CanSweep, record.CanSweep());
  CurrentLevelDetail->Follow(record);
}

DailyInstanceSetViewModel* DailyInstanceViewModel::ParentDailyInstanceSet() const {
  return Parent<DailyInstanceSetViewModel>();
}

ProgressSystemManagerViewModel* DailyInstanceSetViewModel::ParentProgressSystemManager() const {
  return Parent<ProgressSystemManagerViewModel>();
}

std::shared_ptr<DailyInstanceSetViewModel> DailyInstanceSetController::CreateDailyInstanceSetViewModel(
    const ObservableSingleChapter& chapter) {
  const auto set = Create();
  set->Id = chapter.ID();
  set->EnterCounts = chapter.Count();
  AddLevels(*set);
  return set;
}

void DailyInstanceSetController::AddLevels(DailyInstanceSetViewModel& set) {
  const Progress& progress = CurrentUser().GetProgress();
  if (const auto* daily = FindChapter(progress.GetObservableDailyChapters(), set.Id)) {
    for (const auto& record : daily->Levels()) {
      const TypeCsvInstance* row = GameTables().GetInstance(record->ID());
      if (row && LevelTypes::IsDaily(row->instance_type)) AddLevel(set, *record);
    }
  } else if (const auto* tower = FindChapter(progress.GetObservableWeaponDailyChapters(), set.Id)) {
    for (const auto& record : tower->Levels()) AddLevel(set, *record);
  }
}

void DailyInstanceSetController::AddLevel(DailyInstanceSetViewModel& set, ObservableSingleLevel& record) {
  const auto level = levelController_->Create();
  level->ID = record.ID();
  UpdateItem(*level, record);
  set.Levels.Add(level);
  set.AddBinding(record.Subscribe({this, [this, level](PropertyChangeedObservable& changed) {
                                     UpdateItem(*level, static_cast<ObservableSingleLevel&>(changed));
                                   }}));
}

void DailyInstanceSetController::UpdateItem(DailyInstanceViewModel& level, const ObservableSingleLevel& record) {
  SetIfChanged(level.CanFight, record.UnLocok());
  SetIfChanged(level.IsPass, record.IsClear());
  CurrentLevelDetail->Follow(record);
}

const TypeCsvInstance* ProgressController::GetInstanceTableData(int64_t level) {
  return GameTables().GetInstance(level);
}

const TypeCsvInstanceSet* ProgressController::GetInstanceSetTableData(int64_t chapter) {
  return GameTables().GetInstanceSet(chapter);
}

int ProgressController::IsChapterUnlock(int64_t chapter) {
  const TypeCsvInstanceSet* row = GetInstanceSetTableData(chapter);
  return row && CurrentPlayer().Level() >= row->instance_set_enter_level ? kOpen : kLocked;
}

int ProgressController::IsLevelUnlock(int64_t level) {
  const TypeCsvInstance* row = GetInstanceTableData(level);
  return row ? IsChapterUnlock(row->instance_set_attached) : kLocked;
}

}  // namespace Tolvane
