#include "features/activities/rule3/ActivityGamePanel.h"

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/FloorRuleModes.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGameData.h"
#include "config/TypeCsvActivityGames.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/physics/Collider.h"
#include "features/activities/ActivityPictures.h"
#include "features/activities/RuleScreens.h"
#include "features/activities/activityplay/ActivityPlayRuleViews.h"
#include "features/activities/rule1/AGP_ResetPanel.h"
#include "features/activities/rule1/ActivityMultModeSlider.h"
#include "features/activities/rule3/AGP_Cells.h"
#include "features/activities/settlement/ActivityAwards.h"
#include "features/activities/towers/AGMF_Dialogs.h"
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
using Playmode::Rule3ActivityPlayMode;

Ref<ActivityGamePanel> ActivityGamePanel::current;

void ActivityGamePanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  OnClick(storeButton, {this, &ActivityGamePanel::GoToShop});
  OnClick(openResetButton, {this, &ActivityGamePanel::OpenReset});
  multModeSlider->OnSliderChange = {this, &ActivityGamePanel::OnSliderChange};
  Hide(cdLabel);  // floors can be reset at any time
}

ActivityPlaySystemManagerView& ActivityGamePanel::View() const {
  return *Owner()->Get<ActivityPlaySystemManagerView>();
}

void ActivityGamePanel::OpenPanel(UIDataPtr data) {
  constexpr int kGears = 5;
  const bool isShrine = Ensure<Rule3ActivityPlayMode>() != nullptr;
  UIPanelSingle::OpenPanel(std::move(data));
  if (!isShrine) return UIFrame::UISceneManager::getInstance().BackPreScene();
  if (APInfoHelper::CanGetAPReward(0) == GlobalErrorCode::kAllowed) {
    View().ExecuteGetReward();
    UtilLog::Log("通过本层领奖励。");
  }
  multModeSlider->Init(kGears);
  multModeSlider->SetCurrentRate(APInfoHelper::GetCurrentApMultyTime(0));
  OnSliderChange(*multModeSlider);
}

void ActivityGamePanel::ClosePanel(Function action) {
  UIPanelSingle::ClosePanel(std::move(action));
  APInfoHelper::SetCurrentApMultyTime(currentModeRate);
}

// What it shows

void ActivityGamePanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  ShowPictures();
  constexpr float kScale = 0.5f, kMissing = 0.3f;
  Badges::Read().ShowIn(*loots, kScale, kMissing);
  for (const auto& cell : loots->Owner()->GetAllInChildren<engine::Collider>(true)) cell->SetEnabled(false);
  SetText(activity3OwnBuffLabel, StaticText("Activity3OwnBuff"));
  const auto* shrine = Current<Rule3ActivityPlayMode>();
  if (!shrine) return;
  currentLayer = shrine->GetCurrentFloor(0);
  ShowFloor(*shrine);
  GetReward();
}

void ActivityGamePanel::ShowPictures() {
  const TypeCsvActivityGames* activity = ActivityPictures::RunningActivity();
  if (!activity) return;
  ActivityPictures::Show(photo, ActivityPictures::kPictures, activity->kanban_pic);
  ActivityPictures::ShowBackground(bgTex);
}

void ActivityGamePanel::ShowFloor(const Rule3ActivityPlayMode& shrine) {
  const auto& play = CurrentUser().getActivityPlay().ActivityData();
  SetText(mobEnhanceLabel, play ? UITool::GetActivityMobModulusDesc(play->MobEnhance()) : "");

  const auto& levels = shrine.GetCurrentFloorLevelInfo();
  const auto& buffs = shrine.GetBuffStatus();  // one for each level
  AGP_HardLevelData::Buffs gathered;
  std::vector<std::shared_ptr<AGP_LevelButtonData>> sides;
  int main = 0;
  for (int i = 0; i < std::ssize(levels); ++i) {
    const int64_t buff = i < std::ssize(buffs) ? buffs[i].BuffId : 0;
    if (!levels[i].IsBuffLevel) {
      main = i;
      continue;
    }
    gathered.push_back(std::make_shared<BuffIconData>(buff, i < std::ssize(buffs) ? buffs[i].Count : 0));
    sides.push_back(std::make_shared<AGP_LevelButtonData>(levels[i].LevelId, buff, i + 1));
  }

  const auto cells = Owner()->GetAllInChildren<AGP_LevelButton>(true);
  if (sides.size() > cells.size())
    UtilLog::LogError("the floor has {} side levels, more than there are places", sides.size());
  const int places = static_cast<int>(cells.size()), shown = std::min(places, static_cast<int>(sides.size()));
  if (places > 0) CreatePrefab(cells.front()->Owner()->Parent(), shown, places, nullptr);  // hides the others
  generalLevels.assign(cells.begin(), cells.begin() + shown);
  for (int i = 0; i < shown; ++i) generalLevels[i]->SetData(sides[i]);
  hardLevel->SetData(std::make_shared<AGP_HardLevelData>(main < std::ssize(levels) ? levels[main].LevelId : 0,
                                                         currentLayer, std::move(gathered), main + 1,
                                                         main < std::ssize(buffs) ? buffs[main].BuffId : 0));
}

void ActivityGamePanel::OnSliderChange(ActivityMultModeSlider& slider) {
  currentModeRate = slider.CurrentRate();
  for (const auto& rate : rates) SetSpriteName(rate, fmt::format("Icon_Multiple_{}", currentModeRate));
  const TypeCsvActivityGameData* stake = GameTables().GetActivityGameData(currentModeRate);
  if (!stake) return;
  constexpr double kWhole = 10'000;
  const auto highlighted = [](double number) { return fmt::format("[69FFFDFF]{}[-]", number); };
  SetText(multTipsLabel, "[BDC9D3FF]" + highlighted(currentModeRate) + StaticText("ActivityBuffLootModulus1") +
                             highlighted(stake->loot_multi / kWhole) + StaticText("ActivityBuffLootSidePaths") + "[-]");
}

// Battles and what they bring

// The level's screen tells the price, so it has to know the multiple.
void ActivityGamePanel::LevelButtonClick(int index) {
  if (IsBusy()) return;
  auto* shrine = Current<Rule3ActivityPlayMode>();
  if (!shrine || WarnIfRefused(APInfoHelper::CanResetAP())) return;
  shrine->SetLevel(index, 0);
  APInfoHelper::SetCurrentApMultyTime(currentModeRate);
  GoTo(UISceneID::LEVEL_DETAIL_SCENE);
}

void ActivityGamePanel::GetReward() {
  auto* shrine = Current<Rule3ActivityPlayMode>();
  if (!shrine || shrine->LootBuff.empty() || shrine->LootBuffLayer.empty()) return;
  const auto won = std::make_shared<BuffIconData>(shrine->LootBuff.front(), shrine->LootBuffLayer.front());
  shrine->LootBuff.clear();
  shrine->LootBuffLayer.clear();
  if (const auto award = awardLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AP3_AwardPanel>())
    award->OpenPanel({won}, {this, &ActivityGamePanel::UpdatePanelDelay});
}

void ActivityGamePanel::GetRewardFinish() {
  ShowFetchedRewards(View().Model(), {this, &ActivityGamePanel::UpdatePanelDelay});
}

// Other floors, the badges and the shop

void ActivityGamePanel::OpenReset() {
  const auto* shrine = Current<Rule3ActivityPlayMode>();
  if (!shrine || WarnIfRefused(APInfoHelper::CanResetAP())) return;
  if (const auto dialog = resetPanelLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AGP_ResetPanel>())
    dialog->OpenPanel(currentLayer, shrine->GetMaxFloor(0), 0, {this, &ActivityGamePanel::CheckCanReset},
                      {this, &ActivityGamePanel::ResetLayer});
}

std::string ActivityGamePanel::CheckCanReset(int layer) { return APInfoHelper::CanResetAP(layer, 0); }
void ActivityGamePanel::ResetLayer(int layer) { View().ExecuteReset(layer); }

void ActivityGamePanel::OpenBuffPanel() {
  const Badges badges = Badges::Read();
  if (const auto dialog = buffDetailLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<AGMF_BuffDetailPanel>())
    dialog->OpenPanel(badges.items, static_cast<float>(badges.Bonus()));
}

void ActivityGamePanel::GoToShop() {
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::ActivityID));
}

void ActivityGamePanel::Describe(engine::TypeInfo<ActivityGamePanel>& type) {
  FIELDS(bgTex, photo, hardLevel, loots, mobEnhanceLabel, activity3OwnBuffLabel, multTipsLabel, multModeSlider, rates,
         openResetButton, storeButton, resetPanelLoader, awardLoader, buffDetailLoader);
  OPTIONALS(cdLabel);
  METHODS(OpenBuffPanel);
}

}  // namespace Tolvane::Mirel::View::Panel
