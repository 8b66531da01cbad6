// The rankings of the activity, a tab for each, with the player's own result and the rewards.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ActivityPlayRankView;
class ButtonEx;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {
struct RankData;
}

namespace Tolvane::Mirel::View::Panel {

struct AP5_BillboardItemData;
class UIPanelSingleContainer;

// Shows the rankings that the client has at once, and again when newer ones have come.
class ActivityBillboardPanel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;
  Function BackAction() override { return {this, &ActivityBillboardPanel::Back}; }
  void UpdatePanel() override;
  void Select(Ref<ButtonEx> pageButton);

  Ref<ButtonEx> closeButton, openRuleButton, closeRuleButton;
  Ref<SceneObject> buttonContent;  // holds the tabs
  Ref<UIPanelSingleContainer> scoreList, awardLoots;
  Ref<SceneObject> selectBox;  // on the player's own row
  Ref<engine::Label> rankingList5Type, rankingList5Title, rankingListHeader1, rankingListHeader2, rankingListHeader3,
      rankingListEnd1, rankingList5Rank, rankingList5Score, rankingList5Score1, rankingList5Score2, rankingList5Score3,
      rankingList5TotalScore, rankingList5Reward;
  Ref<engine::Label> rankingList5RewardGet;               // the time until the rewards come
  Ref<engine::Label> myRankingLabel, myRankingMiniLabel;  // the player's place
  Ref<engine::Label> totalValueLabel;
  Ref<SceneObject> top3;  // holds the parts of his score
  Ref<engine::Label> ranking1ValueLabel, ranking2ValueLabel, ranking3ValueLabel;
  Ref<SceneObject> typeIconPanel;
  Ref<SceneObject> rulePanel;
  Ref<engine::Label> rankingList5RuleTitle, rankingList5RuleDesc;

  Ref<ActivityPlayRankView> activityPlayRankView;
  std::vector<std::shared_ptr<AP5_BillboardItemData>> scoreDataList;
  Ref<ButtonEx> selectButton;
  int selectIndex = 0;

  void Awake() override;
  static void Describe(engine::TypeInfo<ActivityBillboardPanel>& type);

 private:
  using Ranking = Data::Entity::RankData;

  void Leave();
  void Back();  // the rules close first
  void ShowCaptions();
  void ShowTabs(int rankings);
  void ShowOwnResult(const Ranking& ranking);
  void ShowRewards(const Ranking& ranking);
};

}  // namespace Tolvane::Mirel::View::Panel
