#include "model/progress/Progress.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/GameDataHelper.h"
#include "model/UserInfo.h"
#include "model/progress/CurrentBattle.h"
#include "model/progress/ObservableSingleChapter.h"

namespace Tolvane::Mirel::Data::Entity {

Progress::Progress() : viewHistoryLevelDict{{1, 0}, {3, 0}, {2, 0}, {4, 0}} {}
Progress::~Progress() = default;

// What the server tells

namespace {

ObservableSingleChapter* Find(const Progress::Chapters& chapters, int64_t id) {
  auto found = std::ranges::find(chapters, id, &ObservableSingleChapter::ID);
  return found == chapters.end() ? nullptr : found->get();
}

// A chapter that nobody has entered yet.
void AddMissing(Progress::Chapters& chapters, int64_t id) {
  if (Find(chapters, id)) return;
  SingleProgress untouched{.chapterData = {.ID = id}};
  for (const TypeCsvInstance* row : ManagerCsv::GetInstance().GetInstanceAll(id))
    untouched.levelData.push_back({.ID = row->ID});
  chapters.push_back(std::make_shared<ObservableSingleChapter>(untouched, true));
}

void Merge(Progress::Chapters& chapters, const SingleProgress& reply) {
  ObservableSingleChapter* held = Find(chapters, reply.chapterData.ID);
  if (!held) return chapters.push_back(std::make_shared<ObservableSingleChapter>(reply, true));
  held->UpdateChapters(reply);
  held->SelfChange();
}

}  // namespace

void Progress::InitProgress() {
  for (int64_t id : GameDataHelper::GetMainChapters()) AddMissing(observableMainChapters_, id);
  for (const TypeCsvInstanceSet* row : ManagerCsv::GetInstance().GetDailyInstanceSet())
    AddMissing(DailyListOf(row->ID), row->ID);
}

void Progress::UpdateProgress(const std::vector<SingleProgress>& reply, int MaterialLootTimes) {
  InitProgress();
  for (const SingleProgress& chapter : reply) Take(chapter);
  UpdateNewUnLockMainLevel();
  setWeaoponTime_ = MaterialLootTimes;
}

void Progress::Take(const SingleProgress& chapter) {
  constexpr int64_t kOpensChallenges = 3110002010;
  const SingleProgress::Level* level = chapter.GetLevelByID(kOpensChallenges);
  if (level && level->Status == 1) UserInfo::GetInstance().UnLockChallenge = true;

  const int64_t id = chapter.chapterData.ID;
  if (std::ranges::count(GameDataHelper::GetMainChapters(), id) > 0) return Merge(observableMainChapters_, chapter);
  UtilLog::Log("GetChapter{}", id);
  const TypeCsvInstanceSet* row = ManagerCsv::GetInstance().GetInstanceSet(id);
  if (row && row->instance_set_type == GlobalConstant::INSTANCE_SET_TYPE_ACTIVITY_INSTANCE_SET)
    Merge(observableActivityProgressChapters_, chapter);
  Merge(DailyListOf(id), chapter);  // one of an activity is in both lists
}

Progress::Chapters& Progress::DailyListOf(int64_t chapter) {
  return chapter == Constants::Id("WEAPON_PIECE_INSTANCE_SET") ? observableWeaponDailyChapters_
                                                               : observableDailyChapters_;
}

const SingleProgress::Level* SingleProgress::GetLevelByID(int64_t id) const {
  auto found = std::ranges::find(levelData, id, &Level::ID);
  return found == levelData.end() ? nullptr : &*found;
}

// Where things are

ObservableSingleChapter* Progress::GetProgressByChapterID(int64_t id) const {
  for (const Chapters* chapters : {&observableMainChapters_, &observableDailyChapters_, &observableWeaponDailyChapters_,
                                   &observableActivityProgressChapters_}) {
    if (ObservableSingleChapter* chapter = Find(*chapters, id)) return chapter;
  }
  return nullptr;
}

ObservableSingleLevel* Progress::GetLevelByID(int64_t id) const {
  for (const Chapters* chapters : {&observableMainChapters_, &observableDailyChapters_, &observableWeaponDailyChapters_,
                                   &observableActivityProgressChapters_}) {
    for (const auto& chapter : *chapters) {
      auto found = std::ranges::find(chapter->Levels(), id, &ObservableSingleLevel::ID);
      if (found != chapter->Levels().end()) return found->get();
    }
  }
  return nullptr;
}

bool Progress::IsCleared(int64_t level) const {
  const ObservableSingleLevel* record = GetLevelByID(level);
  return record && record->IsClear();
}

// How far the main story has got

void Progress::UpdateNewUnLockMainLevel() {
  int64_t newest = 0;
  for (auto chapter = observableMainChapters_.rbegin(); chapter != observableMainChapters_.rend(); ++chapter) {
    if ((*chapter)->IsLock()) continue;
    newest = FindNewUnlockMainLevel(**chapter);
    break;  // an earlier chapter does not count, also when this one has none
  }
  UtilLog::Log("newUnclockLevel: {}", newest);
  newUnlockMainLevel_ = newest;
}

// The last one that is open and not won, and from which nothing further is reached yet.
int64_t Progress::FindNewUnlockMainLevel(const ObservableSingleChapter& chapter) const {
  auto isReached = [&](const std::string& id) {
    for (const auto& level : chapter.Levels()) {
      if (std::to_string(level->ID()) == id) return level->UnLocok() || level->IsClear();
    }
    return false;
  };
  int64_t newest = 0;
  for (const auto& level : chapter.Levels()) {
    if (!level->UnLocok() || level->IsClear()) continue;
    const TypeCsvInstance* row = ManagerCsv::GetInstance().GetInstance(level->ID());
    if (!row || row->instance_type != GlobalConstant::INSTANCE_TYPE_MAIN) continue;
    const std::vector<std::string> next = GameDataHelper::GetAccessableMainTypeLevels(level->ID());
    if (next.empty() && !GameDataHelper::HaveNextChapterProgress(chapter.ID())) return level->ID();
    if (std::ranges::none_of(next, isReached)) newest = level->ID();
  }
  return newest;
}

// Battles

void Progress::ResetBattleCountAndResetCountAll() {
  for (const Chapters* chapters :
       {&observableMainChapters_, &observableDailyChapters_, &observableWeaponDailyChapters_}) {
    for (const auto& chapter : *chapters) {
      for (const auto& level : chapter->Levels()) {
        level->SetBattleCount(0);
        level->SetResetCount(0);
      }
    }
  }
}

int ProgressSimple::Update() {
  const Playmode::IPlayMode* mode = Playmode::CurrentBattle::CurrentMode();
  CurrentLevel = mode ? mode->GetInstanceID() : 0;
  CurrentChapter = mode ? mode->GetChapterID() : 0;
  return 0;
}

// For scripts

void SingleProgress::Chapter::Describe(engine::TypeInfo<Chapter>& type) { FIELDS(ID, ChapterCount); }

void SingleProgress::Level::Describe(engine::TypeInfo<Level>& type) {
  type.Constructor<>();
  FIELDS(ID, Pass, Stars, BattleCount, ResetCount, Status, CanSweep);
}

void SingleProgress::Describe(engine::TypeInfo<SingleProgress>& type) {
  type.Constructor<>();
  FIELDS(levelData, chapterData);
}

void Progress::Describe(engine::TypeInfo<Progress>& type) {
  METHODS(GetObservableMainChapters, GetObservableDailyChapters, GetObservableWeaponDailyChapters,
          GetObservableActivityProgressChapters, GetProgressByChapterID, GetLevelByID, UpdateNewUnLockMainLevel,
          GetNewClearStoryLineInstance);
  FIELDS(NewClearStoryLineInstance, TargetWeapon);
}

}  // namespace Tolvane::Mirel::Data::Entity
