#include "features/teams/hired/SetTeamPanelControl.h"

#include <ranges>

#include "config/Constants.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "features/guild/mercenaries/GuildMercenaryServantInfo.h"
#include "features/teams/hired/MercenaryOrder.h"
#include "features/teams/hired/MyServantsInfoExpedition.h"
#include "features/teams/hired/SelectExpeditionViewControl.h"
#include "features/teams/hired/SelectedTeamItemInfo.h"
#include "features/teams/selection/HireMercenaryView.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::SelectExpeditionViewControl;

namespace {

const std::vector<int64_t>& SavedTeam() { return CurrentUser().GetExpedition().ServantCardIDGroup; }
auto SavedMercenaries() { return SelectExpeditionViewControl::GetMercenaryServantIDs(); }
bool IsGuild() { return SelectExpeditionViewControl::IsGuild(); }

bool Holds(const std::vector<SelectedServant>& chosen, int64_t id) {
  return std::ranges::count(chosen, id, &SelectedServant::sID) > 0;
}

}  // namespace

void SetTeamPanelControl::Awake() {
  using Self = SetTeamPanelControl;
  UIPanelBase::Awake();
  OnClick(returnBtn, {this, &Self::Return});
  OnClick(confirmBtn, {this, &Self::OnConfirm});
  OnClick(disConfirmBtn, {this, [] { Warn(GlobalErrorCode::BATTLE_SET_TEAM_NO_SV); }});
  OnClick(myServantTabBtn, {this, &Self::OpenSelectMyView});
  OnClick(mercenaryServantTabBtn, {this, &Self::OpenSelectMercenaryView});
  const auto hideOrShow = [this] {
    isShow_ = !checkbox->Value();
    FreshView();
  };
  checkbox->onChange.Add({this, hideOrShow});
  for (const auto& sort : {sortDefult, sortRid}) sort->onChange.Add({this, &Self::FreshView});
  SetText(titleName, StaticText("SelectedTeam"));
}

void SetTeamPanelControl::OpenPanel(UIDataPtr mData) {
  current = this;
  UIPanelBase::OpenPanel(std::move(mData));
  Init();
}

void SetTeamPanelControl::Init() {
  for (int i = 0; i < selectedGrid->ChildCount(); ++i) selectedGrid->Child(i)->SetActive(i < MaxCount());
  myServants.clear();
  mercenaryServants.clear();
  for (const Mercenary& each : SavedMercenaries())
    mercenaryServants.emplace_back(each.ServantCardID, each.RID, each.AddTime, each, true);
  for (int64_t id : SavedTeam())
    myServants.emplace_back(id, 0, 0, SelectExpeditionViewControl::GetMyServantData(id), true);
  SetSelectedViewUI();
}

int SetTeamPanelControl::MaxCount() const {
  return IsGuild() ? MyServantMaxCount + MercenaryMaxCount : MyServantMaxCount;
}

void SetTeamPanelControl::Return() { SelectExpeditionViewControl::current->OpenPanel(nullptr); }

// The choice

void SetTeamPanelControl::ReSetSelected(const SelectedServant& sv) {
  auto& chosen = sv.rID == 0 ? myServants : mercenaryServants;
  const auto he = std::ranges::find_if(
      chosen, [&](const SelectedServant& each) { return each.sID == sv.sID && each.rID == sv.rID; });
  if (he == chosen.end())
    chosen.push_back(sv);
  else
    chosen.erase(he);
}

bool SetTeamPanelControl::IsExsitServant(int64_t id) const { return Holds(myServants, id); }
bool SetTeamPanelControl::IsExsitMercenray(int64_t id) const { return Holds(mercenaryServants, id); }

// The hired ones come first, and of each kind the latest.
void SetTeamPanelControl::SetSelectedViewUI() {
  std::vector<const SelectedServant*> team;
  for (const auto* chosen : {&mercenaryServants, &myServants}) {
    for (const SelectedServant& each : *chosen | std::views::reverse) team.push_back(&each);
  }
  const int slots = std::min(MaxCount(), selectedGrid->ChildCount());
  for (int i = 0; i < slots; ++i) {
    const auto slot = ChildAt<SelectedTeamItemInfo>(selectedGrid, i);
    i < std::ssize(team) ? slot->SetInfo(*team[i]) : slot->SetNull();
  }
  SetConfirmBtnUI();
  SetTitle();
}

void SetTeamPanelControl::SetConfirmBtnUI() {
  const bool hasNew = myServants.size() > SavedTeam().size() || mercenaryServants.size() > SavedMercenaries().size();
  Show(confirmBtn, hasNew);
  Show(disConfirmBtn, !hasNew);
}

void SetTeamPanelControl::SetTitle() {
  Show(isGuildTitle, IsGuild());
  Show(noGuildTitle, !IsGuild());
  Show(TabListBtn, IsGuild());
  const std::string own = fmt::format("{}/{}", myServants.size(), MyServantMaxCount);
  SetText(isGuildServantCount, own);
  SetText(noGuildServantCount, own);
  SetText(isGuildMercenaryCount, fmt::format("{}/{}", mercenaryServants.size(), MercenaryMaxCount));
  const auto news = std::ranges::count(myServants, false, &SelectedServant::isConfirm) +
                    std::ranges::count(mercenaryServants, false, &SelectedServant::isConfirm);
  SetText(newsText, news > 0 ? StaticText("TeamNews", news) : StaticText("TeamNoNews"));
}

// The lists

void SetTeamPanelControl::FreshView() { isMyServantView_ ? OpenSelectMyView() : OpenSelectMercenaryView(); }

void SetTeamPanelControl::ShowTab(bool isMine) {
  isMyServantView_ = isMine;
  (isMine ? myServantTabBtn : mercenaryServantTabBtn)->SetState(ButtonEx::Normal, true);
  Show(sortCheckboxs, !isMine);
  Show(selectMyServantView, isMine);
  Show(selectMercenaryServantView, !isMine);
}

void SetTeamPanelControl::OpenSelectMyView() {
  ShowTab(true);
  if (!myServant_)
    myServant_ = AssetsManager::LoadResources("UI/Prefab/SelectFighting/Expedition/selectServantITEM",
                                              AssetsManager::AssetsType::UIPrefab);
  const int leastLevel = Constants::Number("CORE_INSTANCE_SERVANT_MIN_LEVEL");
  auto servants = CurrentUser().GetServantInfo().GetAllUnlockSv();
  std::erase_if(servants, [&](const auto& each) {
    const int64_t id = each->ServantCardID();
    return each->Level() < leastLevel || (!isShow_ && (IsExsitServant(id) || IsExsitMercenray(id)));
  });
  std::ranges::stable_sort(servants, std::greater(),
                           [](const auto& each) { return std::tuple(each->Level(), each->Star(), each->Rank()); });
  CreatePrefab(myGrid, static_cast<int>(servants.size()), myGrid->ChildCount(), myServant_);
  for (int i = 0; i < std::ssize(servants); ++i)
    myGrid->Child(i)->Get<MyServantsInfoExpedition>()->SetInfo(*servants[i]);
  ShowList(*myScroll, servants.empty());
}

void SetTeamPanelControl::OpenSelectMercenaryView() {
  ShowTab(false);
  if (!mecrenaryServant_)
    mecrenaryServant_ = AssetsManager::LoadResources("UI/Prefab/SelectFighting/Expedition/selectMercenaryServantItem",
                                                     AssetsManager::AssetsType::UIPrefab);
  const auto servants = IsSelectList();
  CreatePrefab(mercenaryGrid, static_cast<int>(servants.size()), mercenaryGrid->ChildCount(), mecrenaryServant_);
  for (int i = 0; i < std::ssize(servants); ++i) {
    const auto card = mercenaryGrid->Child(i)->Get<GuildMercenaryServantInfo>();
    const int64_t id = servants[i].ServantCardID;
    card->SetServantInfo(servants[i]);
    card->onChoose = {this, &SetTeamPanelControl::Hire};
    Show(card->lockClose, IsExsitMercenray(id) || IsExsitServant(id));
  }
  ShowList(*mercenaryScroll, servants.empty());
}

void SetTeamPanelControl::Hire(const SelectedServant& servant) {
  if (std::ssize(mercenaryServants) >= MercenaryMaxCount) return Warn(GlobalErrorCode::GUILD_SV_NUM_OVER_MAX);
  ReSetSelected(servant);
  SetSelectedViewUI();
  OpenSelectMercenaryView();
}

// It has become shorter when somebody was chosen.
void SetTeamPanelControl::ShowList(engine::ScrollView& list, bool isEmpty) {
  list.UpdateBars(true);
  list.RestrictWithinBounds(true);
  Show(nobody, isEmpty);
}

std::vector<SelectedServant::Mercenary> SetTeamPanelControl::IsSelectList() const {
  auto list = CurrentUser().GetGuild().GuildMercenaryList();
  MercenaryOrder::ByStrength(list);
  if (sortRid->Value()) MercenaryOrder::ByServant(list);
  if (!isShow_)
    std::erase_if(list, [this](const auto& each) {
      return IsExsitServant(each.ServantCardID) || IsExsitMercenray(each.ServantCardID);
    });
  return list;
}

void SetTeamPanelControl::OnConfirm() {
  if (IsBusy()) return;
  std::vector<HireArgu> argus;
  for (const auto* chosen : {&myServants, &mercenaryServants}) {
    for (const SelectedServant& each : *chosen) argus.emplace_back(each.rID, each.sID, each.addTime);
  }
  if (!argus.empty())
    SelectExpeditionViewControl::current->view->ExecuteSelectBattleGroup(SelectSvGroup(0, std::move(argus)));
}

void SetTeamPanelControl::Describe(engine::TypeInfo<SetTeamPanelControl>& type) {
  FIELDS(myServantTabBtn, mercenaryServantTabBtn, returnBtn, confirmBtn, disConfirmBtn, checkbox, sortDefult, sortRid,
         selectMyServantView, myGrid, selectMercenaryServantView, mercenaryGrid, myScroll, mercenaryScroll,
         selectedGrid, isGuildTitle, noGuildTitle, TabListBtn, sortCheckboxs, isGuildServantCount,
         isGuildMercenaryCount, noGuildServantCount, titleName);
  OPTIONALS(newsText, nobody);
}

}  // namespace Tolvane
