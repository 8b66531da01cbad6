#include "features/activities/rule3/AGP_Cells.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGamesBuff.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "engine/ui/TextureWidget.h"
#include "features/activities/ActivityPictures.h"
#include "features/activities/RuleScreens.h"
#include "features/activities/rule3/ActivityGamePanel.h"
#include "model/GameState.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/HelpPanelControl.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

template <class Data>
void Choose(const UIPanelBase& cell) {
  const auto data = cell.DataAs<Data>();
  if (data && ActivityGamePanel::current) ActivityGamePanel::current->LevelButtonClick(data->index);
}

}  // namespace

// Side levels

void AGP_LevelButton::Awake() {
  UIPanelSingle::Awake();
  OnClick(button, {this, [this] { Choose<AGP_LevelButtonData>(*this); }});
}

void AGP_LevelButton::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AGP_LevelButtonData>();
  if (!data) return;
  const TypeCsvActivityGamesBuff* buff = NeededRow(&ManagerCsv::GetActivityGamesBuff, data->buffID);
  SetText(nameLabel, buff ? GameTables().GetName(buff->name) : "");
  SetText(descLabel, buff ? UITool::GetActivityGamesDataDesc(buff->ID) : "");
  RuleScreens::ShowIcon(image, buff ? buff->buff_pic : "");
  RuleScreens::ShowIcon(icon, buff ? buff->buff_icon : "");
}

void AGP_LevelButton::Describe(engine::TypeInfo<AGP_LevelButton>& type) {
  FIELDS(image, icon, nameLabel, descLabel, button);
}

// The main battle

void AGP_HardLevel::Awake() {
  UIPanelSingle::Awake();
  OnClick(beginGameButton, {this, [this] { Choose<AGP_HardLevelData>(*this); }});
  OnClick(enemyBuffButton, {this, &AGP_HardLevel::ExplainEnemyBuff});
}

void AGP_HardLevel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AGP_HardLevelData>();
  if (!data) return;
  buffIconContainer->Create(data->buffList);
  const TypeCsvActivityGamesBuff* buff = GameTables().GetActivityGamesBuff(data->enemyBuffId);
  SetText(enemyBuffLabel, buff ? GameTables().GetName(buff->name) : "");
  SetText(activity3EnemyBuffLabel, StaticText("Activity3EnemyBuff"));
  SetText(activity3NowFloorLabel, StaticText("Activity3NowFloor"));
  SetText(layerLabel, Grouped(data->layer));
  const bool isTop = data->layer >= Constants::Number("ACTIVITY_GAMES_RULE3_MAX_LAYER");
  ActivityPictures::Show(box, "", isTop ? maxLayerBg : generalBg, AssetsType::Atlas);
}

void AGP_HardLevel::ExplainEnemyBuff() {
  const auto data = DataAs<AGP_HardLevelData>();
  const auto help = data ? HelpPanelControl::GetInstance() : nullptr;
  if (help) help->OpenPanelByDesc(UITool::GetActivityGamesDataDesc(data->enemyBuffId));
}

void AGP_HardLevel::Describe(engine::TypeInfo<AGP_HardLevel>& type) {
  FIELDS(buffIconContainer, layerLabel, activity3NowFloorLabel, enemyBuffLabel, activity3EnemyBuffLabel,
         beginGameButton, enemyBuffButton, box);
}

// For templates

void AGP_Buff::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const TypeCsvItem* item = Data() ? NeededRow(&ManagerCsv::GetItem, id) : nullptr;
  const TypeCsvItemClient* look = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
  if (look) SetIcon(icon, look->item_icon);
}

void AGP_Buff::Describe(engine::TypeInfo<AGP_Buff>& type) { FIELDS(icon); }

}  // namespace Tolvane::Mirel::View::Panel
