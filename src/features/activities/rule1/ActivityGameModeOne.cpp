#include "features/activities/rule1/ActivityGameModeOne.h"

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/FloorRuleModes.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGameData.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/core/Services.h"
#include "engine/input/Input.h"
#include "engine/ui/ScrollView.h"
#include "features/activities/ActivityPictures.h"
#include "features/activities/RuleScreens.h"
#include "features/activities/activityplay/ActivityPlayRuleViews.h"
#include "features/activities/rule1/AGMO_Cells.h"
#include "features/activities/rule1/AGP_ResetPanel.h"
#include "features/activities/rule1/ActivityMultModeSlider.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace RuleScreens;
using Data::Entity::APInfoHelper;
using Playmode::ActionResult;
using Playmode::Rule1ActivityPlayMode;

namespace {

constexpr int kGears = 5;
constexpr double kWhole = 10'000, kPercentOf = 100;  // tables count in ten-thousandths

// What the player has chosen, by position from 1. It ends with the floor.
struct ChoiceOfFloor {
  int prevLayer = 0;
  int selectLevelIndex = 1, selectNustrumIndex = 1;
};
ChoiceOfFloor& Choice() { return engine::Services::Get<ChoiceOfFloor>(); }

Rule1ActivityPlayMode* CurrentMaze() { return Current<Rule1ActivityPlayMode>(); }

}  // namespace

void ActivityGameModeOne::Awake() {
  UIPanelSingle::Awake();
  isDebug = isDebug && engine::App::IsDeveloper();
  using Self = ActivityGameModeOne;
  OnClick(resetButton, {this, &Self::ResetClick});
  OnClick(nextLayerButton, {this, &Self::NextLayerClick});
  OnClick(fightingButton, {this, &Self::FightingClick});
  OnClick(detailButton, {this, &Self::DetailClick});
  OnClick(storeButton, {this, &Self::GoToShop});
  OnClick(buffDescOpenButton, {this, &Self::OpenBuffDesc});
  OnClick(buffDescCloseButton, {this, &Self::CloseBuffDesc});
  multModeSlider->OnSliderChange = {this, &Self::OnSliderChange};
  CallEvery("ShowCoolDown", 0, 1);
}

void ActivityGameModeOne::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) OpenPanel(nullptr);
}

ActivityPlaySystemManagerRule1View& ActivityGameModeOne::View() const {
  return *Owner()->Get<ActivityPlaySystemManagerRule1View>();
}

// Opening

void ActivityGameModeOne::OpenPanel(UIDataPtr data) {
  constexpr float kRewardDelay = 0.2f;
  const bool isMaze = isDebug || Ensure<Rule1ActivityPlayMode>();
  ReadFloor();
  RecallLevel();
  shownLayer_ = 0;
  multModeSlider->Init(kGears);
  UIPanelSingle::OpenPanel(std::move(data));
  if (!isMaze) return UIFrame::UISceneManager::getInstance().BackPreScene();
  CloseBuffDesc();
  multModeSlider->SetCurrentRate(1);
  OnSliderChange(*multModeSlider);
  CallLater("ShowRewardPanel", kRewardDelay);
}

void ActivityGameModeOne::ReadFloor() {
  levelDataList.clear();
  nostrumDataList.clear();
  propDataList.clear();
  if (isDebug) return MakeUpFloor();
  const Rule1ActivityPlayMode* maze = CurrentMaze();
  if (!maze) return;
  currentLayer = maze->GetCurrentFloor(0);
  canGetReward = maze->CanGetReward(0) == ActionResult::succ;
  canGotoNextLayer = maze->CanGotoNextFloor(0) == ActionResult::succ;
  if (std::exchange(Choice().prevLayer, currentLayer) != currentLayer) ForgetChoice();

  for (const auto& level : maze->GetCurrentFloorLevelInfo())
    levelDataList.push_back(std::make_shared<AGMO_LevelItemData>(
        level.LevelId, level.Passed, std::ssize(levelDataList) + 1, level.MobEnhance, level.BattleScore));
  const std::vector<bool>& used = maze->GetBuffFinishState();
  for (const auto& buff : maze->CurrentLevelBuff(0)) {
    const size_t at = nostrumDataList.size();
    nostrumDataList.push_back(
        std::make_shared<AGMO_NustrumItemData>(buff.BuffId, at < used.size() && used[at], at + 1));
  }
  if (const auto& raised = CurrentUser().getActivityPlay().ActivityAttribute()) {
    for (const int level : raised->AttributeLevel)
      propDataList.push_back(std::make_shared<AGMO_PropItemData>(level, std::ssize(propDataList) + 1));
  }
}

void ActivityGameModeOne::MakeUpFloor() {
  constexpr int kLevels = 5, kPotions = 6, kAttributes = 5;
  constexpr int64_t kFirstLevel = 50701, kFirstBuff = 6101, kScore = 9999;
  for (int i = 0; i < kLevels; ++i)
    levelDataList.push_back(std::make_shared<AGMO_LevelItemData>(kFirstLevel + i, false, i + 1, "", kScore));
  for (int i = 0; i < kPotions; ++i)
    nostrumDataList.push_back(std::make_shared<AGMO_NustrumItemData>(kFirstBuff + i, false, i + 1));
  for (int i = 0; i < kAttributes; ++i) propDataList.push_back(std::make_shared<AGMO_PropItemData>(1, kAttributes));
}

void ActivityGameModeOne::ForgetChoice() {
  selectLevel = nullptr;
  selectNustrum = nullptr;
  Choice().selectLevelIndex = Choice().selectNustrumIndex = 1;
}

// The level that was chosen last may have been won since.
void ActivityGameModeOne::RecallLevel() {
  if (levelDataList.empty()) return;
  int& chosen = Choice().selectLevelIndex;
  chosen = std::clamp(chosen, 1, static_cast<int>(levelDataList.size()));
  if (!levelDataList[chosen - 1]->isPass) return;
  const auto open = std::ranges::find(levelDataList, false, &AGMO_LevelItemData::isPass);
  if (open != levelDataList.end()) chosen = (*open)->index;
}

// What it shows

void ActivityGameModeOne::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  ReadFloor();
  SetText(levelTitleLabel, StaticText("ActivityDream"));
  SetText(nustrumTitleLabel, StaticText("ActivitySymbol"));
  SetText(activity1BuffNoteLabel, StaticText("Activity1BuffNote"));
  SetText(needCurrencyTitleLabel, StaticText("ActivityBuffLootModulus3"));
  SetText(currentLayerLabel, Grouped(currentLayer));
  ActivityPictures::ShowBackground(bgTex);
  ShowCells();
  ShowChosenLevel();
  ShowChosenPotion();
  if (std::exchange(shownLayer_, currentLayer) != currentLayer) ScrollToChoice();
  ShowProgress();
  canFight = CanFight() == GlobalErrorCode::kAllowed;
  SetUsable(fightingButton, canFight);
  SetUsable(nextLayerButton, canGotoNextLayer);
}

void ActivityGameModeOne::ShowCells() {
  const size_t places = std::min(levelDataList.size(), progressIcons.size());
  levels->Create(std::vector(levelDataList.begin(), levelDataList.begin() + places));
  nostrums->Create(nostrumDataList);
  props->Create(propDataList);
}

void ActivityGameModeOne::ScrollToChoice() {
  const auto scroll = [](UIPanelSingleContainer& list, const auto& chosen) {
    if (chosen) chosen->SetState(false);  // its halo would count as content
    list.Owner()->GetInChildren<engine::ScrollView>()->ScrollTo(chosen ? chosen->Owner() : nullptr);
    if (chosen) chosen->SetState(true);
  };
  scroll(*levels, selectLevel);
  scroll(*nostrums, selectNustrum);
}

void ActivityGameModeOne::ShowChosenLevel() {
  selectLevel = nullptr;
  for (const auto& cell : levels->Children()) {
    const auto door = cell.As<AGMO_LevelItem>();
    const bool isChosen = door->levelItemData->index == Choice().selectLevelIndex;
    if (isChosen) selectLevel = door;
    door->SetState(isChosen);
    door->OnClick = {this, [this](Ref<AGMO_LevelItem> clicked) { OnLevelItemClick(clicked); }};
  }
  const auto data = selectLevel ? selectLevel->levelItemData : nullptr;
  levelItemDetail->SetData(
      std::make_shared<AGMO_LevelItemDetailData>(data ? data->id : 0, false, data ? data->mobEnhance : " ", 1));
}

// A potion that has been used is no choice any more.
void ActivityGameModeOne::ShowChosenPotion() {
  selectNustrum = nullptr;
  for (const auto& cell : nostrums->Children()) {
    const auto potion = cell.As<AGMO_NustrumItem>();
    const auto data = potion->DataAs<AGMO_NustrumItemData>();
    const bool isChosen = data->index == Choice().selectNustrumIndex && !data->isUse;
    if (isChosen) selectNustrum = potion;
    potion->SetState(isChosen);
    potion->OnClick = {this, [this](Ref<AGMO_NustrumItem> clicked) { OnNustrumItemClick(clicked); }};
  }
  nustrumItemDetail->SetData(
      std::make_shared<AGMO_NustrumItemDetailData>(selectNustrum ? selectNustrum->id : 0, false));
  if (!selectNustrum) return CloseBuffDesc();
  SetText(buffDescLabel, UITool::GetActivityGamesDataDesc(selectNustrum->id));
  if (const auto scroll = buffDescLabel->Owner()->GetInParents<engine::ScrollView>()) scroll->ResetPosition();
}

void ActivityGameModeOne::ShowProgress() {
  const int count = static_cast<int>(levelDataList.size());
  if (count > std::ssize(progressIcons))
    UtilLog::LogError("the floor has {} levels, more than there are places", count);
  for (int i = 0; i < std::ssize(progressIcons); ++i) {
    Show(progressIcons[i], i < count);
    progressIcons[i]->SetData(std::make_shared<AGMO_LevelProgressIconData>(i, GetCurrentBattleCount(false) - 1));
  }
  const TypeCsvActivityGameData* battle = GameTables().GetActivityGameData(GetCurrentBattleCount(true));
  const std::string strength = battle ? fmt::format("{}%", battle->rule1_attr_modulus / kPercentOf) : "";
  SetText(enemyPowerLabel, StaticText("ActivityRule1Enemies") + Tinted(strength, Kit::kRose));
}

int ActivityGameModeOne::GetCurrentBattleCount(bool limitIndex) const {
  const auto next = std::ranges::count(levelDataList, true, &AGMO_LevelItemData::isPass) + 1;
  return static_cast<int>(limitIndex ? std::clamp<int64_t>(next, 1, std::max<int64_t>(std::ssize(levelDataList), 1))
                                     : next);
}

void ActivityGameModeOne::OnSliderChange(ActivityMultModeSlider& slider) {
  const int gear = slider.CurrentRate();
  const TypeCsvActivityGameData* stake = GameTables().GetActivityGameData(gear);
  if (!stake) return;
  const auto highlighted = [](const std::string& text) { return Tinted(text, Kit::kMint); };
  SetText(multTipsLabel,
          highlighted(fmt::format("{}", stake->loot_multi / kWhole)) + StaticText("ActivityBuffLootModulus2"));
  SetText(needCurrencyLabel, Grouped(int64_t{gear} * Constants::Number("ACTIVITY_GAMES_RULE1_ACT_STAMINA")));

  const bool isFloorWon = GetCurrentBattleCount(false) > std::ssize(levelDataList);
  const TypeCsvActivityGameData* battle = GameTables().GetActivityGameData(GetCurrentBattleCount(true));
  if (isFloorWon || !battle) return SetText(currencyMultLabel, "");
  const double reward = static_cast<double>(battle->rule1_victory_modulus) * stake->loot_multi2 / (kWhole * kWhole);
  SetText(currencyMultLabel, highlighted(fmt::format("{}", reward)) + StaticText("ActivityRule1Challenge"));
}

void ActivityGameModeOne::ShowBuffDesc(bool isOpen) {
  Show(buffDescContent, isOpen);
  Show(buffDescOpenButton, !isOpen);
  Show(buffDescCloseButton, isOpen);
}

void ActivityGameModeOne::ShowCoolDown() {
  const Rule1ActivityPlayMode* maze = CurrentMaze();
  if (!maze || isDebug) return;
  const UITool::TimeSpan left{maze->GetResetCD()};
  SetText(cdTimeLabel, left.ticks > 0 ? UITool::GetTimeSpanStr(left) : "");
}

// The player's choice

void ActivityGameModeOne::OnLevelItemClick(Ref<AGMO_LevelItem> item, bool isRefresh) {
  selectLevel = item;
  Choice().selectLevelIndex = item->levelItemData->index;
  if (isRefresh) UpdatePanelDelay();
}

void ActivityGameModeOne::OnNustrumItemClick(Ref<AGMO_NustrumItem> item, bool isRefresh) {
  selectNustrum = item;
  Choice().selectNustrumIndex = item->DataAs<AGMO_NustrumItemData>()->index;
  if (isRefresh) UpdatePanelDelay();
}

std::string ActivityGameModeOne::CanFight() const {
  const auto potion = selectNustrum ? selectNustrum->DataAs<AGMO_NustrumItemData>() : nullptr;
  const bool isReady = selectLevel && !selectLevel->levelItemData->isPass && potion && !potion->isUse;
  return isReady ? GlobalErrorCode::kAllowed : GlobalErrorCode::AP_RULE1_NEED_SELECT_BUFF_AND_LEVEL;
}

// The battle

void ActivityGameModeOne::FightingClick() {
  if (IsBusy()) return;
  Rule1ActivityPlayMode* maze = CurrentMaze();
  if (!maze || WarnIfRefused(APInfoHelper::CanResetAP()) || WarnIfRefused(CanFight())) return;
  maze->SetLevel(selectLevel->levelItemData->index, 0);
  maze->SetBuff(selectNustrum->DataAs<AGMO_NustrumItemData>()->index);
  APInfoHelper::SetCurrentApMultyTime(multModeSlider->CurrentRate());
  GoTo(UISceneID::LEVEL_DETAIL_SCENE);
}

// Its reward is mostly taken on the result screen; here comes what was missed, one level's after the other's.
void ActivityGameModeOne::ShowRewardPanel() {
  if (canGetReward && IsOpen()) View().ExecuteGetReward();
}

void ActivityGameModeOne::GetRewardFinish() {
  ShowFetchedRewards(View().Model(), {this, [this] {
                                        UpdatePanel();
                                        ShowRewardPanel();
                                      }});
}

// Other floors

void ActivityGameModeOne::NextLayerClick() {
  if (WarnIfRefused(APInfoHelper::CanGotoFloor(0))) return;
  Ask(StaticText("进入下一层"), StaticText("确定进入下一层么？"),
      {this, [this] { View().ExecuteGoToNextFloorRule1(); }});
}

void ActivityGameModeOne::GoToNextFloorRule1Finish() {
  APInfoHelper::SetCurrentApMultyTime(1);
  ForgetChoice();
  UpdatePanel();
  OnSliderChange(*multModeSlider);
}

void ActivityGameModeOne::ResetClick() {
  const Rule1ActivityPlayMode* maze = CurrentMaze();
  if (!maze || WarnIfRefused(APInfoHelper::CanResetAP())) return;
  const auto dialog = resetLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AGP_ResetPanel>();
  if (dialog)
    dialog->OpenPanel(currentLayer, maze->GetMaxFloor(0), 0, {this, &ActivityGameModeOne::CheckCanReset},
                      {this, &ActivityGameModeOne::ResetLayer});
}

std::string ActivityGameModeOne::CheckCanReset(int layer) { return APInfoHelper::CanResetAP(layer, 0); }
void ActivityGameModeOne::ResetLayer(int layer) { View().ExecuteReset(layer); }

void ActivityGameModeOne::ResetFinish() {
  APInfoHelper::SetCurrentApMultyTime(1);
  ReadFloor();
  ForgetChoice();
  multModeSlider->SetCurrentRate(1);
  OnSliderChange(*multModeSlider);
  UpdatePanelDelay();
}

// Other screens

void ActivityGameModeOne::DetailClick() { GoTo(UISceneID::ACTIVITY_PLAY_ATTR_SCENE); }
void ActivityGameModeOne::GoToShop() {
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::ActivityID));
}

void ActivityGameModeOne::Describe(engine::TypeInfo<ActivityGameModeOne>& type) {
  FIELDS(bgTex, levels, nostrums, props, levelTitleLabel, currentLayerLabel, nustrumTitleLabel, activity1BuffNoteLabel,
         progressIcons, levelItemDetail, nustrumItemDetail, buffDescLabel, buffDescOpenButton, buffDescCloseButton,
         buffDescContent);
  FIELDS(enemyPowerLabel, currencyMultLabel, multTipsLabel, needCurrencyLabel, needCurrencyTitleLabel, multModeSlider,
         resetButton, nextLayerButton, fightingButton, detailButton, storeButton, cdTimeLabel, resetLoader, isDebug);
  METHODS(ShowRewardPanel, ShowCoolDown);
}

}  // namespace Tolvane::Mirel::View::Panel
