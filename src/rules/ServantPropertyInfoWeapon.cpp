// What weapons add to the attack.
#include "config/NeededRow.h"
#include "config/TypeCsvChallenge.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvServantWeaponAttr.h"
#include "core/GMath.h"
#include "model/UserInfo.h"
#include "model/guild/MercenaryServant.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantPropertyInfo.h"

namespace Tolvane {
namespace {

using Mirel::Data::Entity::ServantCore;
using Mirel::Data::Entity::UserInfo;

using Column = int (TypeCsvServantWeapon::*)(int) const;
constexpr Column kPhysical = &TypeCsvServantWeapon::weapon_physical_attack;
constexpr Column kMagical = &TypeCsvServantWeapon::weapon_magical_attack;

// `servantID` says whose weapons grow like this one.
double Attack(Column column, int64_t weaponID, int64_t servantID, int weaponLevel, int spellPromoteLevel) {
  const TypeCsvServantWeapon* weapon = NeededRow(&ManagerCsv::GetServantWeapon, weaponID);
  const TypeCsvServant* servant = weapon ? NeededRow(&ManagerCsv::GetServant, servantID) : nullptr;
  if (!servant) return 0;
  const auto* growth =
      NeededRow(&ManagerCsv::GetServantWeaponAttr, GMath::IdOfLevel(servant->weapon_info, weaponLevel, 1000));
  if (!growth) return 0;
  constexpr int kNever = ServantCore::DefaultWeaponSpellPromoteLv;
  const double attack = (weapon->*column)(spellPromoteLevel == kNever ? 1 : spellPromoteLevel == kNever + 1 ? 2 : 3);
  return attack * growth->weapon_attack_modulus / 10000.0;
}

double OwnAttack(Column column, int64_t servantID, int64_t weaponID, int weaponLevel) {
  const ServantCore& roster = UserInfo::GetInstance().GetServantInfo();
  const auto* servant = roster.GetObservableServantsByID(servantID);
  const auto* weapon = roster.GetObservableServantWeaponByID(servantID, weaponID);
  if (!weapon) return 0;
  return Attack(column, weaponID, servantID, weaponLevel == -1 ? servant->WeaponLevel() : weaponLevel,
                weapon->WaponSpellPromoteLv());
}

double MercenaryAttack(Column column, const ServantPropertyInfo::Mercenary* mercenary) {
  const auto* weapon = mercenary ? mercenary->ServantWeapons.get() : nullptr;
  if (!weapon) return 0;
  return Attack(column, weapon->WeaponCardID(), mercenary->ServantCardID, mercenary->WeaponLevel,
                weapon->WaponSpellPromoteLv());
}

}  // namespace

double ServantPropertyInfo::GetWeaponPhysicalATK(int64_t svID, int64_t WeaponCardID, int WeaponLevelArgu) {
  if (!UserInfo::GetInstance().GetServantInfo().GetObservableServantWeaponByID(svID, WeaponCardID))
    engine::Log::Error("Weapon为空,sv:{}  weapon:{}", svID, WeaponCardID);
  return OwnAttack(kPhysical, svID, WeaponCardID, WeaponLevelArgu);
}

double ServantPropertyInfo::GetWeaponMagicalATK(int64_t svID, int64_t WeaponCardID, int WeaponLevelArgu) {
  return OwnAttack(kMagical, svID, WeaponCardID, WeaponLevelArgu);
}

double ServantPropertyInfo::GetMercenaryWeaponPhysicalATK(const Mercenary* mercenary) {
  return MercenaryAttack(kPhysical, mercenary);
}

double ServantPropertyInfo::GetMercenaryWeaponMagicalATK(const Mercenary* mercenary) {
  return MercenaryAttack(kMagical, mercenary);
}

// Where a trial's weapon is another servant's, that one's growth counts for the physical attack alone.
double ServantPropertyInfo::GetRestrictServantWeaponPhysicalATK(const Weapon& weapon,
                                                                const TypeCsvChallenge& challenge) {
  const int64_t id = weapon.WeaponCardID();
  const TypeCsvServantWeapon* row = ManagerCsv::GetInstance().GetServantWeapon(id);
  return Attack(kPhysical, id, row ? row->servant_id : 0, challenge.servant_weapon, weapon.WaponSpellPromoteLv());
}

double ServantPropertyInfo::GetRestrictServantWeaponMagicalATK(const Weapon& weapon,
                                                               const TypeCsvChallenge& challenge) {
  return Attack(kMagical, weapon.WeaponCardID(), weapon.ServantCardID(), challenge.servant_weapon,
                challenge.servant_weapon_spell_promote);
}

double ServantPropertyInfo::GetRestrictServantCfgWeaponPhysicalATK(int64_t _sid, int64_t _wid, int _weaponLv,
                                                                   int _weaponPromoteLv) {
  return Attack(kPhysical, _wid, _sid, _weaponLv, _weaponPromoteLv);
}

double ServantPropertyInfo::GetRestrictServantCfgWeaponMagicalATK(int64_t _sid, int64_t _wid, int _weaponLv,
                                                                  int _weaponPromoteLv) {
  return Attack(kMagical, _wid, _sid, _weaponLv, _weaponPromoteLv);
}

}  // namespace Tolvane
