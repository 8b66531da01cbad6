#include "features/activities/hub/ActivityBillboardPanel.h"

#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvRank.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/activities/hub/AP5_Billboard.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/RankData.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

enum RankType { kByTokens = 1, kByScore = 2 };

// By their pages, as the tabs stand.
std::vector<std::shared_ptr<Data::Entity::RankData>> Rankings() {
  auto rankings = Playmode::BasicActivityPlayMode::GetRankData();
  std::ranges::stable_sort(rankings, {}, &Data::Entity::RankData::RankPage);
  return rankings;
}

}  // namespace

void ActivityBillboardPanel::Awake() {
  UIPanelSingle::Awake();
  activityPlayRankView = Owner()->Get<ActivityPlayRankView>();
  OnClick(closeButton, {this, &ActivityBillboardPanel::Leave});
  OnClick(openRuleButton, {this, [this] { Show(rulePanel); }});
  OnClick(closeRuleButton, {this, [this] { Hide(rulePanel); }});
  for (const Ref<ButtonEx>& tab : buttonContent->GetAllInChildren<ButtonEx>(true))
    OnClick(tab, {this, [this, tab] { Select(tab); }});
}

void ActivityBillboardPanel::OpenPanel(UIDataPtr data) {
  const auto tabs = buttonContent->GetAllInChildren<ButtonEx>(true);
  if (!tabs.empty()) Select(tabs.front());
  Hide(rulePanel);
  UIPanelSingle::OpenPanel(std::move(data));
}

void ActivityBillboardPanel::Leave() { ClosePanel({}); }
void ActivityBillboardPanel::Back() { IsShown(rulePanel) ? Hide(rulePanel) : Leave(); }

void ActivityBillboardPanel::Select(Ref<ButtonEx> pageButton) {
  selectButton = pageButton;
  UpdatePanel();
  if (IsBusy()) return;
  const auto rankings = Rankings();
  const bool isKnown = selectIndex < std::ssize(rankings);
  if (activityPlayRankView) activityPlayRankView->ExecuteGetRank(isKnown ? rankings[selectIndex]->RankType : 0);
}

void ActivityBillboardPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  ShowCaptions();
  const auto rankings = Rankings();
  ShowTabs(static_cast<int>(rankings.size()));
  static const Ranking kNone;
  const Ranking& ranking = selectIndex < std::ssize(rankings) ? *rankings[selectIndex] : kNone;
  Hide(selectBox);
  if (selectBox) selectBox->SetParent(Owner(), false);  // off its row, which may go
  scoreDataList = Billboard::RowsOf(ranking);
  scoreList->Create(scoreDataList);
  Billboard::MarkOwnRow(selectBox, *scoreList);
  ShowOwnResult(ranking);
  ShowRewards(ranking);
  SetText(rankingList5RewardGet, Billboard::TimeUntilRewards());
}

void ActivityBillboardPanel::ShowCaptions() {
  const std::pair<Ref<engine::Label>, const char*> captions[] = {
      {rankingList5Type, "RankingList5Type"},     {rankingList5Title, "RankingList5Title"},
      {rankingListHeader1, "RankingListHeader1"}, {rankingListHeader2, "RankingListHeader2"},
      {rankingListEnd1, "RankingListEnd1"},       {rankingList5Rank, "RankingList5Rank"},
      {rankingList5Score, "RankingList5Score"},   {rankingList5Score1, "RankingList5Score1"},
      {rankingList5Score2, "RankingList5Score2"}, {rankingList5Score3, "RankingList5Score3"},
      {rankingList5Reward, "RankingList5Reward"}};
  for (const auto& [label, key] : captions) SetText(label, StaticText(key));
}

// The chosen tab looks normal, the others disabled.
void ActivityBillboardPanel::ShowTabs(int rankings) {
  const auto tabs = buttonContent->GetAllInChildren<ButtonEx>(true);
  for (int i = 0; i < std::ssize(tabs); ++i) {
    if (tabs[i] == selectButton) selectIndex = i;
    Show(tabs[i], i < rankings);
    tabs[i]->SetState(engine::Button::Disabled, true);
    tabs[i]->SetBtnName(StaticText(fmt::format("RankTitle_{}", i + 1)));
  }
  if (selectButton) selectButton->SetState(engine::Button::Normal, true);
}

void ActivityBillboardPanel::ShowOwnResult(const Ranking& ranking) {
  const bool byScore = ranking.RankType == kByScore;
  if (byScore || ranking.RankType == kByTokens) {
    Hide(typeIconPanel);
    Show(top3, byScore);
    SetText(rankingListHeader3, StaticText(byScore ? "RankingListHeader3" : "RankingList5Token1"));
    SetText(rankingList5TotalScore, StaticText(byScore ? "RankingList5TotalScore" : "RankingList5Token1"));
  }
  const Ref<engine::Label> parts[] = {ranking1ValueLabel, ranking2ValueLabel, ranking3ValueLabel};
  for (int i = 0; i < std::ssize(parts) && byScore; ++i)
    SetText(parts[i], Grouped(i < std::ssize(ranking.DataArr) ? ranking.DataArr[i] : 0));

  SetText(totalValueLabel, Grouped(ranking.Data));
  const std::string place = ranking.Rank < 1 ? "?" : Grouped(ranking.Rank);
  SetText(myRankingLabel, place);
  SetText(myRankingMiniLabel, place);
}

// A page without a row of its own keeps the rules of the page before.
void ActivityBillboardPanel::ShowRewards(const Ranking& ranking) {
  const int activity = CurrentUser().getActivityPlay().Serial();
  std::vector<std::shared_ptr<AP5_BillboardAwardData>> parts;
  const TypeCsvRank* rules = nullptr;
  for (const TypeCsvRank* row : GameTables().GetAllRank()) {
    const bool isOfPage = row->activity_game_serial == activity && row->rank_type == ranking.RankType &&
                          row->rank_page == ranking.RankPage;
    if (!isOfPage) continue;
    if (!rules) rules = row;
    parts.push_back(std::make_shared<AP5_BillboardAwardData>(row->ID, row->rank_section == ranking.Section));
  }
  awardLoots->Create(parts);
  if (!rules) return;
  SetText(rankingList5RuleTitle, GameTables().GetName(rules->rank_name));
  SetText(rankingList5RuleDesc, GameTables().GetName(rules->rank_rule));
}

void ActivityBillboardPanel::Describe(engine::TypeInfo<ActivityBillboardPanel>& type) {
  FIELDS(closeButton, openRuleButton, closeRuleButton, buttonContent, scoreList, awardLoots, selectBox);
  FIELDS(rankingList5Type, rankingList5Title, rankingListHeader1, rankingListHeader2, rankingListHeader3);
  FIELDS(rankingListEnd1, rankingList5Rank, rankingList5Score, rankingList5Score1, rankingList5Score2,
         rankingList5Score3, rankingList5TotalScore, rankingList5Reward, rankingList5RewardGet);
  FIELDS(myRankingLabel, myRankingMiniLabel, totalValueLabel, top3, ranking1ValueLabel, ranking2ValueLabel,
         ranking3ValueLabel);
  FIELDS(rulePanel, rankingList5RuleTitle, rankingList5RuleDesc);
  OPTIONALS(typeIconPanel);
}

}  // namespace Tolvane::Mirel::View::Panel
