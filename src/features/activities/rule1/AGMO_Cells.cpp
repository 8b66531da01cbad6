#include "features/activities/rule1/AGMO_Cells.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGamesBuff.h"
#include "config/TypeCsvInstance.h"
#include "features/activities/RuleScreens.h"
#include "model/GameState.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace RuleScreens;

namespace {

Color TintOf(bool isSpent) { return isSpent ? Kit::kGrey : Kit::kWhite; }

}  // namespace

// Attributes

std::string AGMO_PropItem::ValueText(int64_t level, int propID) {
  constexpr double kPercent = 100;  // tables count in hundredths of a percent
  const ActivityGameDataPropInfo info = UITool::GetActivityGameDataInfo(level, propID);
  return fmt::format("{}%+{}", info.rate / kPercent + 100, info.value);
}

void AGMO_PropItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AGMO_PropItemData>();
  if (!data) return;
  SetText(valueLabel, ValueText(data->level, data->propID));
  const int type = UITool::GetActivityGameDataInfo(data->level, data->propID).type;
  SetSpriteName(icon, UITool::GetAttributeIcon(type, "Attribute_Icon_", "_01"));
}

void AGMO_PropItem::Describe(engine::TypeInfo<AGMO_PropItem>& type) { FIELDS(icon, valueLabel); }

// Levels

void AGMO_LevelItem::Awake() {
  UIPanelSingle::Awake();
  ScreenTools::OnClick(button, {this, [this] { OnClick(this); }});
}

void AGMO_LevelItem::SetState(bool isSelect) { Show(select, isSelect); }

void AGMO_LevelItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  levelItemData = DataAs<AGMO_LevelItemData>();
  if (!levelItemData) return;
  const TypeCsvInstance* level = GameTables().GetInstance(levelItemData->id);
  ShowIcon(icon, level ? level->instance_icon : "");
  SetTint(icon, TintOf(levelItemData->isPass));
  Show(passContent, levelItemData->isPass);
  ShowIcon(mobEnhance, UITool::GetActivityMobModulusIcon(levelItemData->mobEnhance));
  SetText(scoreLabel, Grouped(levelItemData->score));
  SetText(scoreTitleLabel, StaticText("Activity1Score"));
}

void AGMO_LevelItem::Describe(engine::TypeInfo<AGMO_LevelItem>& type) {
  FIELDS(icon, mobEnhance);
  OPTIONALS(select, passContent, scoreLabel, scoreTitleLabel, button);
}

void AGMO_LevelItemDetail::UpdatePanel() {
  AGMO_LevelItem::UpdatePanel();
  if (!levelItemData) return;
  const TypeCsvInstance* level = GameTables().GetInstance(levelItemData->id);
  SetText(nameLabel, level ? GameTables().GetName(level->instance_desc) : "");
  SetText(descLabel, level ? UITool::GetActivityMobModulusDesc(levelItemData->mobEnhance) : "");
}

void AGMO_LevelItemDetail::Describe(engine::TypeInfo<AGMO_LevelItemDetail>& type) { FIELDS(nameLabel, descLabel); }

// The way

void AGMO_LevelProgressIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AGMO_LevelProgressIconData>();
  if (!data) return;
  SetSpriteName(icon, data->level == data->currentLevel  ? currentIcon
                      : data->level < data->currentLevel ? passIcon
                                                         : emptyIcon);
}

void AGMO_LevelProgressIcon::Describe(engine::TypeInfo<AGMO_LevelProgressIcon>& type) { FIELDS(icon); }

// Potions

void AGMO_NustrumItem::Awake() {
  UIPanelSingle::Awake();
  ScreenTools::OnClick(button, {this, [this] { OnClick(this); }});
}

void AGMO_NustrumItem::SetState(bool isSelect) { Show(select, isSelect); }

void AGMO_NustrumItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AGMO_NustrumItemData>();
  if (!data) return;
  ShowBuffIcon(icon, data->id);
  SetTint(icon, TintOf(data->isUse));
  Show(useIcon, data->isUse);
}

void AGMO_NustrumItem::Describe(engine::TypeInfo<AGMO_NustrumItem>& type) {
  FIELDS(icon);
  OPTIONALS(select, useIcon, button);
}

void AGMO_NustrumItemDetail::UpdatePanel() {
  AGMO_NustrumItem::UpdatePanel();
  const auto data = DataAs<AGMO_NustrumItemData>();
  if (!data) return;
  const TypeCsvActivityGamesBuff* buff = GameTables().GetActivityGamesBuff(data->id);
  SetSpriteName(bottleIcon, buff ? BOTTLE_FULL_ICON : BOTTLE_EMPTY_ICON);
  SetText(nameLabel, buff ? GameTables().GetName(buff->name) : "");
  SetText(descLabel, buff ? UITool::GetActivityGamesDataDesc(data->id) : "");
}

void AGMO_NustrumItemDetail::Describe(engine::TypeInfo<AGMO_NustrumItemDetail>& type) {
  FIELDS(nameLabel, descLabel, bottleIcon);
}

}  // namespace Tolvane::Mirel::View::Panel
