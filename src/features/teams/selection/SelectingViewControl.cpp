/*
 * Builds the list from which the team is picked and handles taps on its rows. SelectingViewInit
 * makes enough rows, fills the leading ones with mercenaries or trial servants and the rest with
 * the player's own. From then on a tapped row writes servant, owner and weapon into the
 * SelectCardsData shared with the screen, has the screen refresh its picks, and has the list cover
 * or uncover rows of the same servant. Rows take their marks from that data, so it must be current
 * before they are filled. The helpers dereference SelectCardsController::current unchecked, so the
 * list works only while that screen, its currentData and its currmode exist.
 */
#include "features/teams/selection/SelectingViewControl.h"

#include <algorithm>

#include "audio/CharacterVoice.h"
#include "battle/levels/expedition/ExpeditionMode.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextureWidget.h"
#include "features/teams/TeamTools.h"
#include "features/teams/selection/SelectCardsController.h"
#include "features/teams/selection/ServantPrefab.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/servants/ObservableServantWeapon.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using namespace TeamTools;
using namespace Mirel::Data::Entity;
using Mirel::Playmode::ModeType;
using Mirel::View::Panel::SelectCardsController;
using Mirel::View::Panel::SelectingViewControl;

namespace {

constexpr int kInGuild = 1;

SelectCardsController& Screen() { return *SelectCardsController::current; }
SelectCardsData& Team() { return *Screen().currentData; }
ModeType Type() { return Screen().currmode->GetModeType(); }

std::vector<std::shared_ptr<ObservableSingleServant>> OwnServantsInOrder() {
  auto servants = CurrentUser().GetServantInfo().GetAllUnlockSv();
  if (Type() == ModeType::debugNormal || Type() == ModeType::debugExpedition) return servants;
  // Level decides first, then star, then rank: level 50 with 3 stars comes before level 50 with 2
  // stars, whatever their ranks. Full ties keep the order of GetAllUnlockSv, so rows do not jump
  // between refills.
  std::ranges::stable_sort(servants, std::greater(),
                           [](const auto& each) { return std::tuple(each->Level(), each->Star(), each->Rank()); });
  return servants;
}

// With no list for the activity the span is empty, so callers can take its size without a null
// check. It only views the guild's list and must not be kept across changes to it.
std::span<const MercenaryServant> HiredForActivity() {
  const auto* hired = CurrentUser().GetGuild().GetHiredMercenaryListByMode(ObservablePlayerGuild::kActivityPlay);
  return hired ? *hired : std::span<const MercenaryServant>();
}

// A mercenary who is already hired keeps the leading rows even when the guild state is not
// kInGuild.
bool OffersMercenaries() {
  return Type() == ModeType::activity &&
         (CurrentUser().GetGuild().GuildState() == kInGuild || !HiredForActivity().empty());
}

// Expects an index below the leading count of SelectingViewInit. Without mercenaries that count is
// TrialCount, so each index has to name an entry of restrictedServants; with them, rows past the
// hired ones show the empty face.
void FillLeadingRow(ServantInfos& row, int index) {
  if (!OffersMercenaries()) {
    const ServantDataOnChallleage& trial = Team().restrictedServants[index];
    row.SetrRstrictServantInfo(trial.servantID, trial.level, trial.rank, trial.star, index, trial.wpLevel);
  } else if (index < std::ssize(HiredForActivity())) {
    row.SetMercenary(HiredForActivity()[index]);
  } else {
    row.SetNull();
  }
}

}  // namespace

// A row

void ServantInfos::Awake() {
  OnClick(Btn, {this, &ServantInfos::ServantOnClick});
  OnClick(mercenaryBtn, {this, [] { Screen().FreshData(); }});
  // While a cover is shown, its own handler answers the tap. ServantOnClick compares no owners, so
  // without the cover a tap on another owner's row would take the chosen servant out.
  OnClick(DisClickObj, {this, [] { Warn(GlobalErrorCode::BATTLE_ALREADY_IN_TEAM); }});
  OnClick(DisClickRestrictObj, {this, [] { Warn(GlobalErrorCode::BATTLE_TEAM_RESTRICT_SV_CANNOT_CHANGE); }});
}

void ServantInfos::SetServantInfo(const ObservableSingleServant& servant) {
  Fill(servant.ServantCardID(), 0, servant.Level(), servant.WeaponLevel());
  MarkAgainstTeam();
  // A trial servant already fills a place, so the player's own copy is covered, and any number
  // that MarkAgainstTeam has just shown is hidden again.
  if (std::ranges::count(Team().restrictedServants, id, &ServantDataOnChallleage::servantID) > 0) {
    Hide(go);
    Show(DisClickObj);
  }
  SetServantIcon(id, servant.Rank(), servant.Star(), servant.CurrentImage());
  SetUpImg(id);
}

void ServantInfos::SetMercenary(const MercenaryServant& servant) {
  Fill(servant.ServantCardID, servant.RID, servant.Level, servant.WeaponLevel);
  // Has to follow Fill, which clears the flag and hides MecenaryBg because the row may have shown
  // an own servant before.
  isMercenary = true;
  Show(MecenaryBg);
  MarkAgainstTeam();
  SetServantIcon(id, servant.Rank, servant.Star, servant.CurrentFashion);
}

void ServantInfos::SetrRstrictServantInfo(int64_t servantID, int level, int rank, int star, int index, int wpLevel) {
  Fill(servantID, 0, level, wpLevel);
  Show(DisClickRestrictObj);
  // Trial servants take the first places of the team, so the row's index is also the place: index
  // 0 shows number 1.
  MarkPlace(index);
  // Set after MarkPlace, which would otherwise leave the cancel sound on a servant who cannot be
  // taken out.
  Btn->sndType = UIBtnSoundType::error;
  SetServantIcon(id, rank, star, ServantCore::DefaultCurrentImage);
  SetUpImg(id);
}

void ServantInfos::SetNull() {
  id = 0;
  rid = 0;
  isMercenary = false;
  Show(isNull);
  for (const auto& part : {isExsit, MecenaryBg, upImg}) Hide(part);
}

// Rows are reused from one filling to the next, so every mark, cover and icon is first put back to
// its plain state. Callers add their own marks afterwards. An owner of 0 means the servant is not
// a mercenary.
void ServantInfos::Fill(int64_t servantID, int64_t owner, int level, int weaponLevel) {
  id = servantID;
  rid = owner;
  isMercenary = false;
  Show(isExsit);
  for (const auto& part : {isNull, MecenaryBg, upImg, changeBG, hpLabel}) Hide(part);
  Hide(DisClickObj);
  Hide(DisClickRestrictObj);
  Unmark();
  SetKey(Btn, id);
  SetText(nameLabel, NicknameOf(id));
  SetText(svLevel, std::to_string(level));
  SetText(wpLevel, std::to_string(weaponLevel));
}

// Needs the id and rid set by Fill. If the team has this servant from the same owner, the row gets
// its number; from another owner, it gets the cover. With 2 trial servants and the match at pick
// 1, the place is 3 and the number shown is 4.
void ServantInfos::MarkAgainstTeam() {
  const int pick = Team().FindPick(id);
  if (pick == SelectCardsData::kNoPick) return;
  if (Team().rids[pick] != rid) return Show(DisClickObj);
  MarkPlace(Team().TrialCount() + pick);
}

void ServantInfos::MarkPlace(int place) {
  Show(go);
  SetSpriteName(ChildAt<engine::Sprite>(go, 0), "Prepare_Standby_Number_" + std::to_string(place + 1));
  Btn->sndType = UIBtnSoundType::cancel;
}

void ServantInfos::Unmark() {
  Hide(go);
  Btn->sndType = UIBtnSoundType::click;
}

// Looks for the servant in the team before asking whether it is full, so that a chosen one can
// still be taken out of a full team.
void ServantInfos::ServantOnClick() {
  if (const int pick = Team().FindPick(id); pick != SelectCardsData::kNoPick) return TakeOut(pick);
  if (IsFull()) return Warn(GlobalErrorCode::SV__BATTLE_LISTIS_FULL);
  TakeIn(Team().FindFreePick());
}

bool ServantInfos::IsFull() const { return Team().FindFreePick() == SelectCardsData::kNoPick; }

void ServantInfos::TakeIn(int pick) {
  SelectCardsData& team = Team();
  team.servants[pick] = id;
  team.rids[pick] = rid;
  const MercenaryServant* hired = rid != 0 ? SelectCardsData::GetMercenaryWeaponData(id, rid) : nullptr;
  // A mercenary brings the weapon from the hire record. An own servant, or a record without a
  // weapon, gets the one the mode has selected for that servant.
  team.weapons[pick] = hired && hired->ServantWeapons ? hired->ServantWeapons->WeaponCardID()
                                                      : Screen().currmode->GetSelectedWeaponIdByServantCardId(id);
  MarkPlace(team.TrialCount() + pick);
  Screen().FreshPicks();
  Screen().selectingView->PlayAppearanceSound(id);
  Screen().selectingView->SetPrefabClose(id, rid);
}

void ServantInfos::TakeOut(int pick) {
  Team().ClearPick(pick);
  // Only an activity lists mercenaries, so only there can one servant have rows of two owners, one
  // of them covered by TakeIn.
  if (Type() == ModeType::activity) Screen().selectingView->SetPrefabOpen(id);
  Unmark();
  Screen().FreshPicks();
}

void ServantInfos::SetServantIcon(int64_t id, int rank, int star, int serial) {
  ServantPrefab::DrawPhoto(ChildAt<engine::TextureWidget>(IconWidget, 0), ChildAt<engine::TextureWidget>(IconWidget, 1),
                           id, serial);
  // The parameter hides the member of the same name, hence this->rank for the sprite.
  SetSpriteName(this->rank, UIUtil::GetServantRank(rank));
  for (int i = 0; i < stars->ChildCount(); ++i)
    SetSpriteName(ChildAt<engine::Sprite>(stars, i), i < star ? "star" : "star_empty");
}

void ServantInfos::SetUpImg(int64_t sid) { Show(upImg, Team().IsSpecialUpSv(sid)); }
void ServantInfos::SetSpecial() { Hide(DisClickObj); }
int ServantInfos::GetEnergy(int64_t id) { return Mirel::Playmode::ExpeditionMode::ExpeditionInfoStruct::GetEnergy(id); }

void ServantInfos::Describe(engine::TypeInfo<ServantInfos>& type) {
  FIELDS(isExsit, isNull, go, IconWidget, rank, stars);
  OPTIONALS(changeBG, hpLabel);
  FIELDS(MecenaryBg);
  OPTIONALS(upImg);
  FIELDS(Btn, mercenaryBtn, DisClickObj, DisClickRestrictObj);
  OPTIONALS(nameLabel);
  FIELDS(svLevel, wpLevel);
}

// The list

void SelectingViewControl::Awake() {
  UIPanelBase::Awake();
  current = this;
}

void SelectingViewControl::OpenPanel(UIDataPtr mData) {
  UIPanelBase::OpenPanel(std::move(mData));
  // Cleared here and not in SelectingViewInit, so that refilling the rows alone does not make
  // servants speak again.
  appearanceSoundList.clear();
  SelectingViewInit();
}

void SelectingViewControl::SelectingViewInit() {
  const auto own = OwnServantsInOrder();
  // Leading rows push the own servants down: with 2 trial servants and 10 own, 12 rows are asked
  // for and row 2 shows own[0].
  const int leading = OffersMercenaries() ? SelectCardsController::ActivityMercenaryCount : Team().TrialCount();
  if (!servantPrefab_)
    servantPrefab_ =
        AssetsManager::LoadResources("UI/Prefab/SelectFaghting/servantItem", AssetsManager::AssetsType::UIPrefab);
  const Ref<SceneObject> grid = servantGrid->Owner();
  CreatePrefab(grid, leading + static_cast<int>(own.size()), grid->ChildCount(), servantPrefab_);

  // Fetched only after CreatePrefab has brought the rows to the wanted number, as own[i - leading]
  // relies on that number.
  const auto rows = Rows();
  for (int i = 0; i < std::ssize(rows); ++i) {
    if (i < leading)
      FillLeadingRow(*rows[i], i);
    else
      rows[i]->SetServantInfo(*own[i - leading]);
  }
  servantGrid->Reposition();
  scroll->UpdateBars(true);
  scroll->RestrictWithinBounds(true);  // the last level may have brought more rows
}

std::vector<Ref<ServantInfos>> SelectingViewControl::Rows() const {
  return servantGrid->Owner()->GetAllInChildren<ServantInfos>();
}

// A servant put in, taken out and put in again speaks only the first time.
void SelectingViewControl::PlayAppearanceSound(int64_t svID) {
  using Core::Manager::Audio::CharacterVoice;
  if (std::ranges::count(appearanceSoundList, svID) > 0) return;
  CharacterVoice::GetInstance().PlayCV(svID, CharacterVoice::CVEventType::CV_TYPE_APPEARANCE, -1, -1, false, false);
  appearanceSoundList.push_back(svID);
}

// The row that was tapped has the same rid and stays free, so that a second tap can take the
// servant out.
void SelectingViewControl::SetPrefabClose(int64_t svID, int64_t rid) {
  for (const auto& row : Rows()) {
    if (row->id == svID && row->rid != rid) Show(row->DisClickObj);
  }
}

// Needs no owner: once the pick is cleared, the servant may be chosen from any of its rows.
void SelectingViewControl::SetPrefabOpen(int64_t svID) {
  for (const auto& row : Rows()) {
    if (row->id == svID) row->SetSpecial();
  }
}

void SelectingViewControl::Describe(engine::TypeInfo<SelectingViewControl>& type) { FIELDS(scroll, servantGrid); }

}  // namespace Tolvane
