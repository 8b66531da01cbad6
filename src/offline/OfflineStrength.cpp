// How strong the two sides of a battle are. The player is as strong as his screens tell.
#include "battle/levels/PlayModeMngr.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "battle/requests/CombatRequests.h"
#include "battle/requests/ExpeditionRequests.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGameData.h"
#include "config/TypeCsvChallenge.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceMobList.h"
#include "config/TypeCsvServant.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/guild/MercenaryServant.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/NetMsgField.h"
#include "net/requests/DebugRequests.h"
#include "offline/OfflineBooks.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/csc.pb.h"
#include "rules/ServantPropertyInfo.h"
#include "rules/SpellEffect.h"
#include "rules/TeamProperty.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Entity::ObservableServantWeapon;
using Field = NetMsgField;
using Info = ServantPropertyInfo;
using Role = combatmod::RoleCombatInfoProto;

bool IsInFestival() {
  const auto* mode = Playmode::PlayModeMngr::CurrentMode();
  return mode && mode->GetModeType() == Playmode::ModeType::activity;
}

// A servant as the player, his guild or a trial has developed him.
struct Fighter {
  int64_t id;
  Info strength;
  const ObservableServantWeapon& weapon;
  double physical, magical;  // what the weapon adds to the attack
  int rank;
  int active, passive1, passive2;  // the levels of his spells
};

// Collects who goes into the battle, and tells what the hero gains by them.
class Team {
 public:
  explicit Team(Role& reply) : reply_(reply) {}

  void AddOwn(int64_t id, int64_t weapon) {
    constexpr int kPresent = -1;
    const auto* own = CurrentUser().GetServantInfo().GetObservableServantsByID(id);
    const auto* carried = CurrentUser().GetServantInfo().GetObservableServantWeaponByID(id, weapon);
    if (!own || !carried) return;
    Add({id, Info(id, weapon, false, IsInFestival()), *carried, Info::GetWeaponPhysicalATK(id, weapon, kPresent),
         Info::GetWeaponMagicalATK(id, weapon, kPresent), own->Rank(), own->SpellActiveLevel(),
         own->SpellPassiveLevel1(), own->SpellPassiveLevel2()});
  }

  void AddHired(int64_t id, int64_t weapon) {
    using Guild = Entity::ObservablePlayerGuild;
    const int hireMode = IsInFestival() ? Guild::kActivityPlay : Guild::kExpedition;
    const auto* hired = CurrentUser().GetGuild().GetHiredMercenaryByModeAndId(hireMode, id);
    if (!hired || !hired->ServantWeapons) return;
    Add({id, Info(id, weapon, hired->RID, true, IsInFestival()), *hired->ServantWeapons,
         Info::GetMercenaryWeaponPhysicalATK(hired), Info::GetMercenaryWeaponMagicalATK(hired), hired->Rank,
         hired->SpellActiveLevel, hired->SpellPassiveLevel1, hired->SpellPassiveLevel1});
  }

  void AddLent(int64_t id, int64_t weapon, const TypeCsvChallenge& trial) {
    const ObservableServantWeapon carried(weapon, id, true, trial.servant_weapon_spell_promote, 1, 1);
    Add({id, Info(true, trial.ID, id), carried, Info::GetRestrictServantWeaponPhysicalATK(carried, trial),
         Info::GetRestrictServantWeaponMagicalATK(carried, trial), trial.servant_rank, trial.servant_spell_level_active,
         trial.servant_spell_level_passive1, trial.servant_spell_level_passive2});
  }

  void Tell(int level, int64_t outfit) {
    constexpr size_t kFirstRate = 5;
    const TeamProperty strength(level, outfit, strengths_);
    reply_.set_rolelv(level);
    reply_.clear_commonattr();
    for (size_t kind = 0; kind < TeamProperty::kKinds; ++kind)
      reply_.add_commonattr(strength.whole[kind] / (kind < kFirstRate ? 1 : 100));
    for (const auto& [spell, percent] : passives_) {
      reply_.add_spawnbuff(spell);
      reply_.add_spawnbufflayer(engine::RoundEven(percent));
    }
  }

 private:
  void Add(const Fighter& fighter) {
    strengths_.push_back(fighter.strength);
    const TypeCsvServant* row = NeededRow(&ManagerCsv::GetServant, fighter.id);
    if (!row) return;
    for (combatmod::ServantCombatInfo& each : *reply_.mutable_svcombatinfo()) {
      if (each.svcardid() != fighter.id || each.svweaponcardid() != fighter.weapon.WeaponCardID()) continue;
      Arm(each, fighter);
      Train(each.activespellid(), fighter.active, SpellEffect(row->spell_active, fighter.active));
    }
    if (fighter.rank >= Constants::Number("SPELL_UNLOCK_PASSIVE1"))
      passives_[row->spell_passive1] += SpellEffect(row->spell_passive1, fighter.passive1);
    if (fighter.rank >= Constants::Number("SPELL_UNLOCK_PASSIVE2"))
      passives_[row->spell_passive2] += SpellEffect(row->spell_passive2, fighter.passive2);
  }

  static void Arm(combatmod::ServantCombatInfo& entry, const Fighter& fighter) {
    entry.set_weaponpatk(engine::Truncate(fighter.physical));
    entry.set_weaponmatk(engine::Truncate(fighter.magical));
    entry.set_curskin(fighter.weapon.WpCurSkin());
    entry.clear_energycombo();
    const Info& strength = fighter.strength;
    for (const int gain : {strength.EnergyRestoreTime, strength.EnergyRestoreKillingTime,
                           strength.EnergyRestoreAttacked, strength.EnergyRestoreInjured})
      entry.add_energycombo(gain * 10'000);
  }

  // What grows with a spell is the fourth argument of its script.
  void Train(int64_t spell, int level, double percent) {
    int64_t arguments = 0;
    for (combatmod::SpellInfo& each : *reply_.mutable_unit()->mutable_spellinfos()) {
      if (each.id() != spell) continue;
      each.set_level(level);
      arguments = each.spelleffectargu();
    }
    for (combatmod::EffectArgumentInfo& each : *reply_.mutable_unit()->mutable_effectargumentinfos()) {
      if (each.id() == arguments) each.set_argument4(engine::RoundEven(percent * 100));
    }
  }

  Role& reply_;
  std::vector<Info> strengths_;
  std::map<int64_t, double> passives_;  // each is a buff of the same id, with a layer for each percent
};

void Tell(const NetMsgBase& request, const char* servants, const char* weapons, Role& reply) {
  Team team(reply);
  ForEach(request, servants, weapons, [&](int64_t id, int64_t weapon) { team.AddOwn(id, weapon); });
  ForEach(request, Field::mercenarysvcardids, Field::mercenaryweaponcardids,
          [&](int64_t id, int64_t weapon) { team.AddHired(id, weapon); });
  team.Tell(CurrentPlayer().Level(), CurrentUser().FashionID());

  constexpr Blessing kBlessings[] = {Blessing::Life, Blessing::Attack, Blessing::Attack, Blessing::Defence,
                                     Blessing::Defence};
  for (int i = 0; i < std::ssize(kBlessings); ++i)
    reply.set_commonattr(i, Blessed(kBlessings[i], static_cast<int>(reply.commonattr(i))));
}

// The developers' battles begin with a player of the level that they ask for.
void ReachLevel(const ServantUpdate4Debug& request) {
  const std::vector<std::string> role = engine::Text::Split(Argument(request, "roleparam"), "|");
  if (role.size() == 2) CurrentPlayer().SetLevel(engine::Text::ToInt(role[1]).value_or(CurrentPlayer().Level()));
}

void TellStrength(const Combat::GetRoleInfoLogic& request, Role& reply) {
  Tell(request, Field::svcardids, Field::wpids, reply);
}
void TellStrengthOfWalk(const GetCSCRoleInfo& request, cscmod::CscCombatInfo& reply) {
  Tell(request, Field::svcardids, Field::weaponcardids, *reply.mutable_rolecombatinfoproto());
}

// In the maze the attributes count that the player has raised there.
void TellStrengthInFestival(const GetActivityPlayRoleInfo& request, Role& reply) {
  Tell(request, Field::svid, Field::wpids, reply);
  const auto raised = CurrentUser().getActivityPlay().ActivityAttribute();
  if (Number(request, Field::mode) != kMaze || !raised) return;
  const int kinds = std::min<int>(std::ssize(raised->AttributeLevel), reply.commonattr_size());
  for (int i = 0; i < kinds; ++i) {
    const int level = raised->AttributeLevel[i];
    const auto* row = level > 0 ? NeededRow(&ManagerCsv::GetActivityGameData, level) : nullptr;
    if (!row) continue;
    const double share = row->add_attribute_rate(i + 1) / 10'000.0;
    reply.set_commonattr(i, reply.commonattr(i) * (1 + share) + row->add_attribute_value(i + 1));
  }
}

// A trial lends servants, and the hero's level and outfit. The places that it leaves free are the player's.
void TellStrengthInTrial(const Combat::GetRestrictedRoleInfoLogic& request, Role& reply) {
  const auto* trial = GameTables().GetChallenge(Number(request, Field::challengeid));
  if (!trial) return;
  Team team(reply);
  for (int place = 1; place <= 4; ++place) {
    if (trial->servant_id(place) > 0) team.AddLent(trial->servant_id(place), trial->servant_weapon_id(place), *trial);
  }
  ForEach(request, Field::svcardids, Field::wpids, [&](int64_t id, int64_t weapon) { team.AddOwn(id, weapon); });
  team.Tell(trial->role_level, trial->fashion_id);
}

// The foes

// Each level adds a twelfth of what the first one has, and half as much to the attack.
combatmod::MobInfo Grown(combatmod::MobInfo foe, int level) {
  constexpr double kLevels = 12;
  const double factor = (kLevels + level - 1) / (kLevels + foe.level() - 1), half = (1 + factor) / 2;
  const auto grown = [factor](double value) { return engine::RoundEven(value * factor); };
  foe.set_level(level);
  foe.set_hp(grown(foe.hp()));
  foe.set_physicalattack(engine::RoundEven(foe.physicalattack() * half));
  foe.set_magicalattack(engine::RoundEven(foe.magicalattack() * half));
  foe.set_physicaldefense(grown(foe.physicaldefense()));
  foe.set_magicaldefense(grown(foe.magicaldefense()));
  return foe;
}

// Many levels share a file, where all foes are of level 1. How far they have grown stands on the level's page. Null for
// other levels.
const TypeCsvInstanceMobList* PageToGrowTo(const NetMsgBase& request) {
  constexpr std::string_view kShared[] = {"LevelGarden", "LevelHarbour", "LevelMarket", "LevelTerrace"};
  const auto* level = GameTables().GetInstance(Number(request, Field::instid));
  const bool isShared = level && std::ranges::count(kShared, level->instance_mob_config) > 0;
  return isShared ? GameTables().GetInstanceMobList(level->ID) : nullptr;
}

constexpr int kFoesOnPage = 5;

void PlaceFoes(const NetMsgBase& request, std::string& layout) {
  const auto* page = PageToGrowTo(request);
  for (int i = 1; page && i <= kFoesOnPage; ++i) {
    const std::string kind = fmt::format("\"{}-{}-", page->mob(i), page->mob_type(i));
    layout = engine::Text::Replace(layout, kind + "1\"", fmt::format("{}{}\"", kind, page->mob_lv(i)));
  }
}

void TellFoes(const Combat::GetMobInfoLogic& request, combatmod::Basket& reply) {
  const auto* page = PageToGrowTo(request);
  auto& foes = *reply.mutable_mobinfos();
  for (int i = 1; page && i <= kFoesOnPage; ++i) {
    const auto find = [&](int level) {
      return std::ranges::find_if(foes, [&](const combatmod::MobInfo& foe) {
        return foe.id() == page->mob(i) && foe.curtype() == page->mob_type(i) && foe.level() == level;
      });
    };
    const auto young = find(1), known = find(page->mob_lv(i));
    if (young == foes.end()) continue;
    const combatmod::MobInfo grown = Grown(*young, page->mob_lv(i));
    (known != foes.end() ? *known : *foes.Add()) = grown;
  }
}

// Where none has that level yet, the strongest of each kind grow up to it.
void RaiseFoes(int level, combatmod::Basket& reply) {
  const int known = reply.mobinfos_size();
  int highest = 0;
  for (const auto& foe : reply.mobinfos()) highest = std::max(highest, static_cast<int>(foe.level()));
  for (int i = 0; i < known && level > highest; ++i) {
    if (reply.mobinfos(i).level() == highest) *reply.add_mobinfos() = Grown(reply.mobinfos(i), level);
  }
}

// In the maze and the shrine each floor has its level, in the towers the player's counts.
int LevelInFestival(const GetActivityPlayMobs& request) {
  const int64_t game = Number(request, Field::mode);
  const bool isByFloor = game == kMaze || game == kShrine;
  const auto* floor = isByFloor ? NeededRow(&ManagerCsv::GetActivityGameData, Number(request, Field::floor)) : nullptr;
  return floor ? floor->mob_level : CurrentPlayer().Level();
}

// Foes of the same level are the stronger the higher they stand in a tower, or the further along in a shrine.
void TellFoesInFestival(const GetActivityPlayMobs& request, combatmod::Basket& reply) {
  const int level = LevelInFestival(request);
  RaiseFoes(level, reply);
  const auto* row = GameTables().GetInstance(Number(request, Field::levelid));
  for (combatmod::MobInfo& foe : *reply.mutable_mobinfos()) {
    if (!row || foe.level() != level) continue;
    foe = Grown(foe, level + row->instance_number - 1);
    foe.set_level(level);
  }
}

// On the walk they strike harder from point to point, so that the life that is carried along wears away.
void TellFoesOfWalk(const GetCSCMob&, combatmod::Basket& reply) {
  constexpr double kPerPoint = 0.06;
  const auto* mode = Playmode::PlayModeMngr::CurrentMode();
  const auto& road = CurrentUser().GetExpedition().ExpeditionInfo();
  const auto* point = mode ? CurrentUser().GetExpedition().GetExpeditionNode(mode->GetInstanceID()) : nullptr;
  if (!point) return;
  RaiseFoes(point->Level, reply);
  const double factor = 1 + kPerPoint * static_cast<double>(point - road.data() + 1);
  for (combatmod::MobInfo& foe : *reply.mutable_mobinfos()) {
    foe.set_physicalattack(engine::RoundEven(foe.physicalattack() * factor));
    foe.set_magicalattack(engine::RoundEven(foe.magicalattack() * factor));
  }
}

}  // namespace

void OfflineBooks::KeepStrength() {
  On(&ReachLevel);
  bookings_[typeid(GetMobJsonLogic)].push_back(&PlaceFoes);  // its reply is a text
  On(&TellFoes);
  On(&TellFoesInFestival);
  On(&TellFoesOfWalk);
  On(&TellStrength);
  On(&TellStrengthInFestival);
  On(&TellStrengthOfWalk);
  On(&TellStrengthInTrial);
}

}  // namespace Tolvane::Mirel::Data::NetIO
