#include "features/teams/retired/ReadyFightingControl.h"

#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/teams/hired/SelectExpeditionViewControl.h"
#include "features/teams/retired/SelectMercenarySvControl.h"
#include "features/teams/selection/HireMercenaryView.h"
#include "features/teams/selection/SelectCardsController.h"
#include "features/teams/selection/SelectingViewControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ObservablePlayerGuild;

void ReadyFightingControl::Awake() {
  UIPanelBase::Awake();
  current = this;
  OnClick(ConfirmBtn, {this, &ReadyFightingControl::Confirm});
  OnClick(ReturnBtn, {this, [this] { ClosePanel({}); }});
  OnClick(ContinueBtn, {this, &ReadyFightingControl::Continue});
  OnClick(SettingBtn, {this, &ReadyFightingControl::GoSetting});
}

void ReadyFightingControl::OpenPanel(UIDataPtr data) {
  UIPanelBase::OpenPanel(std::move(data));
  for (std::vector<int64_t>* list : {&saveMySelects, &saveGuildSelects, &Rids, &Sids, &Times}) list->clear();
  argus.clear();
  ClearSaveInfo(true);
  Init();
}

void ReadyFightingControl::ClosePanel(Function action) {
  UIPanelBase::ClosePanel(std::move(action));
  if (const auto& screen = SelectCardsController::current) screen->InitSelectedView();
}

// The servants

std::span<const int64_t> ReadyFightingControl::GetServantIDs() {
  return CurrentUser().GetExpedition().ServantCardIDGroup;
}

std::span<const ReadyFightingControl::Mercenary> ReadyFightingControl::GetMercenaryServantIDs() {
  return SelectExpeditionViewControl::GetMercenaryServantIDs();
}

const ReadyFightingControl::Own* ReadyFightingControl::GetMyServantData(int64_t sid) {
  return SelectExpeditionViewControl::GetMyServantData(sid);
}

const ReadyFightingControl::Mercenary* ReadyFightingControl::GetGuildServantData(int64_t sid, int64_t rid) {
  return SelectCardsData::GetMercenary(sid, rid, ObservablePlayerGuild::kExpedition);
}

const ReadyFightingControl::Mercenary* ReadyFightingControl::GetSaveGuildServantData(int index) const {
  std::vector<int64_t> owners = Rids;
  std::erase(owners, 0);
  if (index >= std::min(std::ssize(owners), std::ssize(saveGuildSelects))) return nullptr;
  return CurrentUser().GetGuild().GetMercenaryServantBySvIDAndRoleID(saveGuildSelects[index], owners[index]);
}

bool ReadyFightingControl::IsExist(int64_t id, std::span<const int64_t> ids) { return std::ranges::count(ids, id) > 0; }

int ReadyFightingControl::GetIndex(int64_t id, std::span<const int64_t> ids) {
  return IsExist(id, ids) ? static_cast<int>(std::ranges::find(ids, id) - ids.begin()) : 0;
}

// The places

void ReadyFightingControl::ShowPlace(int place, bool isFound, const char* complaint) {
  if (place >= std::ssize(selects)) return;
  Show(selects[place]);
  if (!isFound) UtilLog::LogError(complaint);
}

// Hired servants stand behind the own ones, but not before the tenth place.
void ReadyFightingControl::Init() {
  constexpr int kFirstHired = ReadyCount - MercenaryCount;
  constexpr const char *kMissing = "没找到数据", *kWrong = "数据为空，不对";
  for (const Ref<ButtonEx>& place : selects) Hide(place);
  int place = 0;
  for (int64_t servant : GetServantIDs()) ShowPlace(place++, GetMyServantData(servant), kMissing);
  if (saveMySelects.empty()) UtilLog::Log("saveMySelects为null");
  for (int64_t servant : saveMySelects) ShowPlace(place++, GetMyServantData(servant), kMissing);
  place = std::max(place, kFirstHired);
  for (const Mercenary& hired : GetMercenaryServantIDs())
    ShowPlace(place++, GetGuildServantData(hired.ServantCardID, hired.RID), kMissing);
  if (saveGuildSelects.empty()) UtilLog::Log("saveGuildSelects为null");
  for (int i = 0; i < std::ssize(saveGuildSelects); ++i) ShowPlace(place++, GetSaveGuildServantData(i), kWrong);
  GoSelected();
}

void ReadyFightingControl::GoSelected() {
  currentState = ReadyState::Selected;
  Show(Step1);
  Hide(Step2);
  const auto& screen = SelectCardsController::current;
  if (!screen) return;
  SetText(screen->titleName, StaticText("SelectReadyCenter"));
  Show(screen->hpWidget);
  Show(screen->fightingWidget);
}

void ReadyFightingControl::GoSetting() {
  currentState = ReadyState::Setting;
  Hide(Step1);
  Show(Step2);
  for (const Ref<ButtonEx>& place : selects) {
    const auto servant = place->Owner()->Get<ServantInfos>();
    if (IsShown(place) && servant) Hide(servant->go);
  }
  const auto& screen = SelectCardsController::current;
  if (!screen) return;
  SetText(screen->titleName, StaticText("SelectedTeam"));
  Hide(screen->hpWidget);
  Hide(screen->fightingWidget);
}

// Picking

int ReadyFightingControl::Taken() const {
  return static_cast<int>(GetServantIDs().size() + GetMercenaryServantIDs().size() + save_sids.size());
}

int ReadyFightingControl::SelectServantCount() const { return std::max(0, ReadyCount - Taken()); }
int ReadyFightingControl::SelectMercenaryCount() const { return std::min(MercenaryCount, SelectServantCount()); }

void ReadyFightingControl::Refuse(const char* reason) {
  if (MyServantsInfo::current) MyServantsInfo::current->unSelectedUI();
  if (reason) Warn(reason);
}

void ReadyFightingControl::AddSaveServant(int64_t rid, int64_t sid, int64_t addTime) {
  if (IsExist(sid, save_sids)) {
    const int index = GetIndex(sid, save_sids);
    for (std::vector<int64_t>* list : {&save_rids, &save_sids, &save_times}) list->erase(list->begin() + index);
    return Refuse(nullptr);
  }
  if (rid != 0 && SelectMercenaryCount() < 1) return Refuse(GlobalErrorCode::BATTLE_SELECT_MERCENARY_OVER_MAX);
  if (rid == 0 && SelectServantCount() < 1) return Refuse(GlobalErrorCode::BATTLE_SELECT_SV_OVER_MAX);
  save_rids.push_back(rid);
  save_sids.push_back(sid);
  save_times.push_back(addTime);
}

void ReadyFightingControl::ConfirmAddServant() {
  Rids = save_rids;
  Sids = save_sids;
  Times = save_times;
  saveMySelects.clear();
  saveGuildSelects.clear();
  for (size_t i = 0; i < Sids.size(); ++i) (Rids[i] == 0 ? saveMySelects : saveGuildSelects).push_back(Sids[i]);
}

void ReadyFightingControl::OnConfirm() {
  argus.clear();
  for (int64_t servant : GetServantIDs()) argus.emplace_back(0, servant, 0);
  for (const Mercenary& hired : GetMercenaryServantIDs())
    argus.emplace_back(hired.RID, hired.ServantCardID, hired.AddTime);
  for (size_t i = 0; i < Sids.size(); ++i) argus.emplace_back(Rids[i], Sids[i], Times[i]);
}

void ReadyFightingControl::ClearSaveInfo(bool) {
  save_rids.clear();
  save_sids.clear();
  save_times.clear();
}

// Sending

void ReadyFightingControl::Continue() {
  if (!Sids.empty())
    return Ask(StaticText(GlobalErrorCode::ARE_YOU_SURE), StaticText("是否确认当前阵容"),
               {this, &ReadyFightingControl::Confirm});
  if (const auto& screen = SelectCardsController::current) screen->SelectServants();
}

void ReadyFightingControl::Confirm() {
  if (IsBusy()) return;
  if (argus.empty()) return GoSelected();
  const auto& screen = SelectCardsController::current;
  const auto guild = screen ? screen->Owner()->Get<HireMercenaryView>() : nullptr;
  if (guild) guild->ExecuteSelectBattleGroup({ObservablePlayerGuild::kExpedition, argus});
}

void ReadyFightingControl::Describe(engine::TypeInfo<ReadyFightingControl>& type) {
  FIELDS(selects);
  OPTIONALS(MyServantsBtn, GuildServantsBtn, ConfirmBtn, ReturnBtn, ContinueBtn, SettingBtn, Step1, Step2);
}

}  // namespace Tolvane::Mirel::View::Panel
