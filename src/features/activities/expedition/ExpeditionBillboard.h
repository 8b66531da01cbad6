// The ranking of the expedition: the best walks of the player's level bracket, and his own results in the others.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
class ExpeditionRankView;
struct TypeCsvRank;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {
struct RankData;
struct RankLevelInfo;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// Shows the rankings that the client has at once, and again when newer ones have come.
class ExpeditionBillboard : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;
  Function BackAction() override { return {this, &ExpeditionBillboard::Back}; }
  void Select(Ref<ButtonEx> pageButton);
  void UpdatePanel() override;

  Ref<ButtonEx> closeButton, scoreButton, historyButton, openRuleButton, closeRuleButton;
  Ref<SceneObject> score, history;  // the two pages
  Ref<UIPanelSingleContainer> scoreList, historyItems, awardLoots;
  Ref<SceneObject> selectBox;  // on the player's own row
  Ref<engine::Label> myRankingLabel, myRankingMiniLabel, totalValueLabel, maxScoreLabel;
  Ref<engine::Label> progressLabel;          // how far the present walk has come
  Ref<engine::Label> rankingList5RewardGet;  // the time until the rewards come
  Ref<SceneObject> typeIconPanel, rulePanel;
  Ref<engine::Label> rankingList5Title, rankingList5Page1, rankingList5Page1_1, rankingListPagePast,
      rankingListPagePast_1, rankingListHeader1, rankingListHeader2, rankingListHeader3, rankingList5Rule,
      rankingListRuleContentMaze, rankingListEnd1, rRankingListHeader1, rankingListMazeScore1, rankingListMazeScore2,
      rankingListMazeScore3;
  Ref<ExpeditionRankView> expeditionRankView;

  void Awake() override;
  static void Describe(engine::TypeInfo<ExpeditionBillboard>& type);

 private:
  using Ranking = Data::Entity::RankData;

  void Leave() { ClosePanel({}); }
  void Back();  // the rules close first
  void ShowCaptions();
  void ShowOwnResult(const Ranking& ranking);
  void ShowRewards(const Ranking& ranking);
};

// The player's result in another level bracket

struct ExpeditionHistoryRankingData : UIDataBase {
  explicit ExpeditionHistoryRankingData(const Data::Entity::RankLevelInfo& result);

  int64_t levelType;  // the bracket, from 1
  int rank;           // below 1: none
  int64_t score;
  int section;  // of the ranking, in which the bracket's reward depends on the place
};

class ExpeditionHistoryRanking : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> rankingListHeader1, scoreLabel, rankingLabel, levelRangeLabel, rankingListLevel;
  Ref<UIPanelSingleContainer> loots;

  static void Describe(engine::TypeInfo<ExpeditionHistoryRanking>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
