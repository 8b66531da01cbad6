#include "features/activities/towers/ActivityRule5Panel.h"

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/TowerRuleModes.h"
#include "core/GlobalErrorCode.h"
#include "engine/app/App.h"
#include "engine/core/Services.h"
#include "engine/files/Settings.h"
#include "engine/input/Input.h"
#include "features/activities/RuleScreens.h"
#include "features/activities/activityplay/ActivityPlayRuleViews.h"
#include "features/activities/towers/AP5_TowerPanels.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/HelpPanelControl.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Difficulty = AP5TowerDifficulty;
using Tower = AP5TowerType;

namespace {

constexpr std::pair<Tower, std::string_view> kNames[] = {{Tower::NormalLower, "NormalLower"},
                                                         {Tower::NormalUpper, "NormalUpper"},
                                                         {Tower::HardLower, "HardLower"},
                                                         {Tower::HardUpper, "HardUpper"}};

std::string KeyOfLastTower() { return fmt::format("AP5TowerType{}", CurrentPlayer().RoleID()); }

std::optional<Tower> LastTower() {
  const std::string name = engine::Settings::GetText(KeyOfLastTower());
  const auto* stored = std::ranges::find(kNames, name, &std::pair<Tower, std::string_view>::second);
  return stored != std::end(kNames) ? std::optional(stored->first) : std::nullopt;
}

void Remember(Tower tower) {
  const auto* entry = std::ranges::find(kNames, tower, &std::pair<Tower, std::string_view>::first);
  engine::Settings::SetText(KeyOfLastTower(), entry->second);
}

// The tower that each difficulty has shown last, for as long as the program runs.
struct LastOfDifficulty {
  Tower prevNormalopenType = Tower::NormalLower, prevHardOpenType = Tower::HardLower;

  Tower& Of(Difficulty difficulty) { return difficulty == Difficulty::Normal ? prevNormalopenType : prevHardOpenType; }
};
LastOfDifficulty& Last() { return engine::Services::Get<LastOfDifficulty>(); }

const Data::Entity::R5Data* TowersNow() {
  const auto& data = CurrentUser().getActivityPlay().ActivityData();
  return data ? data->Rule5Data.get() : nullptr;
}

bool IsHardOpen() { return TowersNow() && TowersNow()->UpperUnlock; }

bool IsSummitOpen(Difficulty difficulty) {
  const Data::Entity::R5Data* record = TowersNow();
  return record && (difficulty == Difficulty::Normal ? record->R5DataLower : record->R5DataUpper).FinalUnlock;
}

}  // namespace

void ActivityRule5Panel::Awake() {
  UIPanelSingle::Awake();
  OnClick(normalModeButton, {this, [this] { SelectMode(normalModeButton); }});
  OnClick(hardModeButton, {this, [this] { SelectMode(hardModeButton); }});
  OnClick(confirmButton, {this, &ActivityRule5Panel::Confirm});
  OnClick(helpButton, [] {
    if (const auto help = HelpPanelControl::GetInstance()) help->OpenPanel("AP5");
  });
}

ApRule5View& ActivityRule5Panel::View() const { return *Owner()->Get<ApRule5View>(); }

void ActivityRule5Panel::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) OpenPanel(nullptr);
}

void ActivityRule5Panel::OpenPanel(UIDataPtr data) {
  const bool isTower = RuleScreens::Ensure<Playmode::Rule5ActivityPlayMode>() != nullptr;
  UIPanelSingle::OpenPanel(std::move(data));
  if (!isTower) return UIFrame::UISceneManager::getInstance().BackPreScene();
  ClaimReward();
  if (const auto last = LastTower()) return ShowTowerPanel(*last);
  ShowEntrance(Difficulty::Normal);
  Show(lowerTower);
}

// A floor's reward is mostly taken on the result screen; here comes what was missed, one tower's after the other's. A
// summit that has closed still owes that of its last floor.
void ActivityRule5Panel::ClaimReward() {
  for (const auto& [tower, name] : kNames) {
    const int round = static_cast<int>(tower);
    if (Data::Entity::APInfoHelper::CanGetAPReward(round) == GlobalErrorCode::kAllowed)
      return View().ExecuteRule5Getreward(Rule5Argu(round));
  }
}

void ActivityRule5Panel::OnRewardFinish() {
  if (lowerTower->IsOpen()) lowerTower->UpdatePanelDelay();
  if (upperTower->IsOpen()) upperTower->UpdatePanelDelay();
  RuleScreens::ShowFetchedRewards(View().Model(), {this, &ActivityRule5Panel::ClaimReward});
}

// The towers

void ActivityRule5Panel::ShowTowerPanel(Tower towerType) {
  const Difficulty difficulty = DifficultyOf(towerType);
  const Tower lower = TowerOf(difficulty, AP5TowerLayerKind::Lower);
  if (!IsSummitOpen(difficulty)) towerType = lower;
  Remember(towerType);
  Last().Of(difficulty) = towerType;
  Hide(entrancePanel);
  lowerTower->towerType = lower;
  upperTower->towerType = TowerOf(difficulty, AP5TowerLayerKind::Upper);
  const bool isLower = towerType == lower;
  Hide(isLower ? Part(upperTower) : Part(lowerTower));
  (isLower ? Ref<AP5_TowerPanelBase>(lowerTower) : Ref<AP5_TowerPanelBase>(upperTower))->OpenPanel(nullptr);
}

void ActivityRule5Panel::SwitchDifficulty(Difficulty difficulty) {
  if (difficulty == Difficulty::Normal || difficulty == Difficulty::Hard) ShowTowerPanel(Last().Of(difficulty));
}

// The entrance

void ActivityRule5Panel::ShowEntrance(Difficulty difficulty) {
  Show(entrancePanel);
  SelectMode(difficulty == Difficulty::Normal ? normalModeButton : hardModeButton);
  Show(hardLock, !IsHardOpen());
  SetText(activity5Difficulty1Title, StaticText("Activity5Difficulty1Title"));
  SetText(activity5Difficulty1Desc, StaticText("Activity5Difficulty1Desc"));
  SetText(activity5Difficulty2Title, StaticText("Activity5Difficulty2Title"));
  SetText(activity5Difficulty2Desc, StaticText("Activity5Difficulty2Desc"));
  SetText(activity5DifficultyRule, StaticText("Activity5DifficultyRule"));
}

void ActivityRule5Panel::SelectMode(Ref<ButtonEx> button) {
  selectButton = button;
  diffSelect->SetPosition(button->Owner()->Position());
  RuleScreens::SetUsable(confirmButton, button != hardModeButton || IsHardOpen());
}

void ActivityRule5Panel::Confirm() {
  const bool isHard = selectButton == hardModeButton;
  if (isHard && !IsHardOpen()) return Warn(GlobalErrorCode::AP_UPPER_LOCK);
  SwitchDifficulty(isHard ? Difficulty::Hard : Difficulty::Normal);
}

void ActivityRule5Panel::Describe(engine::TypeInfo<ActivityRule5Panel>& type) {
  FIELDS(upperTower, lowerTower, entrancePanel, normalModeButton, hardModeButton, diffSelect, hardLock,
         activity5Difficulty1Title, activity5Difficulty1Desc, activity5Difficulty2Title, activity5Difficulty2Desc,
         activity5DifficultyRule, confirmButton, helpButton);
}

// For templates

void AP5_LayerControlPanel::ShowLower() {
  Show(lowerTower);
  Hide(upperTower);
}

void AP5_LayerControlPanel::ShowUpper() {
  Hide(lowerTower);
  Show(upperTower);
}

void AP5_LayerControlPanel::Describe(engine::TypeInfo<AP5_LayerControlPanel>& type) {
  FIELDS(lowerTower, upperTower);
  METHODS(ShowLower, ShowUpper);
}

void AR5_EntrancePanel::Describe(engine::TypeInfo<AR5_EntrancePanel>& type) {
  FIELDS(normalModeButton, hardModeButton);
}

}  // namespace Tolvane::Mirel::View::Panel
