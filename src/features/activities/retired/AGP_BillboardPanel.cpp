#include "features/activities/retired/AGP_BillboardPanel.h"

#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/activities/hub/AP5_Billboard.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/RankData.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

constexpr int kByStamina = 0;  // the ranking's type

}  // namespace

void AGP_BillboardPanel::Awake() {
  UIPanelSingle::Awake();
  activityPlayRankView = Owner()->Get<ActivityPlayRankView>();
  OnClick(closeButton, {this, &AGP_BillboardPanel::Leave});
  SetText(notesLabel, StaticText("RinkingNotes"));
}

void AGP_BillboardPanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  if (activityPlayRankView) activityPlayRankView->ExecuteGetRank(kByStamina);
  SetText(indexLabel, StaticText("RankingListHeader1"));
  SetText(roleLabel, StaticText("RankingListHeader2"));
  SetText(scoreLabel, StaticText("RankingListHeader3"));
  SetText(myIndexLabel, StaticText("RankingListEnd1"));
  SetText(myCurrencyLabel, StaticText("RankingListEnd3"));
}

void AGP_BillboardPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  if (selectBox) selectBox->SetParent(Owner(), false);  // off its row, which may go
  const auto ranking = Playmode::BasicActivityPlayMode::GetRankDataByType(kByStamina);
  items->Create(Billboard::RowsOf(ranking ? *ranking : Data::Entity::RankData()));
  Billboard::MarkOwnRow(selectBox, *items);
  SetText(pointLabel, Grouped(CurrentUser().getActivityPlay().ConsumedStamina()));
}

void AGP_BillboardPanel::Describe(engine::TypeInfo<AGP_BillboardPanel>& type) {
  FIELDS(items, closeButton);
  OPTIONALS(notesLabel, indexLabel, roleLabel, scoreLabel, myIndexLabel, myCurrencyLabel, pointLabel, myIndexValueLabel,
            myScoreValueLabel, selectBox);
}

}  // namespace Tolvane::Mirel::View::Panel
