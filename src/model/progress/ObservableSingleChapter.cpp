#include "model/progress/ObservableSingleChapter.h"

#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/progress/Progress.h"

namespace Tolvane::Mirel::Data::Entity {

ObservableSingleChapter::ObservableSingleChapter(const SingleProgress& progress, bool isLock)
    : Count_(progress.chapterData.ChapterCount), IsLock_(isLock), id_(progress.chapterData.ID) {
  for (const SingleProgress::Level& level : progress.levelData) {
    levels_.push_back(std::make_shared<ObservableSingleLevel>(level.ID, level.Pass, level.BattleCount, level.ResetCount,
                                                              level.Status == 1, level.CanSweep));
    Count_ = GMath::Sum(Count_, level.BattleCount);
  }
}

void ObservableSingleChapter::UpdateChapters(const SingleProgress& p) {
  IsLock_ = false;
  Count_ = 0;
  for (const LevelPtr& level : levels_) {
    const SingleProgress::Level* now = p.GetLevelByID(level->ID());
    if (!now) {
      UtilLog::LogError("更新 进度信息失败，有数据为空，可能是建号后，配置数据有变化造成的异常,levelID={}",
                        level->ID());
      continue;
    }
    level->SetBattleCount(now->BattleCount);
    level->SetIsClear(now->Pass);
    level->SetUnLocok(now->Status == 1);
    level->SetResetCount(now->ResetCount);
    level->SetCanSweep(now->CanSweep);
    Count_ = GMath::Sum(Count_, now->BattleCount);
  }
}

// For scripts

void ObservableSingleChapter::Describe(engine::TypeInfo<ObservableSingleChapter>& type) {
  using Self = ObservableSingleChapter;
  type.Property("ID", &Self::ID, nullptr).Property("Levels", &Self::Levels, nullptr);
  PROPERTY(Count);
  PROPERTY(IsLock);
}

void ObservableSingleLevel::Describe(engine::TypeInfo<ObservableSingleLevel>& type) {
  using Self = ObservableSingleLevel;
  type.Property("ID", &Self::ID, nullptr);
  PROPERTY(UnLocok);
  PROPERTY(IsClear);
  PROPERTY(CanSweep);
  PROPERTY(BattleCount);
  PROPERTY(ResetCount);
}

}  // namespace Tolvane::Mirel::Data::Entity
