#include "features/guild/mercenaries/GuildMercenaryControl.h"

#include "config/TypeCsvInstallation.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "features/guild/GuildInfoHelper.h"
#include "features/guild/GuildWindow.h"
#include "features/guild/mercenaries/GuildMercenaryServantInfo.h"
#include "features/guild/mercenaries/GuildMyServantInfo.h"
#include "features/teams/selection/OwnServantControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

// By level, stars and rank.
constexpr auto kStrength = [](const auto& servant) {
  return std::tuple(servant->Level(), servant->Star(), servant->Rank());
};

}  // namespace

void GuildMercenaryControl::Awake() {
  using Self = GuildMercenaryControl;
  UIPanelBase::Awake();
  current = this;
  placePrefab_ = AssetsManager::LoadResources("UI/Prefab/Guild/LendingPlace", AssetsType::UIPrefab);
  servantPrefab_ = AssetsManager::LoadResources("UI/Prefab/Guild/GuildMyServantItem", AssetsType::UIPrefab);
  servantMercenaryPrefab_ =
      AssetsManager::LoadResources("UI/Prefab/Guild/GuildMercenaryServantItem", AssetsType::UIPrefab);
  OnClick(servantsBtn, {this, &Self::OpenMercenaryServants});
  OnClick(servantsOwnBtn, {this, &Self::DrawSelectedServants});
  OnClick(cannelBtn, {this, [this] { selectMyServantPanel->Close(); }});
  OnClick(confirmBtn, {this, &Self::Confirm});
}

void GuildMercenaryControl::OpenPanel(UIDataPtr mData) {
  UIPanelBase::OpenPanel(std::move(mData));
  selectMyServantPanel->Close();
  DrawSelectedServants();
  view->ExecuteFreshMercenariesList();  // ends in ShowPlaces
}

GuildMercenaryManagerViewModel& GuildMercenaryControl::Guild() const { return view->Model(); }

void GuildMercenaryControl::ShowPage(bool isOwn) {
  (isOwn ? servantsOwnBtn : servantsBtn)->Owner()->Get<engine::Toggle>()->SetValue(true);
  Show(OwnListPanel, isOwn);
  Show(GuildListPanel, !isOwn);
}

// His places

void GuildMercenaryControl::DrawSelectedServants() {
  ResetGolidValue();
  ShowPage(true);
  std::vector lent(Guild().OwnServants.begin(), Guild().OwnServants.end());
  std::ranges::stable_sort(lent, {}, [](const Servant& servant) { return servant->AddTime(); });
  AddPlaces();
  for (int i = 0; i < std::ssize(boxs); ++i) {
    if (i >= Guild().MaxSvNum)
      boxs[i]->LockUI();
    else if (i < std::ssize(lent))
      boxs[i]->IsExistUI(*lent[i]);
    else
      boxs[i]->IsNullUI();
  }
}

// A guild may allow more than the template has.
void GuildMercenaryControl::AddPlaces() {
  const Ref<SceneObject> grid = boxs.front()->Owner()->Parent();
  while (std::ssize(boxs) < Guild().MaxSvNum)
    boxs.push_back(engine::AddChild(grid, placePrefab_)->Get<OwnServantControl>());
  grid->Get<engine::Grid>()->Reposition();
}

void GuildMercenaryControl::ResetGolidValue() {
  const TypeCsvInstallation* row = Data::Entity::GuildInfoHelper::GetInstance().GetGuildLevelCsv();
  int64_t left = row ? row->mercenary_rewards_use_upper_limit_daily : 0;
  for (const Servant& servant : Guild().OwnServants) left -= servant->EmployDailyProfit();
  SetText(goldValue, Grouped(left));
}

void GuildMercenaryControl::RemoveServant(int64_t id) {
  if (!IsBusy()) view->ExecuteRemoveSv(id);
}

void GuildMercenaryControl::GetReward() {
  const int64_t coins = Guild().RemoveMercenaryReward, gold = Guild().RemoveMecGoldReward;
  if (!IsBusy() && (coins > 0 || gold > 0)) GetAwardsPanel::ShowGuildServantReward(coins, gold);
}

// The guild's servants

void GuildMercenaryControl::OpenMercenaryServants() {
  ShowPage(false);
  std::vector servants(Guild().Servants.begin(), Guild().Servants.end());
  std::ranges::stable_sort(servants, std::greater(), kStrength);
  CreatePrefab(mercenaryGrid, static_cast<int>(servants.size()), mercenaryGrid->ChildCount(), servantMercenaryPrefab_);
  for (int i = 0; i < std::ssize(servants); ++i)
    mercenaryGrid->Child(i)->Get<GuildMercenaryServantInfo>()->SetServantInfo(*servants[i]);
  mercenaryScroll->ResetPosition();
}

// The picker

int GuildMercenaryControl::ServantNum() const { return Guild().MaxSvNum - Guild().OwnServants.Count(); }

bool GuildMercenaryControl::IsLent(int64_t servant) const {
  return std::ranges::any_of(Guild().OwnServants, [=](const Servant& each) { return each->ID() == servant; });
}

int64_t GuildMercenaryControl::ChosenWeapon(int64_t servant) const {
  for (const Servant& each : Guild().OwnServants) {
    if (each->ID() == servant) return each->WeaponCardID();
  }
  const auto place = std::ranges::find(selectID, servant);
  return place == selectID.end() ? 0 : selectWPID[place - selectID.begin()];
}

void GuildMercenaryControl::OpenMyServantList() {
  EmptyChoice();
  selectMyServantPanel->OpenPanel(nullptr);
  BindMyServants();
  myScroll->ResetPosition();
}

void GuildMercenaryControl::BindMyServants() {
  auto servants = CurrentUser().GetServantInfo().GetAllUnlockSv();
  std::ranges::stable_sort(servants, std::greater(), kStrength);
  CreatePrefab(myGrid, static_cast<int>(servants.size()), myGrid->ChildCount(), servantPrefab_);
  for (int i = 0; i < std::ssize(servants); ++i)
    myGrid->Child(i)->Get<GuildMyServantInfo>()->SetMyServantInfo(*servants[i]);
}

void GuildMercenaryControl::SaveSelectID(int64_t _id, int64_t _wp, bool isClickServant) {
  if (ServantNum() < 1) return UtilLog::LogError("应该到不了这里");
  if (IsLent(_id)) return Warn(GlobalErrorCode::GUILD_ALREADY_CHOOSE);
  if (!isClickServant && _wp == 0) return Warn(GlobalErrorCode::GUILD_NOT_GAIN_WEAPON);

  const auto place = std::ranges::find(selectID, _id);
  if (place == selectID.end()) {
    if (std::ssize(selectID) >= ServantNum()) return Warn(GlobalErrorCode::GUILD_CHOOSE_OVER_MAX);
    selectID.push_back(_id);
    selectWPID.push_back(_wp);
  } else if (isClickServant || ChosenWeapon(_id) == _wp) {
    Drop(_id);
  } else {
    selectWPID[place - selectID.begin()] = _wp;
  }
  MarkChosen();
}

void GuildMercenaryControl::Drop(int64_t servant) {
  const auto place = std::ranges::find(selectID, servant) - selectID.begin();
  selectID.erase(selectID.begin() + place);
  selectWPID.erase(selectWPID.begin() + place);
}

void GuildMercenaryControl::MarkChosen() {
  for (const auto& card : myGrid->GetAllInChildren<GuildMyServantInfo>()) card->MarkChosen();
}

void GuildMercenaryControl::Confirm() {
  if (selectID.empty()) return Warn(GlobalErrorCode::GUILD_NEED_CHOOSE_SV);
  AddServant();
  selectMyServantPanel->Close();
  EmptyChoice();
}

void GuildMercenaryControl::AddServant() {
  if (!IsBusy()) view->ExecuteAddSv({.Servants = selectID, .Weapons = selectWPID});
}

void GuildMercenaryControl::EmptyChoice() {
  selectID.clear();
  selectWPID.clear();
}

void GuildMercenaryControl::Describe(engine::TypeInfo<GuildMercenaryControl>& type) {
  FIELDS(view, servantsBtn, servantsOwnBtn, GuildListPanel, OwnListPanel, mercenaryScroll, mercenaryGrid, boxs,
         goldValue, selectMyServantPanel, myScroll, myGrid, cannelBtn, confirmBtn);
}

}  // namespace Tolvane::Mirel::View::Panel

namespace Tolvane {

using Mirel::View::Panel::GuildMercenaryControl;

void GuildMercenaryManagerView::Bind(GuildMercenaryManagerViewModel& vm) {
  using Self = GuildMercenaryManagerView;
  Executed(vm.FinishFresh, {this, &Self::ShowPlaces});
  Executed(vm.FinishAdd, {this, &Self::ShowPlaces});
  Executed(vm.FinishRemove, {this, &Self::FinishRemoveExecuted});
}

// On the page that the player has turned to meanwhile.
void GuildMercenaryManagerView::ShowPlaces() {
  const Ref<GuildMercenaryControl>& tab = GuildMercenaryControl::current;
  if (!tab || Model().OpResult != 0) return;
  ScreenTools::IsShown(tab->GuildListPanel) ? tab->OpenMercenaryServants() : tab->DrawSelectedServants();
}

void GuildMercenaryManagerView::FinishRemoveExecuted() {
  if (!GuildMercenaryControl::current || Model().OpResult != 0) return;
  UtilLog::Log("移除回调");
  ShowPlaces();
  GuildMercenaryControl::current->GetReward();
}

}  // namespace Tolvane
