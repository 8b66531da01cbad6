#include "rules/ServantInfoHelper.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantLevelInfo.h"
#include "config/TypeCsvServantRankInfo.h"
#include "config/TypeCsvServantStarInfo.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

const ServantCore& Roster() { return CurrentUser().GetServantInfo(); }
int64_t Gold() { return CurrentPlayer().Gold(); }

bool InBag(int64_t item, int num) {
  const auto stack = CurrentUser().GetPackage().GetObservableSingleItemByID(item);
  return stack && stack->Num() >= num;
}

}  // namespace

// Star and rank

std::string ServantInfoHelper::CanAddServantStar(int64_t ID) {
  const ObservableSingleServant* sv = Roster().GetObservableServantsByID(ID);
  if (!sv) return GlobalErrorCode::ADD_STAR_SV_NULL;
  if (sv->Star() >= Constants::Number("CHARACTER_MAX_STAR")) return GlobalErrorCode::ADD_STAR_LV_MAX;
  const TypeCsvServantStarInfo* row = sv->GetStarTD();
  if (!row) return GlobalErrorCode::ADD_STAR_SV_NULL;
  if (!InBag(row->levelup_item_id, row->levelup_item_num)) return GlobalErrorCode::ADD_STAR_NEED_ITEM;
  return Gold() < row->cost ? GlobalErrorCode::ADD_STAR_NEED_GOLD : GlobalErrorCode::kAllowed;
}

std::string ServantInfoHelper::CanRankUp(int64_t servantID) {
  const ObservableSingleServant* sv = Roster().GetObservableServantsByID(servantID);
  if (!sv || !sv->GetSvTD()) return GlobalErrorCode::SERVAN_ADD_RANK_REACH_MAX_RANK;
  const int next = GMath::Sum(sv->Rank(), 1);
  if (next > Constants::Number("CHARACTER_MAX_RANK")) return GlobalErrorCode::SERVAN_ADD_RANK_REACH_MAX_RANK;
  if (std::ranges::count(sv->GetEquipIDArr(), 0) > 0) return GlobalErrorCode::SERVAN_ADD_RANK_NEED_EQUIP;
  const std::string id = fmt::format("{}{:02}", sv->GetSvTD()->rank_info, next);
  const TypeCsvServantRankInfo* row = GameTables().GetServantRankInfo(engine::Text::ToInt64(id).value_or(0));
  if (!row) return GlobalErrorCode::SERVAN_ADD_RANK_REACH_MAX_RANK;
  return sv->Level() < row->min_level ? GlobalErrorCode::SERVAN_ADD_RANK_SV_LEVEL_NOT_ENOUGH
                                      : GlobalErrorCode::kAllowed;
}

// Spells

namespace {

struct Spell {
  const char* unlockRank;
  int (ObservableSingleServant::*level)() const;
  int TypeCsvServantLevelInfo::* cost;
};
using Servant = ObservableSingleServant;
using LevelRow = TypeCsvServantLevelInfo;
constexpr Spell kActive{"SPELL_UNLOCK_ACTIVE", &Servant::SpellActiveLevel, &LevelRow::spell_cost_active};
constexpr Spell kPassive1{"SPELL_UNLOCK_PASSIVE1", &Servant::SpellPassiveLevel1, &LevelRow::spell_cost_passive};
constexpr Spell kPassive2{"SPELL_UNLOCK_PASSIVE2", &Servant::SpellPassiveLevel2, &LevelRow::spell_cost_passive};

std::string CanRaise(const Spell& spell, const Servant* sv) {
  if (!sv) return GlobalErrorCode::SERVAN_ADD_SPELL_SERVANT_NULL;
  if (sv->Rank() < Constants::Number(spell.unlockRank)) return GlobalErrorCode::SERVAN_ADD_SPELL_IS_LOCK;
  const int level = (sv->*spell.level)();
  if (level >= sv->Level()) return GlobalErrorCode::SERVAN_ADD_SPELL_REACH_SV_LV;
  const LevelRow* row = GameTables().GetServantLevelInfo(level);
  if (!row) return GlobalErrorCode::SERVAN_ADD_SPELL_IS_LOCK;
  return Gold() < row->*spell.cost ? GlobalErrorCode::SERVAN_ADD_SPELL_NEED_GOLD : GlobalErrorCode::kAllowed;
}

}  // namespace

std::string ServantInfoHelper::CanAddSpell(int64_t svid, int spellIndex) {
  constexpr std::array checks{&CanAddSpellActive, &CanAddSpellPassive1, &CanAddSpellPassive2, &CanAddSpellPassive3};
  const Servant* sv = Roster().GetObservableServantsByID(svid);
  if (!sv) return GlobalErrorCode::SERVAN_ADD_SPELL_SERVANT_NULL;
  return spellIndex >= 0 && spellIndex < std::ssize(checks) ? checks[spellIndex](sv) : GlobalErrorCode::kAllowed;
}

std::string ServantInfoHelper::CanAddSpellActive(const Servant* sv) { return CanRaise(kActive, sv); }
std::string ServantInfoHelper::CanAddSpellPassive1(const Servant* sv) { return CanRaise(kPassive1, sv); }
std::string ServantInfoHelper::CanAddSpellPassive2(const Servant* sv) { return CanRaise(kPassive2, sv); }
// It is never open.
std::string ServantInfoHelper::CanAddSpellPassive3(const Servant*) { return GlobalErrorCode::SERVAN_ADD_SPELL_IS_LOCK; }

// Weapons

namespace {

// What a weapon takes stands in three columns for items and three for their numbers; an item 0 is none.
bool HasMaterials(const TypeCsvServantWeapon& row, int64_t (TypeCsvServantWeapon::*item)(int) const,
                  int (TypeCsvServantWeapon::*num)(int) const) {
  for (int i = 1; i <= 3; ++i) {
    if ((row.*item)(i) != 0 && !InBag((row.*item)(i), (row.*num)(i))) return false;
  }
  return true;
}

bool IsOwned(const TypeCsvServantWeapon& row) {
  const ObservableServantWeapon* weapon = Roster().GetObservableServantWeaponByID(row.servant_id, row.ID);
  return weapon && weapon->IsUnLock();
}

}  // namespace

std::string ServantInfoHelper::CanPromoteWeaponSpell(int64_t CurrentWeaponCardID) {
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(CurrentWeaponCardID);
  if (!row) return GlobalErrorCode::SERVAN_WEAPON_NULL;
  const ObservableSingleServant* sv = Roster().GetObservableServantsByID(row->servant_id);
  if (!sv || !sv->IsExist()) return GlobalErrorCode::SERVAN_SERVANT_NULL;
  if (std::string reason = isUnlockPromoteWeaponFunc(row->ID); reason != GlobalErrorCode::kAllowed) return reason;

  const int level = Roster().GetObservableServantWeaponByID(row->servant_id, row->ID)->WaponSpellPromoteLv();
  if (level >= Constants::Number("CHARACTER_MAX_WEAPON_SPELL_PROMOTE"))
    return GlobalErrorCode::SERVAN_PROMOTE_WEAPON_SPELL_MAX;
  if (!HasMaterials(*row, &TypeCsvServantWeapon::promote1_item, &TypeCsvServantWeapon::promote1_item_num))
    return GlobalErrorCode::SERVAN_PROMOTE_WEAPON_SPELL_NEED_MATERIAL;
  return Gold() < row->promote1_gold ? GlobalErrorCode::SERVAN_PROMOTE_WEAPON_SPELL_NEED_GOLD
                                     : GlobalErrorCode::kAllowed;
}

std::string ServantInfoHelper::isUnlockPromoteWeaponFunc(int64_t CurrentWeaponCardID) {
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(CurrentWeaponCardID);
  if (!row) return GlobalErrorCode::SERVAN_WEAPON_NULL;
  const ObservableSingleServant* sv = Roster().GetObservableServantsByID(row->servant_id);
  if (!sv) return GlobalErrorCode::SERVAN_SERVANT_NULL;
  if (!IsOwned(*row)) return GlobalErrorCode::SERVAN_WEAPON_NULL;
  return sv->Rank() < Constants::Number("PROMOTE_UNLOCK_RANK") ? GlobalErrorCode::SERVAN_PROMOTE_WEAPON_NEED_RANK
                                                               : GlobalErrorCode::kAllowed;
}

std::string ServantInfoHelper::CanComposeWeapon(int64_t CurrentWeaponCardID) {
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(CurrentWeaponCardID);
  if (!row) return GlobalErrorCode::SERVAN_WEAPON_NULL;
  if (row->compose_item_id1 == 0) return GlobalErrorCode::SERVAN_COMPOSE_WEAPON_UNCOMPOSE;
  if (!Roster().GetObservableServantsByID(row->servant_id)) return GlobalErrorCode::SERVAN_SERVANT_NULL;
  if (IsOwned(*row)) return GlobalErrorCode::SERVAN_COMPOSE_WEAPON_SERVANT_IS_EXIST;
  return HasMaterials(*row, &TypeCsvServantWeapon::compose_item_id, &TypeCsvServantWeapon::compose_item_num)
             ? GlobalErrorCode::kAllowed
             : GlobalErrorCode::SERVAN_COMPOSE_WEAPON_NEED_MATERIAL;
}

std::string ServantInfoHelper::CanComposeSvByWeapon(int64_t CardID) {
  ObservableSingleServant* sv = Roster().GetObservableServantsByID(CardID);
  if (!sv || !GameTables().GetServant(CardID)) return GlobalErrorCode::COMPOSE_SV_NULL;
  if (sv->IsExist()) return GlobalErrorCode::COMPOSE_SV_EXIST;
  const bool can = std::ranges::any_of(sv->ServantWeapons(), [](const auto& weapon) {
    return CanComposeWeapon(weapon->WeaponCardID()) == GlobalErrorCode::kAllowed;
  });
  return can ? GlobalErrorCode::kAllowed : GlobalErrorCode::COMPOSE_SV_ITEM_NOT_ENOUGH;
}

void ServantInfoHelper::Describe(engine::TypeInfo<ServantInfoHelper>& type) {
  STATICS(CanAddServantStar, CanRankUp, CanAddSpell, CanAddSpellActive, CanAddSpellPassive1, CanAddSpellPassive2,
          CanAddSpellPassive3, CanPromoteWeaponSpell, isUnlockPromoteWeaponFunc, CanComposeWeapon,
          CanComposeSvByWeapon);
  DescribeEquipment(type);
  DescribeExp(type);
  DescribeFavour(type);
  DescribeBrowsing(type);
  DescribeTeam(type);
}

}  // namespace Tolvane::Mirel::Data::Entity
