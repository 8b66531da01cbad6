// The combat score.
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/NeededRow.h"
#include "config/TypeCsvChallenge.h"
#include "config/TypeCsvConstant.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantRankInfo.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvSpell.h"
#include "core/GlobalEnum.h"
#include "model/GameDataHelper.h"
#include "model/guild/MercenaryServant.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantPropertyInfo.h"

namespace Tolvane {

using Mirel::Data::Entity::GameDataHelper;
using Mirel::Data::Entity::ServantCore;

namespace {

int64_t SpellScore(int64_t spell, int level) {
  const TypeCsvSpell* row = ManagerCsv::GetInstance().GetSpell(spell);
  return row ? row->combat_score_base_value + int64_t{row->combat_score_grow_value} * level : 0;
}

}  // namespace

// Of several weapons the one counts that makes it highest.
int ServantPropertyInfo::Score(const Subject& subject, std::initializer_list<WeaponShare> weapons,
                               bool onlyWeapon) const {
  double strength = 0;
  if (!onlyWeapon) {
    const int rank = subject.rankRow->rank;
    double spells = 0;
    if (rank >= Constants::Number("SPELL_UNLOCK_ACTIVE"))
      spells += SpellScore(subject.row->spell_active, subject.spellActive);
    if (rank >= Constants::Number("SPELL_UNLOCK_PASSIVE1"))
      spells += SpellScore(subject.row->spell_passive1, subject.spellPassive1);
    strength = WeighStats() + spells;
  }
  const double modulus = subject.rankRow->combat_score_modulus / 10000.0;
  auto with = [&](const WeaponShare& weapon) { return (strength + weapon.score * 0.25) * (weapon.promoted + modulus); };
  return engine::RoundEven(with(std::ranges::max(weapons, {}, with)));
}

int ServantPropertyInfo::OwnScore(const Subject& subject, Servant& servant, int64_t weaponID, bool onlyWeapon) const {
  auto share = [&](const Weapon& weapon) {
    if (!weapon.IsUnLock()) return WeaponShare();
    return ShareOf(getWeaponCSInfo(weapon, servant), weapon.WaponSpellPromoteLv());
  };
  const auto& weapons = servant.ServantWeapons();
  if (weaponID != 0) {
    auto named = std::ranges::find(weapons, weaponID, &Weapon::WeaponCardID);
    return Score(subject, {named == weapons.end() ? WeaponShare() : share(**named)}, onlyWeapon);
  }
  auto place = [&](int i) { return i < weapons.Count() ? share(*weapons[i]) : WeaponShare(); };
  return Score(subject, {place(0), place(1)});
}

// Weapons

ServantPropertyInfo::WeaponShare ServantPropertyInfo::ShareOf(double score, int spellPromoteLevel) {
  if (spellPromoteLevel < Constants::Number("CHARACTER_MAX_WEAPON_SPELL_PROMOTE")) return {score};
  const TypeCsvConstant* row = ManagerCsv::GetInstance().GetConstant("SERVANT_WEAPON_PROMOTE_MODULUS");
  return {score, row ? row->value4 / 10000.0 : 0};
}

namespace {

double WeaponScore(int64_t weapon, int spellLevel, int spellPromoteLevel, double physical, double magical) {
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weapon);
  if (!row) return 0;
  const bool first = spellPromoteLevel == ServantCore::DefaultWeaponSpellPromoteLv;
  const auto& weights = GameDataHelper::GetInstance().GetAttributeValues();
  double score = SpellScore(first ? row->spell_weapon1 : row->spell_weapon2, spellLevel);
  score += physical * weights[static_cast<int>(GlobalEnum::PropertyType::PATK)];
  score += magical * weights[static_cast<int>(GlobalEnum::PropertyType::MATK)];
  return score * 0.25;
}

}  // namespace

double ServantPropertyInfo::getWeaponCSInfo(const Weapon& weapon, const Servant& servant) {
  const int64_t id = weapon.WeaponCardID(), owner = servant.ServantCardID();
  return WeaponScore(id, servant.Level(), weapon.WaponSpellPromoteLv(), GetWeaponPhysicalATK(owner, id, -1),
                     GetWeaponMagicalATK(owner, id, -1));
}

double ServantPropertyInfo::getMercenaryWeaponCSInfo(const Weapon& weapon, const Mercenary& mercenary) {
  return WeaponScore(weapon.WeaponCardID(), mercenary.Level, weapon.WaponSpellPromoteLv(),
                     GetMercenaryWeaponPhysicalATK(&mercenary), GetMercenaryWeaponMagicalATK(&mercenary));
}

double ServantPropertyInfo::getRestrictWeaponCSInfo(const Weapon& weapon, const TypeCsvChallenge& challenge) {
  return WeaponScore(weapon.WeaponCardID(), challenge.servant_level, weapon.WaponSpellPromoteLv(),
                     GetRestrictServantWeaponPhysicalATK(weapon, challenge),
                     GetRestrictServantWeaponMagicalATK(weapon, challenge));
}

double ServantPropertyInfo::GetServantCfgWeaponSVCS(int64_t _sid, int _servantLv, int64_t _wid, int _weaponLv,
                                                    int _wpPromoteLv) {
  return WeaponScore(_wid, _servantLv, _wpPromoteLv,
                     GetRestrictServantCfgWeaponPhysicalATK(_sid, _wid, _weaponLv, _wpPromoteLv),
                     GetRestrictServantCfgWeaponMagicalATK(_sid, _wid, _weaponLv, _wpPromoteLv));
}

}  // namespace Tolvane
