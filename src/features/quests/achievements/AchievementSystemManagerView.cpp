#include "features/quests/achievements/AchievementSystemManagerView.h"

#include "engine/base/Text.h"
#include "engine/ui/Grid.h"
#include "features/quests/RewardCell.h"
#include "features/quests/TaskPanelController.h"
#include "features/quests/achievements/AchievementController.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/items/RewardRoom.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::AchievementController;
using Mirel::View::Panel::GetAwardsPanel;
using Mirel::View::Panel::TaskPanelController;

namespace {

int64_t CountOf(const AchievementData& data) {
  return data.Meta.empty() ? 0 : engine::Text::ToInt64(data.Meta.front()).value_or(0);
}

}  // namespace

// A row

void AchievementInProgressView::Awake() {
  ScreenTools::OnClick(getAwardBtn, {this, &AchievementInProgressView::GetCurrentReward});
}

void AchievementInProgressView::Bind(AchievementInProgressViewModel& achievement) {
  Watch<Info>(achievement.AchievementInProgressInfo,
              {this, &AchievementInProgressView::AchievementInProgressInfoChanged});
}

void AchievementInProgressView::AchievementInProgressInfoChanged(const Info& info) {
  if (info) SetUI(*info);
}

void AchievementInProgressView::SetUI(const AchievementData& data) {
  Id = data.Id();
  SetIcon(Icon, data.Icon());
  SetText(Name, data.Name());
  const std::string progress = GetFinishNumber(data);
  SetText(Condition, data.ConditionText() + (progress.empty() ? "" : " (" + progress + ")"));
  SetText(descText, data.Text());
  TaskRow::ShowRewards(Reward, data.Rewards);

  const int status = Model().Status;
  TaskPanelController::current->PlaceRow(serialNum, status);
  row.ShowStatus(status);
  row.ShowProgress(serialNum != TaskRow::kClaimed && UIUtil::QuestProgress(data.Type()), CountOf(data), data.Limit1());
  Show(getAwardBtn, serialNum == TaskRow::kWaiting);
  Show(finishAchievBg, serialNum == TaskRow::kClaimed);
}

std::string AchievementInProgressView::GetFinishNumber(const AchievementData& data) {
  if (!UIUtil::QuestProgress(data.Type())) return "";
  return Grouped(std::min<int64_t>(CountOf(data), data.Limit1())) + "/" + Grouped(data.Limit1());
}

void AchievementInProgressView::GetCurrentReward() {
  if (IsBusy()) return;
  const Ref<AchievementSystemManagerView> list =
      TaskPanelController::current->Owner()->Get<AchievementSystemManagerView>();
  TakeIfItFits(Model().AchievementInProgressInfo.Get()->Rewards,
               {this, [list, id = Id] { list->ExecuteGetReward(id); }});
}

void AchievementInProgressView::SetItem(Ref<SceneObject> cell, const DrawResultData& reward) {
  if (const Ref<SceneObject> icon = ChildAt(cell, 0)) RewardCell::Fill(icon, reward);
}

void AchievementInProgressView::Describe(engine::TypeInfo<AchievementInProgressView>& type) {
  FIELDS(serialNum, Icon, Name, Condition, descText, Reward, row, getAwardBtn, finishAchievBg);
}

// The list

void AchievementSystemManagerView::Bind(AchievementSystemManagerViewModel& vm) {
  using Self = AchievementSystemManagerView;
  engine::RowList place{TaskPanelController::current->UIAchievGrid->Owner()};
  Rows<AchievementInProgressView>(vm.Achievements, place, {this, &Self::CreateAchievementsView},
                                  {this, &Self::AchievementsChanged}, {this, &Self::AchievementsChanged});
  if (finished.container)
    Rows<AchievementCompleteView>(vm.FinishAchievements, finished, {this, &Self::CreateFinishAchievementsView});
  Executed(vm.FinishGetReward, {this, &Self::FinishGetRewardExecuted});
}

Ref<AchievementInProgressView> AchievementSystemManagerView::CreateAchievementsView(AchievementInProgressViewModel&) {
  constexpr const char* kRow = "UI/Prefab/Achievement/AchievenentItem";
  return TaskPanelController::AddRow(TaskPanelController::current->UIAchievGrid->Owner(), kRow)
      ->Get<AchievementInProgressView>();
}

void AchievementSystemManagerView::AchievementsChanged(Ref<AchievementInProgressView>) {
  TaskPanelController::current->UpdatePanelDelay();
}

void AchievementSystemManagerView::FinishGetRewardExecuted() {
  if (Model().ReceiveResult != 0) return;
  TaskPanelController::current->UpdatePanel();
  TaskPanelController::current->ShowFallPanel({Model().Loots.begin(), Model().Loots.end()});
}

void AchievementSystemManagerView::Describe(engine::TypeInfo<AchievementSystemManagerView>& type) {
  OPTIONALS(finished);
}

// Finished achievements

Ref<AchievementCompleteView> AchievementSystemManagerView::CreateFinishAchievementsView(AchievementCompleteViewModel&) {
  constexpr const char* kRow = "UI/Prefab/Achievement/finishAchievement";
  return AssetsManager::LoadAndInstantiate(kRow, AssetsType::UIPrefab)->Get<AchievementCompleteView>();
}

void AchievementCompleteView::Bind(AchievementCompleteViewModel& achievement) {
  const auto& info = achievement.Info.Get();
  if (!info) return;
  SetIcon(Icon, info->Icon());
  SetText(Name, info->Name());
  SetText(ConditionText, info->ConditionText());
  SetText(DescText, info->Text());
  Show(ConditionSprite, !info->ConditionSprite().empty());
  SetSpriteName(ConditionSprite, info->ConditionSprite());
  constexpr int kCharacterWidth = 20, kTextStart = -140;
  const int length = engine::Text::Length16(info->ConditionText());
  if (ConditionSprite) Place(ConditionSprite, {static_cast<float>(kCharacterWidth * length + kTextStart), 3});
  if (AchievementController::current) AchievementController::current->FreshOtherUIGrid();
}

void AchievementCompleteView::Describe(engine::TypeInfo<AchievementCompleteView>& type) {
  FIELDS(Icon, Name, ConditionText, DescText);
  OPTIONALS(ConditionSprite);
}

}  // namespace Tolvane
