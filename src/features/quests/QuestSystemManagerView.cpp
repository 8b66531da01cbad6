#include "features/quests/QuestSystemManagerView.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "core/GlobalConstant.h"
#include "core/GlobalEnum.h"
#include "features/lobby/MainScenePanel.h"
#include "features/quests/RewardCell.h"
#include "features/quests/TaskPanelController.h"
#include "model/GameState.h"
#include "net/ProtocolManager.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::GlobalConstant;
using Mirel::View::Panel::MainScenePanel;
using Mirel::View::Panel::TaskPanelController;

// A row

void QuestInfoView::Awake() {
  ScreenTools::OnClick(getAwardBtn, {this, &QuestInfoView::Claim});
  ScreenTools::OnClick(goBtn, {this, &QuestInfoView::GoTo});
}

void QuestInfoView::Bind(QuestInfoViewModel& quest) {
  if (!quest.Info) return;  // the template stands alone
  SetInfo();
  const auto change = [this](auto) { ChangeStatus(Model().Status); };
  Watch<int>(quest.Status, {this, change});
  Watch<int>(quest.Meta, {this, change});
  Watch<bool>(quest.Guide, {this, change});
}

void QuestInfoView::SetInfo() {
  const QuestInfoViewModel& quest = Model();
  SetKey(goBtn, quest.ID);
  SetKey(getAwardBtn, quest.ID);
  SetText(_name, quest.Info->Name());
  SetText(_condition, quest.Info->Desc());
  SetIcon(_icon, quest.Info->Icon());
  TaskRow::ShowRewards(_reward, quest.Info->Rewards);
}

void QuestInfoView::ChangeStatus(int status) {
  TaskPanelController::current->PlaceRow(serialNum, status);
  const bool isUnderWay = serialNum == TaskRow::kUnderWay, isClaimed = serialNum == TaskRow::kClaimed;
  const int64_t target = Model().Info->Argu1();
  const std::string count = TaskPanelController::GetFinishNumber(Model());
  SetText(_conditionCount, count);
  Show(_conditionCount, !isClaimed);
  row.ShowStatus(status);
  row.ShowProgress(!count.empty() && !isClaimed, isUnderWay ? Model().Meta.Get() : target, target);
  Show(getAwardBtn, serialNum == TaskRow::kWaiting);
  Show(goBtn, isUnderWay && CanGo());
  Show(unGetAwardBtn, isUnderWay && !CanGo());
  Show(lockBg, isClaimed);
}

bool QuestInfoView::CanGo() {
  constexpr int kToLevel = 101, kToServants = 202;
  const TypeCsvAchievement* quest = GameTables().GetAchievement(Model().ID);
  if (!quest) return false;
  const bool isGuideQuest = quest->quest_type == GlobalConstant::QUEST_TYPE_GUIDE;  // a lesson leads to it first
  if (isGuideQuest) return !Model().Guide || quest->jump_type != 0;
  return quest->jump_type == kToLevel || quest->jump_type == kToServants;
}

void QuestInfoView::Claim() { TaskPanelController::current->Claim(Model().ID); }
void QuestInfoView::GoTo() { TaskPanelController::current->GoToQuest(Model().ID, Model().Guide); }
void QuestInfoView::TaskOnClick() { TaskPanelController::current->SetIconOn(Owner()); }

void QuestInfoView::SetItem(Ref<SceneObject> cell, const DrawResultData& reward) {
  const bool isPainting = reward.LootType == static_cast<int>(GlobalEnum::ResType::ServantStandPaint);
  const Ref<SceneObject> icon = ChildAt(cell, 0), painting = ChildAt(cell, 1);
  if (!icon || !painting) return;
  Show(icon, !isPainting);
  Show(painting, isPainting);
  Place(icon, {UIUtil::SetSprite(static_cast<int>(RewardCell::CountOf(reward).size())), 0});
  RewardCell::Fill(isPainting ? painting : icon, reward);
}

void QuestInfoView::Describe(engine::TypeInfo<QuestInfoView>& type) {
  FIELDS(serialNum, _name, _condition, _conditionCount, _icon, _reward, row, getAwardBtn, goBtn, lockBg);
  OPTIONALS(unGetAwardBtn);
  METHODS(TaskOnClick);
}

// The lists

void QuestSystemManagerView::Bind(QuestSystemManagerViewModel& vm) {
  using Self = QuestSystemManagerView;
  using Panel = TaskPanelController;
  constexpr std::pair<int, Panel::Tab> kPlaces[] = {{GlobalConstant::QUEST_TYPE_DAILY, Panel::kDaily},
                                                    {GlobalConstant::QUEST_TYPE_SIDE, Panel::kStory},
                                                    {GlobalConstant::QUEST_TYPE_RANDOM, Panel::kAchievements},
                                                    {GlobalConstant::QUEST_TYPE_GUIDE, Panel::kLead},
                                                    {GlobalConstant::QUEST_TYPE_MAIN_STORY, Panel::kStory},
                                                    {GlobalConstant::QUEST_TYPE_ACTIVITY, Panel::kActivity},
                                                    {GlobalConstant::QUEST_TYPE_ACTIVITY_DAILY, Panel::kActivityDaily}};
  for (const auto& [kind, tab] : kPlaces) {
    engine::RowList place{Panel::current->grids.at(tab)};
    const auto create = [this, grid = place.container](QuestInfoViewModel&) { return CreateView(grid); };
    Rows<QuestInfoView>(*vm.ListOf(kind), place, {this, create}, {this, &Self::QuestsChanged},
                        {this, &Self::QuestsChanged});
  }
  for (engine::Property<bool>* flag : {&vm.NewNormalQuest, &vm.NewStoryQuest, &vm.NewAPQuest, &vm.NewAPDailyQuest})
    Watch<bool>(*flag, {this, &Self::FlagChanged});
  Watch<bool>(vm.NewAchieve, [](bool value) { Panel::current->SetUIAchievRedPoint(value); });
  Executed(vm.AfterFinishQuest, {this, &Self::ClaimEnded});
  Executed(vm.FinishReceiveAllQuest, [] { TaskPanelController::current->AfterClaimAll(); });
}

Ref<QuestInfoView> QuestSystemManagerView::CreateView(Ref<SceneObject> grid) {
  return TaskPanelController::AddRow(grid, "UI/Prefab/Task/TaskItem")->Get<QuestInfoView>();
}

void QuestSystemManagerView::QuestsChanged(Ref<QuestInfoView>) { TaskPanelController::current->UpdatePanelDelay(); }
void QuestSystemManagerView::FlagChanged(bool) { TaskPanelController::current->Init(); }
void QuestSystemManagerView::ClaimEnded() { TaskPanelController::current->AfterClaim(); }

// Marks elsewhere

void QuesReminderView::Bind(QuestSystemManagerViewModel& vm) {
  Watch<bool>(vm.NewStoryQuest, {this, &QuesReminderView::FlagChanged});
  Watch<bool>(vm.NewNormalQuest, {this, &QuesReminderView::FlagChanged});
}

void QuesReminderView::FlagChanged(bool) {
  if (MainScenePanel::current) MainScenePanel::current->ShowReminders();
}

void QuestForAPView::Bind(QuestSystemManagerViewModel& vm) {
  Watch<bool>(vm.NewAPQuest, {this, &QuestForAPView::FlagChanged});
  Watch<bool>(vm.NewAPDailyQuest, {this, &QuestForAPView::FlagChanged});
}

void QuestForAPView::FlagChanged(bool) { Mirel::View::Panel::UITool::Refresh(this); }

}  // namespace Tolvane
