#include "features/chapters/progress/CurrentLevelDetail.h"

#include "features/chapters/detail/SelectLevelDetail.h"
#include "model/progress/ObservableSingleChapter.h"
#include "rules/ProgressInfoHelper.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::View::Panel::SelectLevelDetail;

namespace {

void RedrawLevelDetail() {
  if (SelectLevelDetail::current) SelectLevelDetail::current->UpdatePanel();
}

}  // namespace

CurrentLevelDetailViewModel::InfoPtr CurrentLevelDetailViewModel::ComputeCurrentLevelInfoComputedProperty() const {
  return std::make_shared<CurrentLevelDetailInfo>(LevelId.Get());
}

void CurrentLevelDetailViewModel::Follow(const ObservableSingleLevel& level) {
  if (LevelId != level.ID()) return;
  SetIfChanged(BattleCount, ProgressInfoHelper::BattlesToday(LevelId));
  SetIfChanged(ResetCount, level.ResetCount());
  SetIfChanged(IsLevelLock, !level.UnLocok());
  SetIfChanged(CanSweep, level.CanSweep());
}

void CurrentLevelDetailViewModel::Follow(const ObservableSingleChapter& chapter) {
  SetIfChanged(BattleCount, ProgressInfoHelper::BattlesToday(LevelId));
  if (ChapterId == chapter.ID()) SetIfChanged(IsChapterLock, chapter.IsLock());
}

void CurrentLevelDetailView::BattleCountChanged(int) { RedrawLevelDetail(); }
void CurrentLevelDetailView::ResetCountChanged(int) { RedrawLevelDetail(); }

void CurrentLevelDetailView::Bind(CurrentLevelDetailViewModel& vm) {
  Watch(vm.BattleCount, {this, &CurrentLevelDetailView::BattleCountChanged});
  Watch(vm.ResetCount, {this, &CurrentLevelDetailView::ResetCountChanged});
}

}  // namespace Tolvane
