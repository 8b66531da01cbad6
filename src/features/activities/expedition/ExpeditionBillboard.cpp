#include "features/activities/expedition/ExpeditionBillboard.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvRank.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "features/activities/expedition/ExpeditionManager.h"
#include "features/activities/expedition/ExpeditionUI.h"
#include "features/activities/hub/AP5_Billboard.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using HistoryData = ExpeditionHistoryRankingData;

namespace {

constexpr int kSerial = GlobalConstant::RANK_ACTIVITY_GAME_SERIAL_EXPEDITION;  // of its rows in the rank table
constexpr float kLootScale = 0.6f;

const TypeCsvRank* BracketOf(const HistoryData& result) {
  const TypeCsvRank* row = UITool::GetRankTD(kSerial, result.levelType, result.section);
  if (!row) UtilLog::LogError("the rank table has no bracket {} in section {}", result.levelType, result.section);
  return row;
}

bool HoldsPlayer(const TypeCsvRank& bracket) {
  const int level = CurrentPlayer().Level();
  return bracket.rank_argument3 <= level && level <= bracket.rank_argument4;
}

}  // namespace

void ExpeditionBillboard::Awake() {
  UIPanelSingle::Awake();
  expeditionRankView = Owner()->Get<ExpeditionRankView>();
  OnClick(closeButton, {this, &ExpeditionBillboard::Leave});
  OnClick(openRuleButton, {this, [this] { Show(rulePanel); }});
  OnClick(closeRuleButton, {this, [this] { Hide(rulePanel); }});
  for (const Ref<ButtonEx>& tab : {scoreButton, historyButton}) OnClick(tab, {this, [this, tab] { Select(tab); }});
}

void ExpeditionBillboard::OpenPanel(UIDataPtr data) {
  for (const int type : {2, 1}) expeditionRankView->ExecuteGetRank(type);
  Select(scoreButton);
  Hide(rulePanel);
  UIPanelSingle::OpenPanel(std::move(data));
}

void ExpeditionBillboard::Back() { IsShown(rulePanel) ? Hide(rulePanel) : Leave(); }

void ExpeditionBillboard::Select(Ref<ButtonEx> pageButton) {
  const bool isPast = pageButton == historyButton;
  Show(history, isPast);
  Show(score, !isPast);
  historyButton->SetState(isPast ? ButtonEx::Normal : ButtonEx::Disabled, true);
  scoreButton->SetState(isPast ? ButtonEx::Disabled : ButtonEx::Normal, true);
  UpdatePanelDelay();
}

void ExpeditionBillboard::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  ShowCaptions();
  std::vector<std::shared_ptr<AP5_BillboardItemData>> rows;
  std::vector<std::shared_ptr<HistoryData>> past;
  const auto& rankings = CurrentUser().GetExpedition().GetRankData();
  for (const auto& ranking : rankings) {
    for (auto& row : Billboard::RowsOf(*ranking)) rows.push_back(std::move(row));
    for (const Data::Entity::RankLevelInfo& result : ranking->RankLevelInfos) {
      const auto entry = std::make_shared<HistoryData>(result);
      const TypeCsvRank* bracket = BracketOf(*entry);
      if (bracket && !HoldsPlayer(*bracket)) past.push_back(entry);
    }
  }
  if (selectBox) selectBox->SetParent(Owner(), false);  // off its row, which may go
  for (const Ref<UIPanelBase>& row : scoreList->Create(rows))
    row.As<AP5_BillboardItem>()->SetBattleFormationActive(false);
  Billboard::MarkOwnRow(selectBox, *scoreList);
  historyItems->Create(past);
  Show(historyButton, !past.empty());
  if (rankings.empty()) return;
  ShowOwnResult(*rankings.front());
  ShowRewards(*rankings.front());
}

void ExpeditionBillboard::ShowCaptions() {
  const std::pair<Ref<engine::Label>, const char*> captions[] = {
      {rankingList5Title, "RankingList5Title"},
      {rankingList5Page1, "RankingList5Page1"},
      {rankingList5Page1_1, "RankingList5Page1"},
      {rankingListPagePast, "RankingListPagePast"},
      {rankingListPagePast_1, "RankingListPagePast"},
      {rankingListHeader1, "RankingListHeader1"},
      {rRankingListHeader1, "RankingListHeader1"},
      {rankingListHeader2, "RankingListHeader2"},
      {rankingListHeader3, "RankingListHeader3"},
      {rankingList5Rule, "RankingList5Rule"},
      {rankingListRuleContentMaze, "RankingListRuleContentMaze"},
      {rankingListEnd1, "RankingListEnd1"},
      {rankingListMazeScore1, "RankingListMazeScore1"},
      {rankingListMazeScore2, "RankingListMazeScore2"},
      {rankingListMazeScore3, "RankingListMazeScore3"}};
  for (const auto& [label, key] : captions) SetText(label, StaticText(key));
}

void ExpeditionBillboard::ShowOwnResult(const Ranking& ranking) {
  int64_t best = ranking.Data;
  for (const Data::Entity::RankLevelInfo& result : ranking.RankLevelInfos) best = std::max(best, result.Score);
  SetText(maxScoreLabel, Grouped(best));
  SetText(totalValueLabel, Grouped(ranking.Data));
  const std::string place = ranking.Rank < 1 ? "?" : Grouped(ranking.Rank);
  SetText(myRankingLabel, place);
  SetText(myRankingMiniLabel, place);
  if (const Ref<ExpeditionUI> map = ExpeditionUI::current)
    SetText(progressLabel, fmt::format("{}/{}", map->progressIndex, map->totalLevels));
}

// One row for each part of the ranking, from the player's bracket.
void ExpeditionBillboard::ShowRewards(const Ranking& ranking) {
  std::vector<std::shared_ptr<AP5_BillboardAwardData>> parts;
  for (const TypeCsvRank* row : GameTables().GetAllRank()) {
    if (row->activity_game_serial == kSerial && HoldsPlayer(*row))
      parts.push_back(std::make_shared<AP5_BillboardAwardData>(row->ID, row->rank_section == ranking.Section));
  }
  awardLoots->Create(parts);
  SetText(rankingList5RewardGet, Billboard::TimeUntilRewards());
}

void ExpeditionBillboard::Describe(engine::TypeInfo<ExpeditionBillboard>& type) {
  FIELDS(closeButton, scoreButton, historyButton, openRuleButton, closeRuleButton, score, history, scoreList,
         historyItems, awardLoots, selectBox, rulePanel);
  FIELDS(myRankingLabel, myRankingMiniLabel, totalValueLabel, maxScoreLabel, progressLabel, rankingList5RewardGet);
  FIELDS(rankingList5Title, rankingList5Page1, rankingListPagePast, rankingListHeader1, rankingListHeader2,
         rankingListHeader3, rankingList5Rule, rankingListRuleContentMaze, rankingListEnd1, rRankingListHeader1,
         rankingListMazeScore1, rankingListMazeScore2, rankingListMazeScore3);
  OPTIONALS(typeIconPanel, rankingList5Page1_1, rankingListPagePast_1);
}

// Results of other brackets

HistoryData::ExpeditionHistoryRankingData(const Data::Entity::RankLevelInfo& result)
    : UIDataBase(result.LevelType),
      levelType(result.LevelType),
      rank(result.Rank),
      score(result.Score),
      section(result.Section) {}

void ExpeditionHistoryRanking::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<HistoryData>();
  const TypeCsvRank* bracket = data ? BracketOf(*data) : nullptr;
  if (!bracket) return;
  SetText(levelRangeLabel, fmt::format("{}Lv~{}Lv", bracket->rank_argument3, bracket->rank_argument4));
  SetText(scoreLabel, Grouped(data->score));
  SetText(rankingLabel, data->rank < 1 ? StaticText("RankingListRank") : Grouped(data->rank));
  loots->Create(UITool::GetReward(bracket->ID), kLootScale);
  SetText(rankingListHeader1, StaticText("RankingListHeader1"));
  SetText(rankingListLevel, "");
}

void ExpeditionHistoryRanking::Describe(engine::TypeInfo<ExpeditionHistoryRanking>& type) {
  FIELDS(rankingListHeader1, scoreLabel, rankingLabel, levelRangeLabel, loots);
  OPTIONALS(rankingListLevel);
}

}  // namespace Tolvane::Mirel::View::Panel
