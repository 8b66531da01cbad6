// The list of achievements on the task screen, and its rows.
#pragma once

#include "features/quests/TaskRow.h"
#include "features/quests/achievements/AchievementSystemManager.h"

namespace Tolvane {

class ButtonEx;

class AchievementInProgressView : public engine::View<AchievementInProgressViewModel> {
 public:
  int serialNum = 0;  // its place in the list: see TaskRow::OrderOf
  int64_t Id = 0;

  void SetUI(const AchievementData& data);
  static std::string GetFinishNumber(const AchievementData& data);           // "3/10", at most "10/10"
  void GetCurrentReward();                                                   // claims it
  static void SetItem(Ref<SceneObject> cell, const DrawResultData& reward);  // the cell's first child is the icon

  Ref<engine::Sprite> Icon;
  Ref<engine::Label> Name, Condition, descText;
  Ref<Mirel::View::Panel::UIPanelSingleContainer> Reward;
  TaskRow row;
  Ref<ButtonEx> getAwardBtn;
  Ref<SceneObject> finishAchievBg;  // lies over a claimed one

  void Awake() override;
  static void Describe(engine::TypeInfo<AchievementInProgressView>& type);

 private:
  using Info = AchievementInProgressViewModel::Info;
  void Bind(AchievementInProgressViewModel& achievement) override;
  void AchievementInProgressInfoChanged(const Info& info);
};

class AchievementCompleteView : public engine::View<AchievementCompleteViewModel> {
 public:
  Ref<engine::Sprite> Icon, ConditionSprite;
  Ref<engine::Label> Name, ConditionText, DescText;

  static void Describe(engine::TypeInfo<AchievementCompleteView>& type);

 private:
  void Bind(AchievementCompleteViewModel& achievement) override;
};

// Stands on the task screen's panel, whose list of achievements it fills.
class AchievementSystemManagerView : public AchievementSystemManagerViewBase {
 public:
  engine::RowList finished;  // shown by no screen so far

  static void Describe(engine::TypeInfo<AchievementSystemManagerView>& type);

 private:
  void Bind(AchievementSystemManagerViewModel& vm) override;
  Ref<AchievementInProgressView> CreateAchievementsView(AchievementInProgressViewModel& achievement);
  Ref<AchievementCompleteView> CreateFinishAchievementsView(AchievementCompleteViewModel& achievement);
  void AchievementsChanged(Ref<AchievementInProgressView> row);
  void FinishGetRewardExecuted();
};

}  // namespace Tolvane
