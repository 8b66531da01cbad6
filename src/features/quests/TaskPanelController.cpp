#include "features/quests/TaskPanelController.h"

#include "assets/AtlasPool.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvInstance.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "features/quests/QuestSystemManagerView.h"
#include "features/quests/achievements/AchievementSystemManagerView.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/items/GetLootsPanel.h"
#include "ui/items/RewardRoom.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

using Mode = QuestUIData::TaskMode;

struct TabKind {
  Mode mode;  // that shows it
  int quests;
};
constexpr TabKind kKinds[TaskPanelController::kTabs] = {
    {Mode::DefaultTask, GlobalConstant::QUEST_TYPE_DAILY},
    {Mode::DefaultTask, GlobalConstant::QUEST_TYPE_MAIN_STORY},
    {Mode::DefaultTask, 0},
    {Mode::GuideTask, 0},
    {Mode::ActivityTask, GlobalConstant::QUEST_TYPE_ACTIVITY},
    {Mode::ActivityTask, GlobalConstant::QUEST_TYPE_ACTIVITY_DAILY}};

TaskPanelController::Tab FirstTabOf(Mode mode) {
  if (mode == Mode::GuideTask) return TaskPanelController::kLead;
  return mode == Mode::ActivityTask ? TaskPanelController::kActivityDaily : TaskPanelController::kDaily;
}

// Whether a quest leads to a level outside the main story, to which the chapter map has no way.
bool LeadsAside(const TypeCsvAchievement& quest) {
  constexpr int kToLevel = 101;
  const TypeCsvInstance* level = quest.jump_type == kToLevel ? GameTables().GetInstance(quest.jump_arg1) : nullptr;
  return level &&
         std::ranges::count(Data::Entity::GameDataHelper::GetMainChapters(), level->instance_set_attached) == 0;
}

Ref<SceneObject> Load(const std::string& path) {
  return AssetsManager::LoadAndInstantiate(
      path, AssetsManager::isMemoryUnloadOnClose() ? AssetsType::Temp_Task : AssetsType::UIPrefab);
}

bool IsWaiting(const QuestInfoViewModel& quest) {
  return quest.Status == GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE;
}

int NumberOf(const SceneObject& row) { return engine::Text::ToInt(row.Name()).value_or(0); }

// The rows of a list: first by their state, then the latest first.
template <class Row>
int Compare(Ref<SceneObject> x, Ref<SceneObject> y) {
  const auto keyOf = [](const SceneObject& row) { return std::pair(row.Get<Row>()->serialNum, NumberOf(row)); };
  const auto order = keyOf(*y) <=> keyOf(*x);
  return order < 0 ? -1 : order > 0;
}

}  // namespace

void TaskPanelController::Awake() {
  UIPanelSingle::Awake();
  current = this;
  isGuildMember_ = TaskRow::IsGuildMember();
  for (const Ref<SceneObject>& each : grids) {
    const auto grid = each->Get<engine::Grid>();
    grid->sorting = engine::Grid::Custom;
    grid->compare = &Compare<QuestInfoView>;
  }
  UIAchievGrid->sorting = engine::Grid::Custom;
  UIAchievGrid->compare = &Compare<AchievementInProgressView>;
  for (int tab = 0; tab < std::ssize(tabBtns); ++tab) OnClick(tabBtns[tab], {this, [this, tab] { OpenTab(tab); }});
  OnClick(getAllBtn, {this, &TaskPanelController::ClaimAll});
  OnClick(GoShopBtn, {this, &TaskPanelController::GoToShop});
  OnClick(returnViewButton, {this, &TaskPanelController::Return});
  OnClick(buttonFinish, {this, &TaskPanelController::GetReward});
}

void TaskPanelController::AddConfigItem() {
  UIPanelSingle::AddConfigItem();
  if (returnViewButton) btnList.push_back(returnViewButton);
  btnList.insert(btnList.end(), tabBtns.begin(), tabBtns.end());
}

// Opening and closing

void TaskPanelController::OpenPanel(UIDataPtr data) {
  const auto argument = std::dynamic_pointer_cast<QuestUIData>(data);
  currentMode = argument ? argument->currentTaskMode : Mode::DefaultTask;
  AtlasPool::SetLoadType(AssetsType::Temp_Task);
  UIPanelSingle::OpenPanel(std::move(data));
  FollowMembership();
  CheckTaskMode();
  Init();
  SetQuastEnergy();
}

// Rows outlive a closing, and the player may have joined or left a guild since.
void TaskPanelController::FollowMembership() {
  const bool isMember = TaskRow::IsGuildMember();
  if (std::exchange(isGuildMember_, isMember) == isMember) return;
  for (const auto& row : Owner()->GetAllInChildren<QuestInfoView>(true)) row->SetInfo();
  for (const auto& row : Owner()->GetAllInChildren<AchievementInProgressView>(true))
    row->SetUI(*row->Model().AchievementInProgressInfo.Get());
}

void TaskPanelController::ClosePanel(Function action) {
  AtlasPool::SetLoadType(AssetsType::Atlas);
  UIPanelSingle::ClosePanel(std::move(action));
}

void TaskPanelController::Return() { UIFrame::UISceneManager::getInstance().BackPreScene(); }
void TaskPanelController::GoToShop() {
  ScreenTools::GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::TaskID));
}

// The achievements can be opened from elsewhere: the rest of the screen then stays as it was.
void TaskPanelController::CheckTaskMode() {
  Show(GoShopBtn, currentMode == Mode::DefaultTask);
  if (currentMode == Mode::AchievTask) return OpenTab(kAchievements);
  for (int tab = 0; tab < std::ssize(tabBtns); ++tab) Show(tabBtns[tab], kKinds[tab].mode == currentMode);
  Show(bottom, currentMode == Mode::DefaultTask);
  OpenTab(FirstTabOf(currentMode));
}

void TaskPanelController::OpenTab(int index) {
  const bool isForQuests = index != kAchievements;
  taskType = kKinds[index].quests;
  tabBtns[index]->Owner()->Get<engine::Toggle>()->SetValue(true);
  SetGetAllBtn();
  Show(remindText, index == kDaily);
  Show(UItask, isForQuests);
  Show(UIachievement, !isForQuests);
  if (!isForQuests) return ReFreshAchieGrid();
  Current_Grid = grids[index];
  for (const Ref<SceneObject>& grid : grids) Show(grid, grid == Current_Grid);
  ReFreshGrid(Current_Grid);
}

// What changes while it is open

QuestSystemManagerView& TaskPanelController::View() const { return *Owner()->Get<QuestSystemManagerView>(); }
QuestSystemManagerViewModel& TaskPanelController::Quests() const { return View().Model(); }

void TaskPanelController::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  SetGetAllBtn();
  if (Current_Grid) ReFreshGrid(Current_Grid);
  ReFreshAchieGrid();
}

void TaskPanelController::Init() {
  const QuestSystemManagerViewModel& quests = Quests();
  Show(dailyPoint, quests.NewNormalQuest);
  Show(mainPoint, quests.NewStoryQuest);
  Show(activityPoint, quests.NewAPQuest);
  Show(activityDailyPoint, quests.NewAPDailyQuest);
  SetUIAchievRedPoint(quests.NewAchieve);
}

void TaskPanelController::SetUIAchievRedPoint(bool show) { Show(UIAchieRedPoint, show); }

void TaskPanelController::SetGetAllBtn() {
  const auto* quests = Quests().ListOf(taskType);
  Show(getAllBtn, quests && std::ranges::any_of(*quests, [](const auto& quest) { return IsWaiting(*quest); }));
}

void TaskPanelController::ReFreshGrid(Ref<SceneObject> grid) {
  Hide(left);
  Hide(iconOn_);
  grid->Get<engine::Grid>()->Reposition();
  scroll->ResetPosition();
  Show(NullStr, Current_Grid->ChildCount() == 0);
}

void TaskPanelController::ReFreshAchieGrid() {
  UIAchievGrid->Reposition();
  UIAchieScorll->ResetPosition();
}

void TaskPanelController::SetIconOn(Ref<SceneObject> row) {
  if (!iconOn_) iconOn_ = Load("UI/Prefab/Task/IconOn");
  iconOn_->SetParent(row, false);
  Show(iconOn_);
}

void TaskPanelController::SetQuastEnergy() {
  const Data::Entity::ObservablePlayer& player = CurrentPlayer();
  const int max = Data::Entity::UserInfoHelper::ACTIVE_CURRENCY_MAX();
  red.Show(player.ActiveCurrencyRed(), max);
  yellow.Show(player.ActiveCurrencyYellow(), max);
  blue.Show(player.ActiveCurrencyBlue(), max);
  green.Show(player.ActiveCurrencyGreen(), max);
}

void EnergyBar::Show(int value, int max) const {
  bar->SetValue(max > 0 ? static_cast<float>(value) / static_cast<float>(max) : 0);
  SetText(number, Grouped(value));
  SetTint(number, value < max ? Kit::kCream : Kit::kRose);
}

void EnergyBar::Describe(engine::TypeInfo<EnergyBar>& type) { FIELDS(bar, number); }

// Claims

void TaskPanelController::Claim(int64_t quest) {
  const QuestInfoViewModel* entry = Quests().Find(quest);
  if (!entry || IsBusy()) return;
  TakeIfItFits(entry->Info.Get()->Rewards, {this, [this, quest] { View().ExecuteFinishiQuest(quest); }});
}

void TaskPanelController::ClaimAll() {
  const auto* quests = Quests().ListOf(taskType);
  if (!quests || IsBusy()) return;
  std::vector<DrawResultData> rewards;
  for (const auto& quest : *quests) {
    if (IsWaiting(*quest)) std::ranges::copy(quest->Info.Get()->Rewards, std::back_inserter(rewards));
  }
  TakeIfItFits(rewards, {this, [this, kind = taskType] { View().ExecuteReceiveAllQuest(kind); }});
}

void TaskPanelController::AfterClaim() {
  const QuestSystemManagerViewModel& quests = Quests();
  if (quests.QuestResult != 0) return;
  UpdatePanel();
  SetQuastEnergy();
  const std::vector<DrawResultData> loots(quests.QuestLoots.begin(), quests.QuestLoots.end());
  if (quests.BeforeLv < quests.AfterLv)
    ShowFallPanel(quests.BeforeLv, quests.AfterLv, quests.BeforeStamina, quests.AfterStamina, loots);
  else
    ShowFallPanel(loots);
}

void TaskPanelController::AfterClaimAll() {
  const QuestSystemManagerViewModel& quests = Quests();
  if (quests.QuestResult != 0) return;
  UpdatePanel();
  SetQuastEnergy();
  std::vector<DrawResultData> loots(quests.QuestLoots.begin(), quests.QuestLoots.end());
  const Ref<GetLootsPanel> panel = loots.empty() ? nullptr : GetLootsPanel::GetInstance();
  if (!panel) return;
  std::optional<GetLootsPanel::LevelUpFigures> levelUp;
  if (quests.BeforeLv < quests.AfterLv)
    levelUp = {quests.BeforeLv, quests.AfterLv, quests.BeforeStamina, quests.AfterStamina};
  panel->OpenPanel(UITool::GetLootDataList(std::move(loots)), {}, levelUp);
}

void TaskPanelController::ShowFallPanel(std::vector<DrawResultData> loots) {
  GetAwardsPanel::ShowQuastFallItem(std::move(loots));
}

void TaskPanelController::ShowFallPanel(int beforeLv, int afterLv, int beforeStamina, int afterStamina,
                                        std::vector<DrawResultData> loots) {
  GetAwardsPanel::ShowQuastFallItem(id, beforeLv, afterLv, beforeStamina, afterStamina, std::move(loots));
}

std::vector<LotteryLootData> TaskPanelController::GetLootResult(const std::vector<DrawResultData>& loots) {
  std::vector<LotteryLootData> cells;
  for (const DrawResultData& loot : loots)
    cells.emplace_back(loot.LootID, GlobalEnum::ResType(loot.LootType), loot.Value, loot.Num, loot.isFirstGet);
  return cells;
}

// Rows

void TaskPanelController::GoToQuest(int64_t quest, bool isGuided) {
  UtilLog::Log("前往");
  const TypeCsvAchievement* row = GameTables().GetAchievement(quest);
  if (row && row->quest_type == GlobalConstant::QUEST_TYPE_GUIDE && !isGuided) {
    if (IsBusy()) return;
    View().ExecuteOpenGuide(quest);
    return UtilLog::Log("触发引导");
  }
  if (row && LeadsAside(*row)) return Warn(GlobalErrorCode::LV_INSTANCE_SET_LOCK);
  UIFrame::UISceneManager::getInstance().GoToInQuestPanel(quest);
}

std::string TaskPanelController::GetFinishNumber(QuestInfoViewModel& quest) {
  const int target = quest.Info->Argu1();
  const bool isUnderWay = quest.Status == GlobalConstant::QUEST_STATUS_NOT_FINISH;
  return TaskRow::CountText(quest.Info->Type(), isUnderWay ? quest.Meta.Get() : target, target);
}

// Rows are named by their age, by which the lists are sorted: the latest has the highest number.
Ref<SceneObject> TaskPanelController::AddRow(Ref<SceneObject> grid, const std::string& path) {
  const Ref<SceneObject> latest = grid->Child(grid->ChildCount() - 1);
  const Ref<SceneObject> row = Load(path);
  row->SetName(std::to_string(latest ? NumberOf(*latest) + 1 : 1));
  row->SetParent(grid, false);
  return row;
}

void TaskPanelController::PlaceRow(int& serialNum, int status) {
  const int before = std::exchange(serialNum, TaskRow::OrderOf(status));
  if (serialNum != before) UpdatePanelDelay();
}

void TaskPanelController::SetReward(const QuestData& quest) {
  TaskRow::ShowRewards(rewardGrid, quest.Rewards);
  if (rewardScroll) rewardScroll->ResetPosition();
}

void TaskPanelController::Describe(engine::TypeInfo<TaskPanelController>& type) {
  FIELDS(tabBtns, grids, dailyPoint, mainPoint, activityPoint, activityDailyPoint, UIAchieRedPoint, scroll, NullStr,
         UItask, UIachievement, UIAchievGrid, UIAchieScorll, red, yellow, blue, green, bottom, remindText, getAllBtn,
         GoShopBtn);
  OPTIONALS(returnViewButton, id, isGuide, left, buttonFinish, rewardScroll, rewardGrid);
  METHODS(GoTo, GetReward);
}

}  // namespace Tolvane::Mirel::View::Panel
