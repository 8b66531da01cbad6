#include "features/activities/hub/AGBP_Item.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "config/TypeCsvTitle.h"
#include "engine/ui/TextLayout.h"
#include "features/chapters/leaderboard/LDL_Item.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

AGBP_ItemData::AGBP_ItemData(int64_t id, std::string name, int level, int64_t currency, int title, int index,
                             int64_t headID, int64_t headBoxID, double ce, Team weaponAndSvDataList, float hp, int time)
    : UIDataBase(id),
      name(std::move(name)),
      level(level),
      currency(currency),
      title(title),
      index(index),
      headID(headID),
      headBoxID(headBoxID),
      ce(ce),
      weaponAndSvDataList(std::move(weaponAndSvDataList)),
      hp(hp),
      time(time) {}

void AGBP_Item::Awake() {
  UIPanelSingle::Awake();
  OnClick(detailButton, {this, [this] {
                           const auto data = DataAs<AGBP_ItemData>();
                           const auto panel = ActivityBillboardRankingDetailPanel::GetInstance();
                           if (data && panel)
                             panel->OpenPanel(std::make_shared<LDL_ItemData>(
                                 data->id, data->ce, data->weaponAndSvDataList, data->level, data->name, data->hp,
                                 data->time, data->index));
                         }});
}

void AGBP_Item::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AGBP_ItemData>();
  if (!data) return;
  SetText(nameLabel, engine::TextLayout::Escape(data->name));
  SetText(levelLabel, fmt::format("LV.{}", data->level));
  SetText(currencyLabel, Grouped(data->currency));

  // What the tables lack stays empty: the row may have been another player's.
  const TypeCsvHead* head = GameTables().GetHead(data->headID);
  const TypeCsvHeadBox* frame = GameTables().GetHeadBox(data->headBoxID);
  const TypeCsvTitle* title = GameTables().GetTitle(data->title);
  SetIcon(headIcon, head ? head->head : "");
  SetIcon(headBoxIcon, frame ? frame->head_box : "");
  SetText(titleLabel, title ? GameTables().GetName(title->name) : "");

  constexpr int kWithMedal = 3;
  const bool hasMedal = data->index < kWithMedal;
  Show(indexIcon, hasMedal);
  Show(indexLabel, !hasMedal);
  if (hasMedal)
    SetSpriteName(indexIcon, fmt::format("Ranking_NO_{}", data->index + 1));
  else
    SetText(indexLabel, std::to_string(data->index + 1));
}

void AGBP_Item::SetBattleFormationActive(bool isActive) { Show(battleFormationButton, isActive); }

void AGBP_Item::Describe(engine::TypeInfo<AGBP_Item>& type) {
  FIELDS(nameLabel, levelLabel, currencyLabel, titleLabel, headIcon, headBoxIcon, indexIcon, indexLabel);
  OPTIONALS(detailButton, battleFormationButton);
}

// The team

Ref<ActivityBillboardRankingDetailPanel> ActivityBillboardRankingDetailPanel::GetInstance() {
  return SharedPopup(s_Current, "UI/Prefab/BigActivity/ActivityBillboardRankingDetailPanel");
}

void ActivityBillboardRankingDetailPanel::Awake() {
  UIPanelSingle::Awake();
  OnClick(closeButton, {this, &ActivityBillboardRankingDetailPanel::Leave});
}

void ActivityBillboardRankingDetailPanel::OpenPanel(const std::shared_ptr<LDL_ItemData>& player) {
  UIPanelSingle::OpenPanel(nullptr);
  detail->SetData(player);
}

void ActivityBillboardRankingDetailPanel::Describe(engine::TypeInfo<ActivityBillboardRankingDetailPanel>& type) {
  FIELDS(closeButton, detail);
}

}  // namespace Tolvane::Mirel::View::Panel
