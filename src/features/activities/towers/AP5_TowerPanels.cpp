#include "features/activities/towers/AP5_TowerPanels.h"

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/TowerRuleModes.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGameData.h"
#include "core/GlobalErrorCode.h"
#include "engine/app/App.h"
#include "engine/core/Services.h"
#include "engine/ui/TextureWidget.h"
#include "features/activities/ActivityPictures.h"
#include "features/activities/RuleScreens.h"
#include "features/activities/activityplay/ActivityPlayRuleViews.h"
#include "features/activities/settlement/ActivityAwards.h"
#include "features/activities/towers/AP5_Dialogs.h"
#include "features/activities/towers/AP5_ExchangePanel.h"
#include "features/activities/towers/ActivityRule5Panel.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "model/bag/Package.h"
#include "net/NetworkAlertUI.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace RuleScreens;
using Data::Entity::APInfoHelper;
using Data::Entity::GameDataHelper;
using Playmode::Rule5ActivityPlayMode;

namespace {

constexpr const char* kKindPictures = "UI/UIImage/ActivityPlayMode5/";
constexpr int kTowerKinds = 5;

// What all towers share, for as long as the program runs.
struct TowerMemory {
  std::map<AP5TowerType, AP5CacheInfo> cacheInfoDict;
  int64_t currentConfirmBuff = 0;  // chosen last, on any tower
};
TowerMemory& Memory() { return engine::Services::Get<TowerMemory>(); }

const std::shared_ptr<Data::Entity::R5Data>& KeyTowers() {
  static const std::shared_ptr<Data::Entity::R5Data> kNone;
  const auto& data = CurrentUser().getActivityPlay().ActivityData();
  return data ? data->Rule5Data : kNone;
}

}  // namespace

std::vector<std::shared_ptr<AP5_KeyData>> AP5_TowerPanelBase::GetKeyDataList() {
  constexpr int kKeys = 5;
  std::vector<std::shared_ptr<AP5_KeyData>> keys;
  for (int i = 1; i <= kKeys; ++i) {
    const int64_t item = Constants::Id(fmt::format("ACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM{}", i));
    keys.push_back(std::make_shared<AP5_KeyData>(item, CurrentUser().GetPackage().GetItemOrEquipNum(item)));
  }
  return keys;
}

void AP5_TowerPanelBase::Awake() {
  UIPanelSingle::Awake();
  isDebug = isDebug && engine::App::IsDeveloper();
  using Self = AP5_TowerPanelBase;
  OnClick(resetButton, {this, &Self::ResetLayer});
  OnClick(switchModeButton, {this, &Self::SwitchMode});
  OnClick(closeButton, {this, &Self::GotoPrevStep});
  OnClick(buffButton, {this, [this] {
                         if (const auto dialog = buffDetailLoader->GetUIPanelSingle(AssetsType::UIPrefab))
                           dialog.As<AP5_BuffDetailPanel>()->OpenPanel(buffDataList, buffValue);
                       }});
  OnClick(exchangeButton, {this, [this] {
                             if (const auto exchange = exchangePanelLoader->GetUIPanelSingle(AssetsType::UIPrefab))
                               exchange.As<AP5_ExchangePanel>()->OpenPanel({this, &Self::UpdatePanelDelay}, nullptr);
                           }});
  levelIcons->OnFight = {this, &Self::OnFightingClick};
  levelIcons->OnMiddle = {this,
                          [this](const AGMF_LevelIconData& floor) { SetText(levelDescLabel, BuffText(floor.buffId)); }};
  for (const auto& label : switchModeButton->Owner()->GetAllInChildren<engine::Label>(true)) {
    if (label->Owner()->Name() == "Label_Normal") SetText(label, StaticText("Activity5Difficulty1"));
    if (label->Owner()->Name() == "Label_Hard") SetText(label, StaticText("Activity5Difficulty2"));
  }
  SetText(Activity5Buff2, StaticText("Activity5Buff2"));
  SetText(Activity5Buff3, StaticText("Activity5Buff3"));
}

ApRule5View& AP5_TowerPanelBase::View() const { return *Owner()->Get<ApRule5View>(); }
ActivityRule5Panel& AP5_TowerPanelBase::Screen() const { return *Owner()->GetInParents<ActivityRule5Panel>(); }

void AP5_TowerPanelBase::OpenPanel(UIDataPtr data) {
  constexpr float kCentringDelay = 0.1f;
  UIPanelSingle::OpenPanel(std::move(data));
  CancelCalls();
  CallLater("GotoNewLevel", kCentringDelay);
}

void AP5_TowerPanelBase::GotoNewLevel() {
  levelIcons->Center(std::clamp(currentLayer, 1, std::max(static_cast<int>(levelIconDataList.size()), 1)));
}

// What the player's record says

void AP5_TowerPanelBase::ReadTower() {
  towerDifficulty = DifficultyOf(towerType);
  towerLayerKind = LayerKindOf(towerType);
  serial = CurrentUser().getActivityPlay().Serial();
  keyDataList = GetKeyDataList();
  const auto& record = KeyTowers();
  if (!record) return;  // the activity has ended
  const auto& half = towerDifficulty == AP5TowerDifficulty::Normal ? record->R5DataLower : record->R5DataUpper;
  upperUnlock = half.FinalUnlock;
  ReadFloors(towerLayerKind == AP5TowerLayerKind::Lower ? half.CommonRound : half.FinalRound);
}

void AP5_TowerPanelBase::ReadFloors(const Data::Entity::R5RoundData& round) {
  layerProgress = round.MaxFloor;
  currentLayer = round.Floor;
  currentTowerType = round.RoundType;
  extraLootLayer = round.ExtraLootLayer;
  currentTowerAwardRate = static_cast<float>(round.RoundLootModulus * 100);
  levelIconDataList.clear();
  levelStateIconDataList.clear();
  const auto& levels = round.CurrentFloorLevels;
  for (int layer = 1; layer <= std::ssize(levels); ++layer) {
    const auto floor = std::make_shared<AP5_LevelIconData>(round, layer);
    levelIconDataList.push_back(floor);

    const auto lamp = std::make_shared<AP5_LevelStateIconData>(floor->id);
    lamp->isCurrentProgress = layer == currentLayer;
    lamp->isLast = floor->id == levels.back().LevelId;
    lamp->hasExtraAward = floor->hasExtraAward;
    lamp->isClear = floor->isPass;
    lamp->towerType = towerType;
    lamp->layerKind = towerLayerKind;
    lamp->currentTowerType = currentTowerType;
    levelStateIconDataList.push_back(lamp);
  }
}

// What it shows

void AP5_TowerPanelBase::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  if (!isDebug) ReadTower();
  ShowTower();
  ShowKind();
  ShowDifficulty();
  ShowBadges();
  SetAward();
  ChooseBuff();
  GetReward();
}

void AP5_TowerPanelBase::ShowTower() {
  levelIcons->Show(levelIconDataList);
  levelStateIcons->Create(std::vector<UIDataPtr>(levelStateIconDataList.rbegin(), levelStateIconDataList.rend()));
  keys->Create(keyDataList);
  SetText(keyLabel, StaticText("Activity5UpFloor4"));
  SetText(resetLabel, StaticText("Activity5Reset"));
  SetText(resetValueLabel, Grouped(Constants::Number("ACTIVITY_GAMES_RULE5_RESET_ACT_STAMINA")));
  SetText(resetConsumeLabel, StaticText("Activity5ResetConsume"));
  SetText(resetBonusPrompt3, StaticText("Activity5ResetBonusPrompt3") + fmt::format("{:.0f}%", currentTowerAwardRate));
  ActivityPictures::ShowBackground(bgTex);
}

void AP5_TowerPanelBase::ShowKind() {
  std::vector<std::shared_ptr<AGMF_TowerPointData>> marks;
  for (int type = 1; type <= kTowerKinds; ++type)
    marks.push_back(std::make_shared<AGMF_TowerPointData>(type, currentTowerType));
  towerKind->Create(marks);

  const Kind kind = ReadKind();
  SetText(towerKindNameLabel, GameTables().GetName(kind.name));
  SetText(towerDescLabel, GameTables().GetName(kind.desc));
  ShowIcon(keyIcon, kind.keyPicture);
  ActivityPictures::Show(towerTypeTex, kKindPictures, kind.picture);

  // A new tower takes the place of the last one.
  AP5CacheInfo& last = Memory().cacheInfoDict[towerType];
  const bool isNew = !last.towerTypeImagePath.empty() && last.towerType != currentTowerType;
  if (isNew) ActivityPictures::Show(cacheTowerTypeTex, "", last.towerTypeImagePath);
  Show(cacheTowerTypeTex, isNew);
  last.Set(kind.picture.empty() ? "" : kKindPictures + kind.picture, currentTowerType);
}

void AP5_TowerPanelBase::ShowDifficulty() {
  const bool isHard = towerDifficulty == AP5TowerDifficulty::Hard;
  SetUsable(switchModeButton, isHard);
  Show(normalMark, !isHard);
  Show(hardMark, isHard);
  Show(hardLock, !isHard && !(KeyTowers() && KeyTowers()->UpperUnlock));
}

void AP5_TowerPanelBase::ShowBadges() {
  const Badges badges = Badges::Read();
  buffDataList = badges.items;
  buffValue = static_cast<float>(badges.Bonus());
  SetText(intelligenceNameLabel, StaticText("Activity5Intelligence1"));
  SetText(intelligenceValueLabel, fmt::format("+{:.0f}%", buffValue) + StaticText("Activity5Intelligence2"));
}

// Buffs

void AP5_TowerPanelBase::SetAward() {
  constexpr int kAwards = 3;
  const auto* tower = Current<Rule5ActivityPlayMode>();
  std::vector<std::shared_ptr<AP5_ClearAwardData>> awards;
  for (int row = 1; row <= kAwards && currentTowerType >= 1 && currentTowerType <= kTowerKinds; ++row) {
    const TypeCsvActivityGameData* values = NeededRow(&ManagerCsv::GetActivityGameData, row);
    awards.push_back(
        std::make_shared<AP5_ClearAwardData>(values ? values->rule5_type_random_buff(currentTowerType) : 0));
    if (tower) awards.back()->count = LayersOf(tower->CurrentLevelBuff(static_cast<int>(towerType)), awards.back()->id);
  }
  clearLevelAward->Create(awards);
  SetSelectAwardBuffData();
  for (const auto& cell : selectBuffContainer->Create(selectAwardBuffDataList))
    cell.As<AP5_SelectAwardBuff>()->OnClickEvent = {this, &AP5_TowerPanelBase::SelectBuff};
}

void AP5_TowerPanelBase::SetSelectAwardBuffData() {
  selectAwardBuffDataList.clear();
  for (const int64_t buff : ConfirmBuffs())
    selectAwardBuffDataList.push_back(std::make_shared<AP5_SelectAwardBuffData>(buff));
}

// The last choice stays as long as the tower offers it.
void AP5_TowerPanelBase::ChooseBuff() {
  const auto& cells = selectBuffContainer->Children();
  if (cells.empty()) return SetText(selectBuffDescLabel, "");
  const auto last =
      std::ranges::find_if(cells, [](const auto& each) { return each->id == Memory().currentConfirmBuff; });
  SelectBuff((last != cells.end() ? *last : cells.front()).As<AP5_SelectAwardBuff>());
}

void AP5_TowerPanelBase::SelectBuff(Ref<AP5_SelectAwardBuff> buff) {
  for (const auto& cell : selectBuffContainer->Children()) cell.As<AP5_SelectAwardBuff>()->SetSelectState(cell == buff);
  Memory().currentConfirmBuff = buff->id;
  SetText(selectBuffDescLabel, BuffText(buff->id));
}

void AP5_TowerPanelBase::GetReward() {
  auto* tower = Current<Rule5ActivityPlayMode>();
  if (!tower || tower->LootBuff.empty() || tower->LootBuffLayer.empty()) return;
  const auto won = std::make_shared<AGMF_AwardData>(tower->LootBuff.front(), tower->LootBuffLayer.front());
  tower->LootBuff.clear();
  tower->LootBuffLayer.clear();
  if (const auto award = awardLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AP5_AwardPanel>())
    award->OpenPanel(static_cast<int>(towerType), {won}, {this, [this] { GetRewardPanelClose(); }});
}

void AP5_TowerPanelBase::GetRewardPanelClose() {
  UpdatePanel();
  GotoNewLevel();
  if (extraLootLayer >= 1)
    NetworkAlertUI::TryShowWarningTipBox(Grouped(extraLootLayer) + StaticText("Activity5BonusPrompt"));
}

// The buttons

void AP5_TowerPanelBase::OnFightingClick(Ref<AGMF_LevelIcon> levelIcon) {
  if (IsBusy()) return;
  auto* tower = Current<Rule5ActivityPlayMode>();
  const int round = static_cast<int>(towerType);
  if (!tower || !levelIcon->data || WarnIfRefused(APInfoHelper::CanGotoFloorInRule5(levelIcon->data->layer, round)))
    return;
  tower->SetLevel(levelIcon->data->layer, round);
  tower->SetR5BuffID(Memory().currentConfirmBuff);
  GoTo(UISceneID::LEVEL_DETAIL_SCENE);
}

void AP5_TowerPanelBase::SwitchMode() {
  if (towerDifficulty == AP5TowerDifficulty::Hard) return Screen().SwitchDifficulty(AP5TowerDifficulty::Normal);
  if (!KeyTowers() || !KeyTowers()->UpperUnlock) return Warn(GlobalErrorCode::AP_UPPER_LOCK);
  Screen().SwitchDifficulty(AP5TowerDifficulty::Hard);
}

void AP5_TowerPanelBase::ResetLayer() {
  if (!isDebug && WarnIfRefused(APInfoHelper::CanResetAP())) return;
  const int round = static_cast<int>(towerType);
  if (const auto dialog = resetConfirmLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AP5_ResetConfirmPanel>())
    dialog->OpenPanel(StaticText("重置空间"), layerProgress - 1,
                      {this, [this, round] {
                         if (WarnIfRefused(APInfoHelper::CanResetAP(0, round))) return;
                         View().ExecuteRule5Reset(Rule5Argu(round));
                       }});
}

void AP5_TowerPanelBase::OnResetFinish() {
  UpdatePanel();
  GotoNewLevel();
}

void AP5_TowerPanelBase::Describe(engine::TypeInfo<AP5_TowerPanelBase>& type) {
  FIELDS(bgTex, towerTypeTex, levelIcons, levelStateIcons, towerKind, towerKindNameLabel, towerDescLabel,
         resetBonusPrompt3, levelDescLabel, clearLevelAward, selectBuffContainer, Activity5Buff2, Activity5Buff3,
         selectBuffDescLabel, intelligenceNameLabel, intelligenceValueLabel, buffButton, buffDetailLoader, awardLoader);
  FIELDS(switchModeButton, resetButton, exchangeButton, resetLabel, resetValueLabel, resetConsumeLabel, keyLabel,
         keyIcon, keys, resetConfirmLoader, exchangePanelLoader, isDebug);
  OPTIONALS(cacheTowerTypeTex, normalMark, hardMark, hardLock, closeButton);
  METHODS(GotoNewLevel);
}

// The tower that everybody climbs

void AP5_LowerTowerPanel::Awake() {
  AP5_TowerPanelBase::Awake();
  OnClick(gotoUpperTowerButton, {this, &AP5_LowerTowerPanel::GotoUpperTower});
  OnClick(unlockUpperTowerButton, {this, &AP5_LowerTowerPanel::UnlockUpperTower});
}

AP5_TowerPanelBase::Kind AP5_LowerTowerPanel::ReadKind() const {
  const TypeCsvActivityGameData* row = NeededRow(&ManagerCsv::GetActivityGameData, currentTowerType);
  return row ? Kind{row->rule5_type_name, row->rule5_type_desc, row->rule5_type_pic, row->rule5_type_final_pic}
             : Kind();
}

const std::vector<int64_t>& AP5_LowerTowerPanel::ConfirmBuffs() const {
  return GameDataHelper::GetAP5ConfirmBuffByRoundType(currentTowerType);
}

void AP5_LowerTowerPanel::UpdatePanel() {
  AP5_TowerPanelBase::UpdatePanel();
  if (!isDebug)
    canUnlockUpper = APInfoHelper::CanUnlockFinalRound(static_cast<int>(towerDifficulty)) == GlobalErrorCode::kAllowed;
  Show(gotoUpperTowerButton, upperUnlock);
  Show(unlockUpperTowerButton, !upperUnlock);
  SetUsable(unlockUpperTowerButton, canUnlockUpper);
  SetText(unlockUpperTowerButtonLabel, StaticText("Activity5UpFloor1"));
  SetText(unlockUpperTowerButtonLabel2, StaticText("Activity5UpFloor2"));
  SetText(gotoUpperTowerButtonLabel, StaticText("Activity5UpFloor3"));
}

void AP5_LowerTowerPanel::GotoUpperTower() {
  Screen().ShowTowerPanel(TowerOf(towerDifficulty, AP5TowerLayerKind::Upper));
}

void AP5_LowerTowerPanel::UnlockUpperTower() {
  const int difficulty = static_cast<int>(towerDifficulty);
  if (!isDebug && WarnIfRefused(APInfoHelper::CanUnlockFinalRound(difficulty))) return;
  std::vector<std::shared_ptr<AP5_KeyData>> price;
  for (const auto& key : keyDataList) price.push_back(std::make_shared<AP5_KeyData>(key->id, 1));
  if (const auto dialog = unlockUpperTipsLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AP5_UnlockUpperTipsPanel>())
    dialog->OpenPanel(price, {this, [this, difficulty] { View().ExecuteRule5UnlockFinalRound(difficulty); }}, {});
}

void AP5_LowerTowerPanel::Describe(engine::TypeInfo<AP5_LowerTowerPanel>& type) {
  FIELDS(gotoUpperTowerButton, unlockUpperTowerButton, gotoUpperTowerButtonLabel, unlockUpperTowerButtonLabel,
         unlockUpperTipsLoader);
  OPTIONALS(unlockUpperTowerButtonLabel2);
}

// Its summit

void AP5_UpperTowerPanel::Awake() {
  AP5_TowerPanelBase::Awake();
  OnClick(gotoLowerTowerButton, {this, &AP5_UpperTowerPanel::GotoLower});
  OnClick(closeUpperButton, {this, &AP5_UpperTowerPanel::CloseUpper});
  Hide(keyElement);
  Hide(resetButton);
}

AP5_TowerPanelBase::Kind AP5_UpperTowerPanel::ReadKind() const {
  const TypeCsvActivityGameData* row = NeededRow(&ManagerCsv::GetActivityGameData, currentTowerType);
  return row ? Kind{row->rule5_special_type_name, row->rule5_special_type_desc, row->rule5_special_type_pic,
                    row->rule5_special_type_final_pic}
             : Kind();
}

const std::vector<int64_t>& AP5_UpperTowerPanel::ConfirmBuffs() const {
  return GameDataHelper::GetAP5SpecialConfirmBuffe();
}

void AP5_UpperTowerPanel::UpdatePanel() {
  AP5_TowerPanelBase::UpdatePanel();
  Hide(towerKind);
  Hide(keys);
  SetText(gotoLowerTowerButtonLabel, StaticText("Activity5UpFloorBack2"));
  SetText(closeUpperButtonLabel, StaticText("Activity5UpFloorBack1"));
}

// The summit ends with its last floor.
void AP5_UpperTowerPanel::GetRewardPanelClose() {
  UpdatePanel();
  if (!upperUnlock) GotoLower();
}

void AP5_UpperTowerPanel::GotoLower() { Screen().ShowTowerPanel(TowerOf(towerDifficulty, AP5TowerLayerKind::Lower)); }

void AP5_UpperTowerPanel::CloseUpper() {
  const Rule5Argu tower(static_cast<int>(towerType));
  if (const auto dialog = closeTipsLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AP5_CloseUpperTipsPanel>())
    dialog->OpenPanel({this, [this, tower] { View().ExecuteRule5GiveUp(tower); }}, {});
}

void AP5_UpperTowerPanel::Describe(engine::TypeInfo<AP5_UpperTowerPanel>& type) {
  FIELDS(gotoLowerTowerButton, closeUpperButton, gotoLowerTowerButtonLabel, closeUpperButtonLabel, closeTipsLoader,
         keyElement);
}

}  // namespace Tolvane::Mirel::View::Panel
