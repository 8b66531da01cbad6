#include "rules/ServantPropertyInfo.h"

#include "config/NeededRow.h"
#include "config/TypeCsvChallenge.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantRankInfo.h"
#include "config/TypeCsvServantStarInfo.h"
#include "core/GMath.h"
#include "core/GlobalEnum.h"
#include "engine/types/TypeInfo.h"
#include "model/GameDataHelper.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/progress/CurrentBattle.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane {

using Mirel::Data::Entity::GameDataHelper;
using Mirel::Data::Entity::ServantCore;
using Mirel::Data::Entity::UserInfo;

// Servants of every kind

ServantPropertyInfo::ServantPropertyInfo(int64_t servantID, int64_t weaponID, bool onlyWeapon, bool APmode) {
  Servant* servant = UserInfo::GetInstance().GetServantInfo().GetObservableServantsByID(servantID);
  if (!servant) return;
  Subject subject{servantID,
                  servant->Level(),
                  servant->Rank(),
                  servant->Star(),
                  servant->FavorabilityLevel(),
                  servant->SpellActiveLevel(),
                  servant->SpellPassiveLevel1(),
                  servant->GetEquipIDArr()};
  if (!SetStats(subject)) return;
  if (APmode) WearOutfit(GameDataHelper::GetSVImageProperties(servantID));
  SVCS = OwnScore(subject, *servant, weaponID, onlyWeapon);
}

namespace {

// Mercenaries are hired for the activity play, or for all other modes together.
int HireKey() {
  using namespace Mirel::Playmode;
  const IPlayMode* mode = CurrentBattle::CurrentMode();
  return mode && mode->GetModeType() == ModeType::activity ? 1 : 0;
}

}  // namespace

ServantPropertyInfo::ServantPropertyInfo(int64_t servantID, int64_t weaponID, int64_t rid, bool ishiredMercenary,
                                         bool APmode) {
  if (servantID == 0 || weaponID == 0) return;
  const auto& guild = UserInfo::GetInstance().GetGuild();
  const Mercenary* mercenary = ishiredMercenary ? guild.GetHiredMercenaryByModeAndId(HireKey(), servantID)
                                                : guild.GetMercenaryServantBySvIDAndRoleID(servantID, rid);
  const Weapon* weapon = mercenary ? mercenary->ServantWeapons.get() : nullptr;
  if (!weapon || weapon->WeaponCardID() != weaponID) return;
  Subject subject{servantID,
                  mercenary->Level,
                  mercenary->Rank,
                  mercenary->Star,
                  mercenary->FavorabilityLevel,
                  mercenary->SpellActiveLevel,
                  mercenary->SpellPassiveLevel1};
  for (int i = 0; i < 6; ++i) subject.equips[i] = mercenary->Equips >> i & 1;  // a bit for each slot
  if (!SetStats(subject)) return;
  if (APmode) WearOutfit(GameDataHelper::GetMercenaryServantImageProperties(*mercenary));
  SVCS = Score(subject, {ShareOf(getMercenaryWeaponCSInfo(*weapon, *mercenary), weapon->WaponSpellPromoteLv())});
}

ServantPropertyInfo::ServantPropertyInfo(bool, int64_t ChallengeID, int64_t servantID) {
  if (ChallengeID == 0 || servantID == 0) return;
  const TypeCsvChallenge* trial = NeededRow(&ManagerCsv::GetChallenge, ChallengeID);
  if (!trial) return;
  Subject subject{servantID,
                  trial->servant_level,
                  trial->servant_rank,
                  trial->servant_star,
                  trial->servant_favorability,
                  trial->servant_spell_level_active,
                  trial->servant_spell_level_passive1};
  for (int i = 0; i < 6; ++i) subject.equips[i] = trial->servant_equip(i + 1);
  if (!SetStats(subject)) return;

  int place = 1;
  while (place <= 4 && trial->servant_id(place) != servantID) ++place;
  const int64_t weaponID = trial->servant_weapon_id(place);
  if (weaponID == 0) return;  // also for a servant that the trial does not have
  const int promoted = trial->servant_weapon_spell_promote;
  const Weapon weapon(weaponID, servantID, true, promoted, 0, 0);
  SVCS = Score(subject, {ShareOf(getRestrictWeaponCSInfo(weapon, *trial), promoted)});
}

ServantPropertyInfo::ServantPropertyInfo(int64_t _sid, int _servantLv, int _servantRank, int _servantStar, int _favorLv,
                                         int _spellActive, int _spellPassive, int64_t _equip1, int64_t _equip2,
                                         int64_t _equip3, int64_t _equip4, int64_t _equip5, int64_t _equip6,
                                         int64_t _wid, int _weaponLv, int _wpPromoteLv) {
  Subject subject{_sid,     _servantLv,   _servantRank,  _servantStar,
                  _favorLv, _spellActive, _spellPassive, {_equip1, _equip2, _equip3, _equip4, _equip5, _equip6}};
  if (!SetStats(subject)) return;
  SVCS =
      Score(subject, {ShareOf(GetServantCfgWeaponSVCS(_sid, _servantLv, _wid, _weaponLv, _wpPromoteLv), _wpPromoteLv)});
}

// Their stats

namespace {

using Info = ServantPropertyInfo;
using PropertyType = GlobalEnum::PropertyType;
using Rank = TypeCsvServantRankInfo;
using Star = TypeCsvServantStarInfo;

// The combat score weighs them in this order.
const struct Stat {
  int Info::* value;
  PropertyType kind;
  int Rank::* base;
  int Star::* grow = nullptr;  // a level, in ten-thousandths
} kStats[] = {{&Info::SSVHP, PropertyType::HP, &Rank::base_hp, &Star::hp_grow},
              {&Info::SSVPATK, PropertyType::PATK, &Rank::base_physical_attack, &Star::physical_attack_grow},
              {&Info::SSVPDEF, PropertyType::PDEF, &Rank::base_physical_defense, &Star::physical_defense_grow},
              {&Info::SSVMATK, PropertyType::MATK, &Rank::base_magical_attack, &Star::magical_attack_grow},
              {&Info::SSVMDEF, PropertyType::MDEF, &Rank::base_magical_defense, &Star::magical_defense_grow},
              {&Info::SSVPCV, PropertyType::PCV, &Rank::base_physical_critical},
              {&Info::SSVMCV, PropertyType::MCV, &Rank::base_magical_critical},
              {&Info::SSVPCMV, PropertyType::PCMV, &Rank::base_physical_critical_multi},
              {&Info::SSVMCMV, PropertyType::MCMV, &Rank::base_magical_critical_multi},
              {&Info::SSVHV, PropertyType::HV, &Rank::base_hit},
              {&Info::SSVDV, PropertyType::DV, &Rank::base_dodge},
              {&Info::SSVIPDV, PropertyType::IPDV, &Rank::base_ignore_physical_defense},
              {&Info::SSVIMDV, PropertyType::IMDV, &Rank::base_ignore_magical_defense}};

const struct {
  int Info::* value;
  PropertyType kind;
  int Rank::* base;  // ten-thousandths
} kEnergies[] = {
    {&Info::EnergyRestoreTime, PropertyType::EnergyRestoreTime, &Rank::energy_restore_time},
    {&Info::EnergyRestoreAttacked, PropertyType::EnergyRestoreAttacked, &Rank::energy_restore_attacked},
    {&Info::EnergyRestoreInjured, PropertyType::EnergyRestoreInjured, &Rank::energy_restore_injured},
    {&Info::EnergyRestoreKillingTime, PropertyType::EnergyRestoreKillingTime, &Rank::energy_restore_killing_time}};

template <class Values>
auto At(const Values& values, PropertyType kind) {
  return values[static_cast<size_t>(kind)];
}

}  // namespace

bool ServantPropertyInfo::SetStats(Subject& subject) {
  subject.row = NeededRow(&ManagerCsv::GetServant, subject.id);
  if (!subject.row) return false;
  const Rank* rank =
      NeededRow(&ManagerCsv::GetServantRankInfo, GMath::IdOfLevel(subject.row->rank_info, subject.rank, 100));
  const Star* star =
      NeededRow(&ManagerCsv::GetServantStarInfo, GMath::IdOfLevel(subject.row->star_info, subject.star, 100));
  if (!rank || !star) return false;
  subject.rankRow = rank;

  // Which equipment a slot takes is a matter of the rank alone.
  GameDataHelper::Ids worn(6);
  for (int i = 0; i < 6; ++i) worn[i] = subject.equips[i] != 0 ? rank->equipment(i + 1) : 0;
  const auto equipment = GameDataHelper::GetEquipmentProperties(worn);
  const auto favour = GameDataHelper::GetFavorabilityProperties(subject.row->favorability_info,
                                                                ServantCore::DefaultFavorLv, subject.favour);
  const auto spells =
      GameDataHelper::GetServantSpellAddAttribute(subject.id, subject.rank, subject.spellActive, subject.spellPassive1);
  for (const Stat& stat : kStats) {
    double value = stat.grow ? star->*stat.grow / 10000.0 * subject.level : 0;
    value += rank->*stat.base;
    value += At(equipment, stat.kind);
    value += At(favour, stat.kind);
    this->*stat.value = engine::Truncate(std::trunc(value) + At(spells, stat.kind));
  }
  for (const auto& energy : kEnergies)
    this->*energy.value = engine::Truncate(rank->*energy.base / 10000.0 + At(equipment, energy.kind));
  return true;
}

void ServantPropertyInfo::WearOutfit(const std::array<int64_t, 5>& rates) {
  for (const Stat& stat : kStats) {
    if (stat.grow) this->*stat.value = engine::Truncate(this->*stat.value * At(rates, stat.kind) / 10000);
  }
}

double ServantPropertyInfo::WeighStats() const {
  const auto& weights = GameDataHelper::GetInstance().GetAttributeValues();
  double sum = 0;
  for (const Stat& stat : kStats) sum += this->*stat.value * At(weights, stat.kind);
  return sum;
}

void ServantPropertyInfo::Describe(engine::TypeInfo<ServantPropertyInfo>& type) {
  type.Constructor<int64_t, int64_t, bool, bool>().Constructor<int64_t, int64_t, int64_t, bool, bool>();
  type.Constructor<bool, int64_t, int64_t>();
  FIELDS(SVCS, SSVHP, SSVPATK, SSVPDEF, SSVMATK, SSVMDEF, SSVPCV, SSVMCV, SSVPCMV, SSVMCMV, SSVHV, SSVDV, SSVIPDV,
         SSVIMDV, EnergyRestoreTime, EnergyRestoreInjured, EnergyRestoreAttacked, EnergyRestoreKillingTime);
  STATICS(GetWeaponPhysicalATK, GetWeaponMagicalATK);
}

}  // namespace Tolvane
