#include "features/teams/selection/SelectCardsData.h"

#include <algorithm>

#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/levels/modes/ChallengeModes.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvCampCombat.h"
#include "config/TypeCsvChallenge.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvSpell.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/teams/TeamTools.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Playmode;

namespace {

constexpr int64_t kLockedPlace = -1;  // as a servant id of the challenge table
constexpr int kCampServants = 10;
constexpr int kOutfitAttributes = 3;
constexpr int kAnyAttribute = -1, kHpAttribute = 1;

bool Contains(const auto& ids, int64_t id) { return std::ranges::find(ids, id) != ids.end(); }

// What the spell of the hero's outfit adds at the player's level.
int OutfitBonus(int attribute) {
  const TypeCsvFashion* outfit = GameTables().GetFashion(CurrentUser().FashionID());
  const TypeCsvSpell* spell = outfit && outfit->spell != 0 ? GameTables().GetSpell(outfit->spell) : nullptr;
  if (!spell || spell->is_attribute_type != 1) return 0;
  int bonus = 0;
  for (int i = 1; i <= kOutfitAttributes; ++i) {
    const int type = spell->attribute_type(i);
    if (type == 0 || (attribute != kAnyAttribute && type != attribute)) continue;
    const int64_t growth = int64_t{spell->attribute_grow_value(i)} * CurrentPlayer().Level();
    bonus = GMath::Sum(bonus, spell->attribute_init_value(i) + growth);
  }
  return bonus;
}

bool IsChosenCamp(const TypeCsvCampCombat& camp) {
  for (const auto& [type, serial] : CurrentPlayer().UserGameCamp()) {
    if (type == camp.camp_combat_type) return serial == camp.camp_serial;
  }
  return false;
}

}  // namespace

std::unique_ptr<SelectCardsData> SelectCardsData::For(Mode& mode) {
  switch (mode.GetModeType()) {
    case ModeType::expediton:
    case ModeType::debugExpedition:
      return std::make_unique<SelectExpeditionData>(mode);
    case ModeType::activity:
      return std::make_unique<SelectActivityData>(mode);
    case ModeType::challenge:
      return std::make_unique<SelectChallengeData>(mode);
    default:
      return std::make_unique<SelectNormalData>(mode);
  }
}

// Building

void SelectCardsData::GetSelectData() {
  AddRestrictedServants();
  if (Mirel::Guide::GuideLessonExecutor::GetInstance().IsEnableReadSelectedSvCache()) {
    servants = currmode->GetSelectedSvCardIDArr();
    rids = currmode->GetSelectedSvBelongToRoleArr();
    weapons = currmode->GetSelectedWpCardIDArr();
  }
  for (int pick = 0; pick < SelectCount; ++pick) {
    const int place = TrialCount() + pick;
    if (place >= SelectCount || !canSelect[place]) ClearPick(pick);
  }
  InitspecialUpSvLists();
  showProperty = !IsRestrict();
}

void SelectCardsData::AddRestrictedServants() {
  const int64_t id = currmode->GetRestrictID();
  UtilLog::Log("instanceID={}", id);
  if (id == 0) return;
  const TypeCsvChallenge* row = GameTables().GetChallenge(id);
  if (!row) return UtilLog::Log("缺少数据instanceID={}", id);

  for (int place = 0; place < SelectCount; ++place) {
    const int64_t servant = row->servant_id(place + 1);
    if (servant == 0) {
      if (place == 0) UtilLog::LogError("数据错误{}", id);
    } else if (servant != kLockedPlace) {
      restrictedServants.push_back({servant, row->servant_weapon_id(place + 1), row->servant_star, row->servant_level,
                                    row->servant_rank, row->servant_weapon, row->servant_weapon_promote});
    } else if (place == 0) {
      UtilLog::LogError("id=-1 第一个就不让选肯定是错的，但是为了能玩还是让它能选");
    } else {
      canSelect[place] = false;
      UtilLog::Log("id=-1{}", id);
    }
  }
}

void SelectCardsData::InitspecialUpSvLists() {
  if (CurrentPlayer().UserGameCamp().empty()) UtilLog::Log("dictionary is null");
  const TypeCsvInstance* level = GameTables().GetInstance(currmode->GetInstanceID());
  if (!level) return UtilLog::LogError("data is error");
  if (level->camp_combat_type != 0) {
    for (const TypeCsvCampCombat* camp : GameTables().GetCampCombatAll()) {
      if (camp->camp_combat_type != level->camp_combat_type || !IsChosenCamp(*camp)) continue;
      for (int i = 1; i <= kCampServants; ++i) specialUpSvLists.push_back(camp->servant_id(i));
    }
  }
  std::erase(specialUpSvLists, 0);
  if (specialUpSvLists.empty()) UtilLog::Log("specialUpSvLists.count=0");
}

void SelectCardsData::ClearUnlessHired(int pick, int hireMode) {
  if (GetMercenary(servants[pick], rids[pick], hireMode)) return;
  UtilLog::LogError("mercenary=null");
  Dismiss(pick);
}

void SelectCardsData::Dismiss(int pick) {
  const bool isHeld = servants[pick] != 0;
  ClearPick(pick);
  if (isHeld) currmode->SelectCards(servants, rids);  // or he would fight unseen
}

// Places and picks

int SelectCardsData::PickAt(int place) const { return place < TrialCount() ? kNoPick : place - TrialCount(); }

int SelectCardsData::FindPick(int64_t servantID) const {
  const auto found = std::ranges::find(servants, servantID);
  return found == servants.end() ? kNoPick : static_cast<int>(found - servants.begin());
}

int SelectCardsData::FindFreePick() const {
  for (int place = TrialCount(); place < SelectCount; ++place) {
    const int pick = PickAt(place);
    if (pick != kNoPick && canSelect[place] && servants[pick] == 0) return pick;
  }
  return kNoPick;
}

void SelectCardsData::ClearPick(int pick) {
  servants[pick] = 0;
  weapons[pick] = 0;
  rids[pick] = 0;
}

int SelectCardsData::PickCount() const { return SelectCount - static_cast<int>(std::ranges::count(servants, 0)); }

bool SelectCardsData::IsFull() const { return PickCount() + TrialCount() >= std::ranges::count(canSelect, true); }

bool SelectCardsData::IsOtherServant() const {
  return PickCount() < std::ssize(CurrentUser().GetServantInfo().GetAllUnlockSv());
}

bool SelectCardsData::IsRestrict(const Mode& mode) {
  return mode.GetModeType() != ModeType::debugExpedition && mode.GetRestrictID() != 0;
}

bool SelectCardsData::IsSpecialUpSv(int64_t _sid) const { return Contains(specialUpSvLists, _sid); }

// Strength

ServantPropertyInfo SelectCardsData::PropertiesOf(int pick) const {
  if (servants[pick] == 0) return {};
  const bool inActivity = currmode->GetModeType() == ModeType::activity;
  if (rids[pick] != 0) return {servants[pick], weapons[pick], rids[pick], true, inActivity};
  return {servants[pick], weapons[pick], false, inActivity};
}

int SelectCardsData::GetFightingvalue() const {
  int total = GMath::Sum(UIUtil::GetPCS(CurrentPlayer().Level()), OutfitBonus(kAnyAttribute));
  for (const ServantDataOnChallleage& trial : restrictedServants)
    total = GMath::Sum(total, ServantPropertyInfo(true, currmode->GetRestrictID(), trial.servantID).SVCS);
  for (int pick = 0; pick < SelectCount; ++pick) total = GMath::Sum(total, PropertiesOf(pick).SVCS);
  return total;
}

// Servants and outfits add their hit points to the pool only once.
int SelectCardsData::GetSelectsHp() const {
  const Expedition& expedition = CurrentUser().GetExpedition();
  int total = expedition.Hp();
  for (int pick = 0; pick < SelectCount; ++pick) {
    if (!IsUsed(servants[pick])) total = GMath::Sum(total, PropertiesOf(pick).SSVHP);
  }
  if (!Contains(expedition.FashionCardIDs, CurrentUser().FashionID()))
    total = GMath::Sum(total, OutfitBonus(kHpAttribute));
  return total;
}

// The player's records

ObservableSingleServant* SelectCardsData::GetObservableServant(int64_t _sid) {
  Servant* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(_sid);
  return servant && servant->IsExist() ? servant : nullptr;
}

const MercenaryServant* SelectCardsData::GetMercenary(int64_t _sid, int64_t _rid, int _Mode) {
  const auto* hired = CurrentUser().GetGuild().GetHiredMercenaryListByMode(_Mode);
  if (!hired) return nullptr;
  const auto found = std::ranges::find_if(
      *hired, [&](const Mercenary& each) { return each.ServantCardID == _sid && each.RID == _rid; });
  return found == hired->end() ? nullptr : &*found;
}

const ObservableServantWeapon* SelectCardsData::GetWeaponData(int64_t _sid, int64_t _wid) {
  return GetObservableServant(_sid) ? CurrentUser().GetServantInfo().GetObservableServantWeaponByID(_sid, _wid)
                                    : nullptr;
}

const MercenaryServant* SelectCardsData::GetMercenaryWeaponData(int64_t _sid, int64_t _rid) {
  const Mode* mode = TeamTools::CurrentMode();
  const ModeType type = mode ? mode->GetModeType() : ModeType::basic;
  if (type == ModeType::expediton) return GetMercenary(_sid, _rid, ObservablePlayerGuild::kExpedition);
  if (type == ModeType::activity) return GetMercenary(_sid, _rid, ObservablePlayerGuild::kActivityPlay);
  return nullptr;
}

bool SelectCardsData::IsMyServantTeam(int64_t _sid) {
  return Contains(CurrentUser().GetExpedition().ServantCardIDGroup, _sid);
}

bool SelectCardsData::IsUsed(int64_t servantID) {
  const auto& records = CurrentUser().GetExpedition().ExpeditionServantInfo();
  return std::ranges::find(records, servantID, &ExpeditionServant::ServantCardID) != records.end();
}

// The variants. Each drops the remembered picks that can no longer be fielded.

SelectNormalData::SelectNormalData(Mode& mode) : SelectCardsData(mode) {
  GetSelectData();
  CheckObservableServantDatas();
}

void SelectNormalData::CheckObservableServantDatas() {
  for (int pick = 0; pick < SelectCount; ++pick) {
    if (rids[pick] == 0 && !GetObservableServant(servants[pick])) Dismiss(pick);
  }
}

SelectActivityData::SelectActivityData(Mode& mode) : SelectCardsData(mode) {
  GetSelectData();
  CheckActivityServantsData();
  showAdvance = true;
}

void SelectActivityData::CheckActivityServantsData() {
  for (int pick = 0; pick < SelectCount; ++pick) {
    if (rids[pick] != 0)
      ClearUnlessHired(pick, ObservablePlayerGuild::kActivityPlay);
    else if (!GetObservableServant(servants[pick]))
      Dismiss(pick);
  }
}

SelectExpeditionData::SelectExpeditionData(Mode& mode) : SelectCardsData(mode) {
  GetSelectData();
  if (auto* expedition = dynamic_cast<ExpeditionMode*>(&mode))
    energys = expedition->ExpeditionInfo.GetEnergy(mode.GetSelectedSvCardIDArr());
  CheckExpeditionServantsData();
  showHp = true;
}

void SelectExpeditionData::CheckExpeditionServantsData() {
  for (int pick = 0; pick < SelectCount; ++pick) {
    if (rids[pick] != 0)
      ClearUnlessHired(pick, ObservablePlayerGuild::kExpedition);
    else if (!GetObservableServant(servants[pick]) || !IsMyServantTeam(servants[pick]))
      Dismiss(pick);
    if (servants[pick] == 0) energys[pick] = 0;
  }
}

SelectChallengeData::SelectChallengeData(Mode& mode) : SelectCardsData(mode) {
  showChallengeRemindText = true;
  const auto* challenge = dynamic_cast<const ChallengeMode*>(&mode);
  if (!challenge || !challenge->challengeData) return;
  data = restrictedServants = challenge->challengeData->servants;
  fightingPower = challenge->challengeData->fightingPower;
}

int SelectChallengeData::GetFightingvalue() const {
  return fightingPower != 0 ? fightingPower : SelectCardsData::GetFightingvalue();
}

}  // namespace Tolvane
