/*
 * Fills and runs a list of servants to choose from, and the cards in it. Either OpenPanel overload
 * goes through Begin, which sets `myState`; that state later decides whether OnConfirm and
 * ClosePanel deal with the expedition's team or with the guild's lending panel. A tapped card
 * reports its servant to ReadyFightingControl, which holds the picks, and this list asks it who is
 * already taken or chosen. Both partners are reached through their `current`, which may be empty,
 * so it is tested before use. Confirming hands the choice over first and closes afterwards,
 * because closing clears the picks.
 */
#include "features/teams/retired/SelectMercenarySvControl.h"

#include <tuple>

#include "battle/skills/targets/Utils.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "features/guild/mercenaries/GuildMercenaryControl.h"
#include "features/teams/hired/MyServantsInfoExpedition.h"
#include "features/teams/retired/ReadyFightingControl.h"
#include "model/servants/ObservableSingleServant.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::GuildMercenaryControl;
using Mirel::View::Panel::ReadyFightingControl;

// A card

void MyServantsInfo::Awake() {
  // MyState is read at the tap, so a card that has been filled again acts on its latest state.
  OnClick(Btn, {this, [this] { ServantOnClick(MyState); }});
  OnClick(WeaponBtn, {this, &MyServantsInfo::WeaponClick});
}

// Keeps the owner and the time of the entry beside the servant, since ServantOnClick must hand all
// three to the team.
void MyServantsInfo::SetInfo(const GuildMercenarySv& servant, int64_t wpID, SelectMercenary state, bool isClick) {
  sID = servant.ID();
  rID = servant.User();
  addTime = servant.AddTime();
  SetInfoBase(sID, wpID, servant.Level(), servant.Rank(), servant.Star(), state, isClick);
}

// Fills the card for both states. For the expedition the name is a fixed text with the servant's
// number, and the card is shown in any case; for the guild it is his nickname, and a servant
// already lent is hidden.
void MyServantsInfo::SetInfoBase(int64_t svID, int64_t wpID, int level, int rankLevel, int starCount,
                                 SelectMercenary state, bool isClick) {
  const bool isFighting = state == SelectMercenary::fighting;
  const auto& guild = GuildMercenaryControl::current;
  canClick = isClick;
  MyState = state;
  servantID = svID;
  SetText(Level, fmt::format("Lv.{}", level));
  SetText(Name, isFighting ? StaticText("SelectSVPerson") + std::to_string(svID) : NicknameOf(svID));
  Show(Owner(), isFighting || !guild || !guild->IsLent(svID));
  // With its collider off the weapon button takes no taps, so in the expedition's list the weapon
  // can be looked at but not changed.
  if (const auto touch = WeaponBtn ? WeaponBtn->Owner()->Get<engine::BoxCollider>() : nullptr)
    touch->SetEnabled(!isFighting);
  if (const TypeCsvServantClient* row = ServantClientOf(svID)) SetIcon(SVIcon, row->head);
  SetSpriteName(SVRankBg, UIUtil::SetRankSprite(rankLevel));
  if (const auto* weapon = NeededRow(&ManagerCsv::GetServantWeapon, wpID)) {
    SetIcon(WPIcon, weapon->weapon_icon);
    SetSpriteName(WPRankBg, UIUtil::GetWeaponRare(weapon->weapon_rare));
    FitSprite(WPRare, UIUtil::GetWeaponRareSR(weapon->weapon_rare));
    SetSpriteName(WPType, UIUtil::GetWeaponType(weapon->weapon_type));
  }
  SetRank(rankLevel);
  SetStar(starCount);
  // Filling a card takes its mark away, so SelectedUI has to come after SetInfo, as it does in
  // BindGuildMercenaryServants.
  unSelectedUI();
}

// The rank sets two things: how many strips are shown, and their colour. With two strips and tier
// 2, children 0 and 1 are shown in the second colour, green, and the others are hidden. No strips
// hides the whole row.
void MyServantsInfo::SetRank(int level) {
  static constexpr Color kTiers[] = {{1, 1, 1, 1},
                                     {0.5294118f, 1, 0.4117647f, 1},
                                     {0.33333334f, 0.64705884f, 1, 1},
                                     {1, 0.39215687f, 0.92156863f, 1},
                                     {1, 0.84313726f, 0.33333334f, 1}};
  const int strips = Utils::GetRankStripNum(level);
  const int tier = UIUtil::GetSpriteColorRank(level);
  Show(rank, strips > 0);
  for (int i = 0; rank && i < rank->ChildCount(); ++i) {
    Show(rank->Child(i), i < strips);
    // Tiers count from 1 and the table from 0. A tier outside the table leaves the tint as it was.
    if (tier >= 1 && tier <= static_cast<int>(std::size(kTiers)))
      SetTint(rank->Child(i)->Get<engine::Widget>(), kTiers[tier - 1]);
  }
}

// Row n - 1 of the table holds the places for n stars, so that each number of stars has its own
// arrangement. Level 3 with five stars at hand shows children 0 to 2 at (0, 0), (23, 7) and (-23,
// 7) and hides the other two.
void MyServantsInfo::SetStar(int level) {
  constexpr int kMost = 5;
  static constexpr Vec2 kPlaces[kMost][kMost] = {{{0, 0}},
                                                 {{10, 5}, {-10, 5}},
                                                 {{0, 0}, {23, 7}, {-23, 7}},
                                                 {{-10, 5}, {10, 5}, {-30, 13}, {30, 13}},
                                                 {{0, 1}, {-23, 7}, {23, 7}, {-42, 20}, {42, 20}}};
  const int stars = star ? std::min(star->ChildCount(), Constants::Number("CHARACTER_MAX_STAR")) : 0;
  // Held to kMost because the table has no further rows. At level 0 the second loop does not run,
  // so the row before the first is never read.
  const int shown = std::min({level, stars, kMost});
  for (int i = 0; i < stars; ++i) Show(star->Child(i), i < level);
  for (int i = 0; i < shown; ++i) Place(star->Child(i), kPlaces[shown - 1][i]);
}

// In the guild state a tap ends before `current` changes. For the expedition it marks the card,
// lets the list be confirmed and passes the pick to the team.
void MyServantsInfo::ServantOnClick(SelectMercenary state) {
  if (!canClick) return UtilLog::Log("不可点击");
  if (state == SelectMercenary::guild) return;
  current = this;
  SelectedUI();
  // The card holds no link to its list and looks for it among its parents. Outside such a list the
  // pick still reaches the team.
  if (const auto list = Owner()->GetInParents<Mirel::View::Panel::SelectMercenarySvControl>()) list->SetConfirmBtn();
  if (const auto& team = ReadyFightingControl::current) team->AddSaveServant(rID, sID, addTime);
}

// The guild panel keeps servants and weapons in two lists with a common index, so the weapon goes
// where the servant was found. If he is not chosen there, the card alone remembers it.
void MyServantsInfo::SaveIDS(int64_t wp) {
  weaponID = wp;
  const auto& guild = GuildMercenaryControl::current;
  if (!guild) return;
  const auto chosen = std::ranges::find(guild->selectID, servantID);
  if (chosen != guild->selectID.end()) guild->selectWPID[chosen - guild->selectID.begin()] = wp;
}

void MyServantsInfo::SelectedUI() { Show(selectIcon); }
void MyServantsInfo::unSelectedUI() { Hide(selectIcon); }

void MyServantsInfo::Describe(engine::TypeInfo<MyServantsInfo>& type) {
  OPTIONALS(Level, Name, star, rank, selectIcon, SVIcon, SVRankBg, WPIcon, WPRankBg, WPRare, WPType, WeaponBtn, Btn);
}

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// The list

void SelectMercenarySvControl::Awake() {
  UIPanelBase::Awake();
  OnClick(returnBtn, {this, &SelectMercenarySvControl::ReturnView});
  OnClick(confirmBtn, {this, &SelectMercenarySvControl::OnConfirm});
  OnClick(disConfirmBtn, {this, &SelectMercenarySvControl::OnDisConfirm});
  if (sortPanel) sortPanel->onSortMercenaries = {this, &SelectMercenarySvControl::ReFreshSortList};
}

// The greyed button comes first, because filling the list may swap it for the real one when
// somebody is already picked. Setting `myState` here matters to the end: OnConfirm and ClosePanel
// go by it.
void SelectMercenarySvControl::Begin(SelectMercenary state, bool isOwnTeam) {
  SetDisConfirmBtn();
  OpenPanel(nullptr);
  myState = state;
  Show(scrollExpediton, isOwnTeam);
  Show(scroll, !isOwnTeam);
}

// Lists the player's own servants. The pointers in MyList do not own them, and none may be null,
// since the filter reads each one.
void SelectMercenarySvControl::OpenPanel(const std::vector<const Own*>& MyServantList, Ref<SceneObject> servantPrefab,
                                         SelectMercenary state) {
  const bool isFighting = state == SelectMercenary::fighting;
  Begin(state, isFighting);
  MyList = MyServantList;
  std::erase_if(MyList, [](const Own* servant) { return !servant->IsExist(); });
  // Highest level first, then stars, then rank: level 60 with 4 stars stands before level 60 with
  // 3, whatever their ranks. Full ties keep the order they came in.
  std::ranges::stable_sort(MyList, std::greater(), [](const Own* servant) {
    return std::tuple(servant->Level(), servant->Star(), servant->Rank());
  });
  // The expedition has its own cell and grid, so the prefab passed in counts in the guild state
  // alone.
  if (isFighting)
    servantPrefab = AssetsManager::LoadResources("UI/Prefab/SelectMercenarySv/selectServantItem", AssetsType::UIPrefab);
  const Ref<engine::Grid>& cells = isFighting ? gridSpecial : grid;
  CreatePrefab(cells->Owner(), static_cast<int>(MyList.size()), cells->Owner()->ChildCount(), servantPrefab);
  // Cell i belongs to MyList[i], so the cells must be there before this loop. In the guild state
  // they are not filled here.
  for (int i = 0; isFighting && i < std::ssize(MyList); ++i) {
    const Ref<SceneObject> cell = cells->Owner()->Child(i);
    const int64_t servant = MyList[i]->ServantCardID();
    if (const auto card = cell->Get<MyServantsInfoExpedition>()) card->SetInfo(*MyList[i]);
    // One who is in the team, or whose twin was picked from the guild, is hidden. One picked from
    // this list stays in sight and makes it confirmable at once.
    Show(cell, !IsExistMyServant(servant));
    if (IsSaveMyServant(servant)) SetConfirmBtn();
  }
  cells->Reposition();
  if (bar) bar->SetValue(0);
  Hide(sortPanel);
}

void SelectMercenarySvControl::OpenPanel(const std::vector<Servant>& guildServants, SelectMercenary state) {
  Begin(state, false);
  MyGuildList = guildServants;
  Show(sortPanel);
  // Must come before the refresh, which reads the sort panel's current choice.
  if (sortPanel) sortPanel->Init();
  ReFreshSortList();
}

// Also runs when the player changes the sorting. The cells are then filled anew from the reordered
// list, in the state the panel was opened with.
void SelectMercenarySvControl::ReFreshSortList() {
  if (sortPanel) MyGuildList = GetList(std::move(MyGuildList), sortPanel->currentSortSelect);
  if (!ServantPrefab)
    ServantPrefab = AssetsManager::LoadResources("UI/Prefab/Guild/GuildServantItem", AssetsType::UIPrefab);
  CreatePrefab(grid->Owner(), static_cast<int>(MyGuildList.size()), grid->Owner()->ChildCount(), ServantPrefab);
  BindGuildMercenaryServants(myState);
  if (bar) bar->SetValue(0);
}

// Sorts from high to low, and a stable sort keeps the earlier order among equals. Take servant 7
// at level 40, 3 at level 50 and 9 at level 40: by Id they stand 9, 7, 3, and by Level after that
// 3, 9, 7. Another choice leaves the list as it is.
std::vector<SelectMercenarySvControl::Servant> SelectMercenarySvControl::GetList(
    std::vector<Servant> arrs, SelectSortingControl::SortSelectMercenary sort) {
  using enum SelectSortingControl::SortSelectMercenary;
  if (sort == Id) std::ranges::stable_sort(arrs, std::greater(), [](const Servant& each) { return each->ID(); });
  if (sort == Level) std::ranges::stable_sort(arrs, std::greater(), [](const Servant& each) { return each->Level(); });
  if (sort == Default)
    std::ranges::stable_sort(arrs, std::greater(),
                             [](const Servant& each) { return std::tuple(each->Level(), each->Star(), each->Rank()); });
  return arrs;
}

// Pairs card i with entry i, so it has to follow CreatePrefab and be run again after each sorting.
// SetInfo goes first, since it resets both the card's visibility and its mark.
void SelectMercenarySvControl::BindGuildMercenaryServants(SelectMercenary state) {
  for (int i = 0; i < std::ssize(MyGuildList); ++i) {
    const auto card = grid->Owner()->Child(i)->Get<MyServantsInfo>();
    if (!card) continue;
    const GuildMercenarySv& servant = *MyGuildList[i];
    card->SetInfo(servant, servant.WeaponCardID(), state, true);
    // Lending has nothing to do with the expedition's team, so the card is hidden for the
    // expedition alone.
    if (state == SelectMercenary::fighting && IsExistGuildServant(servant.ID())) Hide(card);
    if (!IsSaveGuildServant(servant.ID(), servant.User())) continue;
    card->SelectedUI();
    SetConfirmBtn();
  }
  grid->Reposition();
}

// Who is taken

namespace {

bool IsInTeam(int64_t id) {
  const auto hired = ReadyFightingControl::GetMercenaryServantIDs();
  return ReadyFightingControl::IsExist(id, ReadyFightingControl::GetServantIDs()) ||
         std::ranges::find(hired, id, &Data::Entity::MercenaryServant::ServantCardID) != hired.end();
}

// The member pointer names which of the team's pick lists to search. Without a team nobody is
// picked.
bool IsAmong(int64_t id, std::vector<int64_t> ReadyFightingControl::* picks) {
  const auto& team = ReadyFightingControl::current;
  return team && ReadyFightingControl::IsExist(id, (*team).*picks);
}

}  // namespace

// Looks at the picks from the other list, as IsExistGuildServant does the other way round. If
// servant 105 is picked from the guild, the player's own 105 is barred, so the same servant cannot
// be taken twice.
bool SelectMercenarySvControl::IsExistMyServant(int64_t id) {
  return IsInTeam(id) || IsAmong(id, &ReadyFightingControl::saveGuildSelects);
}

bool SelectMercenarySvControl::IsExistGuildServant(int64_t id) {
  return IsInTeam(id) || IsAmong(id, &ReadyFightingControl::saveMySelects);
}

bool SelectMercenarySvControl::IsSaveMyServant(int64_t sid) {
  return IsAmong(sid, &ReadyFightingControl::saveMySelects);
}

// Owner and servant must both match, as two members may offer the same servant. Owner 0 is the
// player himself and so never a hired one. Sids and Rids share an index and must be equally long.
bool SelectMercenarySvControl::IsSaveGuildServant(int64_t sid, int64_t rid) {
  const auto& team = ReadyFightingControl::current;
  if (!team || rid == 0) return false;
  for (size_t i = 0; i < team->Sids.size(); ++i) {
    if (team->Sids[i] == sid && team->Rids[i] == rid) return true;
  }
  return false;
}

// The buttons

void SelectMercenarySvControl::SetConfirmBtn() {
  Show(confirmBtn);
  Hide(disConfirmBtn);
}

void SelectMercenarySvControl::SetDisConfirmBtn() {
  Hide(confirmBtn);
  Show(disConfirmBtn);
}

// The team first takes over the picks, then writes itself out, and after that is set up again and
// moves on to its next step. All this comes before ClosePanel, which clears the picks; in the
// guild state too, AddServant needs the selection that closing empties.
void SelectMercenarySvControl::OnConfirm() {
  const auto& team = ReadyFightingControl::current;
  const auto& guild = GuildMercenaryControl::current;
  if (myState == SelectMercenary::fighting && team) {
    team->ConfirmAddServant();
    team->OnConfirm();
    team->Init();
    team->GoSetting();
    // ClosePanel passes this on to ClearSaveInfo, so it has to be set before closing.
    isInit = false;
  }
  if (myState == SelectMercenary::guild && guild) guild->AddServant();
  ClosePanel({});
}

void SelectMercenarySvControl::OnDisConfirm() { Warn(GlobalErrorCode::BATTLE_NEED_SELECT_MERCENARY_SV); }

// Differs from confirming in the flag alone, which tells ClearSaveInfo that the player left
// without a choice.
void SelectMercenarySvControl::ReturnView() {
  isInit = true;
  ClosePanel({});
}

// Clearing happens here, so it covers both ways out. The guild's two lists are emptied together,
// which keeps their common index true.
void SelectMercenarySvControl::ClosePanel(Function action) {
  UIPanelBase::ClosePanel(std::move(action));
  const auto& team = ReadyFightingControl::current;
  const auto& guild = GuildMercenaryControl::current;
  if (myState == SelectMercenary::fighting && team) team->ClearSaveInfo(isInit);
  if (myState == SelectMercenary::guild && guild) {
    guild->selectID.clear();
    guild->selectWPID.clear();
  }
}

void SelectMercenarySvControl::Describe(engine::TypeInfo<SelectMercenarySvControl>& type) {
  OPTIONALS(confirmBtn, disConfirmBtn, returnBtn, grid, gridSpecial, scroll, scrollExpediton, bar, sortPanel);
}

}  // namespace Tolvane::Mirel::View::Panel
