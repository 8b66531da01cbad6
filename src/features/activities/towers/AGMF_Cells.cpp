#include "features/activities/towers/AGMF_Cells.h"

#include "config/NeededRow.h"
#include "config/TypeCsvInstance.h"
#include "features/activities/RuleScreens.h"
#include "model/activities/RuleData.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// Floors

AGMF_LevelIconData::AGMF_LevelIconData(const Data::Entity::ClimbData& tower, int layer)
    : UIDataBase(tower.CurrentFloorLevels.at(layer - 1).LevelId),
      isLock(layer > tower.MaxFloor),
      isPass(layer < tower.MaxFloor),
      lastLayer(std::ssize(tower.CurrentFloorLevels)),
      layer(layer),
      hasExtraAward(layer == tower.ExtraLootLayer) {
  const auto& buffs = tower.CurrentFloorLevels[layer - 1].RelatedBuff;
  if (!buffs.empty()) buffId = buffs.front().BuffId;
}

void AGMF_LevelIcon::Awake() {
  UIPanelSingle::Awake();
  OnClick(fightingButton, {this, [this] { OnFightingButtonClick(this); }});
}

void AGMF_LevelIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  data = DataAs<AGMF_LevelIconData>();
  if (!data) return;
  const bool isLast = data->layer == data->lastLayer;
  SetText(nameLabel,
          isLast ? StaticText("Activity4Final")
                 : StaticText("Activity4BattleTitle1") + Grouped(data->layer) + StaticText("Activity4BattleTitle2"));
  SetText(fightingLabel, StaticText(data->isPass && !isLast ? "Activity5BattleAgain" : "Activity4Battle"));
  SetSpriteName(stateIcon, isLast ? LAST_STATE : data->isPass ? NORMAL_STATE : UNPASS_STATE);
  const TypeCsvInstance* level = NeededRow(&ManagerCsv::GetInstance, data->id);
  RuleScreens::ShowIcon(levelIcon, level ? level->instance_icon : "");
  SetText(extraAwardLabel, StaticText("Activity4Bonus"));
  Show(lockIcon, data->isLock);
  Show(extraAward, data->hasExtraAward);
}

void AGMF_LevelIcon::SetFightingState(bool isShown) { Show(fightingButton, isShown); }

void AGMF_LevelIcon::Describe(engine::TypeInfo<AGMF_LevelIcon>& type) {
  FIELDS(stateIcon, lockIcon, fightingButton, nameLabel, fightingLabel, levelIcon, extraAward, extraAwardLabel);
}

// Buffs

void AGMF_Award::Awake() {
  UIPanelSingle::Awake();
  buttonEx = Owner()->Get<ButtonEx>();
  OnClick(buttonEx, {this, [this] { OnClickEvent(this); }});
}

void AGMF_Award::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AGMF_AwardData>();
  const bool isEmpty = !data || data->id == 0;
  Show(empty, isEmpty);
  Show(normal, !isEmpty);
  if (isEmpty) return;
  const bool isOwned = data->count > 0;
  RuleScreens::ShowBuffIcon(icon, data->id);
  SetTint(icon, isOwned ? Kit::kWhite : Kit::kGrey);
  SetText(countLabel, CountText(data->count));
  Show(countLabel, isOwned);
  Show(lockIcon, !isOwned);
}

void AGMF_Award::SetSelectState(bool isSelect) { Show(select, isSelect); }

void AGMF_Award::Describe(engine::TypeInfo<AGMF_Award>& type) {
  FIELDS(icon, countLabel, lockIcon, empty, normal);
  OPTIONALS(select);
}

// Kinds of towers

void AGMF_TowerPoint::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AGMF_TowerPointData>();
  if (!data) return;
  const bool isCurrent = data->towerType == data->currentTowerType;
  SetSpriteName(icon, isCurrent ? NORMAL : DISABLED);
  SetSpriteName(mark, fmt::format("Tower_Mark_{}", data->towerType));
  SetTint(mark, isCurrent ? Kit::kWhite : Kit::kMist);
}

void AGMF_TowerPoint::Describe(engine::TypeInfo<AGMF_TowerPoint>& type) {
  FIELDS(icon);
  OPTIONALS(mark);
}

}  // namespace Tolvane::Mirel::View::Panel
