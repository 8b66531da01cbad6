// The task screen: quests of all kinds, and the achievements.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/framework/screens/QuestUIData.h"

namespace Tolvane {
class ButtonEx;
class QuestInfoViewModel;
class QuestSystemManagerView;
class QuestSystemManagerViewModel;
struct DrawResultData;
class LotteryLootData;
class QuestData;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// One of the four coloured energies at the foot of the screen.
struct EnergyBar {
  Ref<engine::ProgressBar> bar;
  Ref<engine::Label> number;

  void Show(int value, int max) const;
  static void Describe(engine::TypeInfo<EnergyBar>& type);
};

class TaskPanelController : public UIPanelSingle {
 public:
  using TaskMode = QuestUIData::TaskMode;
  enum Tab { kDaily, kStory, kAchievements, kLead, kActivity, kActivityDaily, kTabs };

  static inline Ref<TaskPanelController> current;

  void OpenPanel(UIDataPtr data) override;  // a QuestUIData, or null for the default mode
  void ClosePanel(Function action) override;
  Function BackAction() override { return {this, &TaskPanelController::Return}; }
  void Return();
  void AddConfigItem() override;
  void UpdatePanel() override;  // once, however many rows have changed

  void CheckTaskMode();  // shows the parts of the mode, and its first tab
  void OpenTab(int index);
  void Init();            // the marks on the tabs
  void SetQuastEnergy();  // the energies
  void SetGetAllBtn();    // shown while the tab has a reward to claim
  void ReFreshGrid(Ref<SceneObject> grid);
  void ReFreshAchieGrid();
  void SetUIAchievRedPoint(bool show);
  void SetIconOn(Ref<SceneObject> row);  // marks a row until the list is laid out again

  // While an answer is still to come, these send nothing.
  void Claim(int64_t quest);
  void ClaimAll();
  void GoToQuest(int64_t quest, bool isGuided);  // a lesson leads to a guide quest, once

  void AfterClaim();     // of one reward: shows it
  void AfterClaimAll();  // the same for all that were waiting
  void ShowFallPanel(std::vector<DrawResultData> loots);
  void ShowFallPanel(int beforeLv, int afterLv, int beforeStamina, int afterStamina, std::vector<DrawResultData> loots);

  static std::string GetFinishNumber(QuestInfoViewModel& quest);  // "2 / 5"
  static std::vector<LotteryLootData> GetLootResult(const std::vector<DrawResultData>& loots);
  void PlaceRow(int& serialNum, int status);  // sorts the lists anew if its place has changed
  static Ref<SceneObject> AddRow(Ref<SceneObject> grid, const std::string& path);

  TaskMode currentMode = TaskMode::DefaultTask;
  int taskType = 0;  // the kind of the tab's quests; 0 where they cannot be claimed all at once
  Ref<SceneObject> Current_Grid;

  std::vector<Ref<ButtonEx>> tabBtns;  // by Tab, like the grids
  std::vector<Ref<SceneObject>> grids;
  Ref<SceneObject> dailyPoint, mainPoint, activityPoint, activityDailyPoint, UIAchieRedPoint;  // marks on the tabs
  Ref<engine::ScrollView> scroll;
  Ref<SceneObject> NullStr;                // shown in an empty list
  Ref<SceneObject> UItask, UIachievement;  // the two areas, of which one is shown
  Ref<engine::Grid> UIAchievGrid;
  Ref<engine::ScrollView> UIAchieScorll;
  EnergyBar red, yellow, blue, green;
  Ref<SceneObject> bottom;
  Ref<SceneObject> remindText;  // tells when new daily quests come
  Ref<ButtonEx> getAllBtn, GoShopBtn;
  Ref<ButtonEx> returnViewButton;

  // For a template with a page of one quest
  int64_t id = 0;
  bool isGuide = false;
  void GetReward() { Claim(id); }
  void GoTo() { GoToQuest(id, isGuide); }
  void SetReward(const QuestData& quest);
  Ref<SceneObject> left;  // the page, which closes when the list is laid out again
  Ref<ButtonEx> buttonFinish;
  Ref<engine::ScrollView> rewardScroll;
  Ref<UIPanelSingleContainer> rewardGrid;

  void Awake() override;
  static void Describe(engine::TypeInfo<TaskPanelController>& type);

 private:
  QuestSystemManagerView& View() const;
  QuestSystemManagerViewModel& Quests() const;
  void GoToShop();
  void FollowMembership();

  Ref<SceneObject> iconOn_;
  bool isGuildMember_ = false;  // when the rows' rewards were drawn
};

}  // namespace Tolvane::Mirel::View::Panel
