#include "rules/ServantPropertyInfo.h"

#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "engine/app/World.h"
#include "engine/lua/Lua.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/TestBattle.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane {

using Info = ServantPropertyInfo;

// All but the score
static std::vector<int> Stats(const Info& info) {
  std::vector<int> values;
  for (auto value : {&Info::SSVHP, &Info::SSVPATK, &Info::SSVPDEF, &Info::SSVMATK, &Info::SSVMDEF, &Info::SSVPCV,
                     &Info::SSVMCV, &Info::SSVPCMV, &Info::SSVMCMV, &Info::SSVHV, &Info::SSVDV, &Info::SSVIPDV,
                     &Info::SSVIMDV, &Info::EnergyRestoreTime, &Info::EnergyRestoreAttacked,
                     &Info::EnergyRestoreInjured, &Info::EnergyRestoreKillingTime})
    values.push_back(info.*value);
  return values;
}

namespace {

using namespace Mirel::Data::Entity;
using Mirel::Playmode::ModeType;
using Mirel::Playmode::PlayModeMngr;
using testing::Each;
using testing::ElementsAre;

// Servant 1001 at level 10, rank 2 and star 1 with its first slot filled: his numbers are worked out by hand.
class ServantPropertyInfoTest : public testing::Test {
 protected:
  ServantPropertyInfoTest() {
    UseTables({
        {"Constant",
         "ID,value3,value4\nSPELL_UNLOCK_ACTIVE,2,0\nSPELL_UNLOCK_PASSIVE1,3,0\n"
         "CHARACTER_MAX_WEAPON_SPELL_PROMOTE,3,0\nSERVANT_WEAPON_PROMOTE_MODULUS,0,1000"},
        {"AttributeValue", "attr_id,attr_value\n1,1000\n2,10000\n3,10000\n4,5000\n6,5000"},
        {"Servant",
         "ID,rank_info,star_info,favorability_info,weapon_info,spell_active,spell_passive1\n"
         "1001,1001,1001,100,1001,4001,4002\n1002,1002,1001,0,1002,0,0"},
        {"ServantRankInfo",
         "ID,rank,base_hp,base_physical_attack,base_physical_defense,base_dodge,base_hit,energy_restore_time,"
         "energy_restore_attacked,equipment1,equipment2,combat_score_modulus\n"
         "100102,2,1000,200,0,0,50,50000,5000,7001,7002,10000\n"
         "100201,1,0,0,2469,0,0,0,0,0,0,10000\n100202,1,0,0,2471,0,0,0,0,0,0,10000\n"
         "100203,1,5,0,0,0,0,0,0,7003,0,10000"},
        {"ServantStarInfo", "ID,star,hp_grow,physical_attack_grow\n100100,0,0,0\n100101,1,2500,10000"},
        {"ServantEquip",
         "ID,attribute_type1,attribute_value1,attribute_type2,attribute_value2,attribute_type3,attribute_value3\n"
         "7001,1,30,6,7,100,2\n7002,1,1000,0,0,0,0\n7003,1,-8,7,-4,0,0"},
        {"ServantFavorability", "ID,attribute_type,attribute_value\n10001,1,20\n10002,1,500"},
        {"Spell",
         "ID,is_attribute_type,attribute_type1,attribute_init_value1,attribute_grow_value1,combat_score_base_value,"
         "combat_score_grow_value\n4001,1,1,3,1,100,10\n4002,1,1,100,100,100,100\n4003,0,0,0,0,40,2"},
        {"ServantWeapon",
         "ID,servant_id,can_see,spell_weapon1,weapon_physical_attack1,weapon_physical_attack2,weapon_physical_attack3,"
         "weapon_magical_attack1,weapon_magical_attack2,weapon_magical_attack3\n"
         "2001,1001,1,4003,350,400,500,0,0,0\n2002,1001,1,4003,80,90,100,0,0,0\n2003,1001,1,4003,900,900,900,0,0,0\n"
         "2004,1002,1,4003,100,200,300,10,20,30"},
        {"ServantWeaponAttr", "ID,weapon_attack_modulus\n1001001,12500\n1001002,20000\n1002001,10000"},
        {"Challenge",
         "ID,servant_id1,servant_id2,servant_weapon_id1,servant_weapon_id2,servant_level,servant_rank,servant_star,"
         "servant_favorability,servant_weapon,servant_weapon_spell_promote,servant_spell_level_active,"
         "servant_spell_level_passive1,servant_equip1\n"
         "801,1002,1001,2004,2001,10,2,1,1,1,1,2,9,1"},
        {"ServantImage", "ID,servant,serial,attribute_type,attribute_rate,activity_game\n1,1001,2,1,5000,8"},
    });
    roster().AddObservableServant({.ServantCardID = 1001,
                                   .Level = 10,
                                   .Rank = 2,
                                   .Star = 1,
                                   .SpellActiveLevel = 2,
                                   .SpellPassiveLevel1 = 9,
                                   .FavorabilityLevel = 1,
                                   .WeaponLv = 1,
                                   .WeaponCardIDs = {2001, 2002},
                                   .WeaponSpellPromoteLvs = {1, 3},
                                   .WpSkins = {1, 1},
                                   .WpCurSkin = {1, 1},
                                   .IsExist = true,
                                   .CurrentImage = 2,
                                   .equipIDArr = {1}});
    hired_.ServantCardID = 1001, hired_.RID = 77;
    hired_.Level = 10, hired_.Rank = 2, hired_.Star = 1, hired_.Equips = 0b1;
    hired_.FavorabilityLevel = 1, hired_.SpellActiveLevel = 2, hired_.SpellPassiveLevel1 = 9, hired_.WeaponLevel = 1;
    hired_.ServantWeapons = std::make_shared<ObservableServantWeapon>(2001, 0, true, 1, 1, 1);
  }
  static ServantCore& roster() { return UserInfo::GetInstance().GetServantInfo(); }
  static ObservablePlayerGuild& guild() { return UserInfo::GetInstance().GetGuild(); }

  engine::World world_;
  MercenaryServant hired_;
};

TEST_F(ServantPropertyInfoTest, ServantsOfEveryKindHaveTheSameNumbers) {
  guild().GuildMercenaryList() = {hired_};
  const Info own(1001, 2001, false, false);
  EXPECT_EQ(own.SSVHP, 1057);   // 2.5 + 1000 + 30 + 20, without its half, + 5
  EXPECT_EQ(own.SSVPATK, 210);  // 10 + 200
  EXPECT_EQ(own.SSVHV, 57);
  EXPECT_EQ(own.EnergyRestoreTime, 7);      // 5 + 2
  EXPECT_EQ(own.EnergyRestoreAttacked, 0);  // half a point
  // 105.7 + 210 + 28.5 of the stats, 120 of the spell, a sixteenth of 60 + 437.5 of the weapon
  EXPECT_EQ(own.SVCS, 495);

  const Info mercenary(1001, 2001, 77, false, false), trial(true, 801, 1001),
      described(1001, 10, 2, 1, 1, 2, 9, 1, 0, 0, 0, 0, 0, 2001, 1, 1);
  for (const Info* other : {&mercenary, &trial, &described}) {
    EXPECT_EQ(Stats(*other), Stats(own));
    EXPECT_EQ(other->SVCS, own.SVCS);
  }
}

// In the order of Stats, with a level that adds ten thousandths of a growth.
TEST_F(ServantPropertyInfoTest, EachStatHasItsOwnColumns) {
  UseTables({{"Servant", "ID,rank_info,star_info\n1,1,1"},
             {"ServantRankInfo",
              "ID,base_hp,base_physical_attack,base_physical_defense,base_magical_attack,base_magical_defense,"
              "base_physical_critical,base_magical_critical,base_physical_critical_multi,base_magical_critical_multi,"
              "base_hit,base_dodge,base_ignore_physical_defense,base_ignore_magical_defense,energy_restore_time,"
              "energy_restore_attacked,energy_restore_injured,energy_restore_killing_time\n"
              "101,1,2,3,4,5,6,7,8,9,10,11,12,13,140000,150000,160000,170000"},
             {"ServantStarInfo",
              "ID,hp_grow,physical_attack_grow,physical_defense_grow,magical_attack_grow,magical_defense_grow\n"
              "101,100000,200000,300000,400000,500000"}});
  EXPECT_THAT(Stats(Info(1, 10, 1, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0)),
              ElementsAre(101, 202, 303, 404, 505, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17));
}

TEST_F(ServantPropertyInfoTest, WeaponsCountWhenOwned) {
  struct Case {
    int64_t weapon;
    bool only;
    int score;
  } cases[] = {
      {2001, false, 495}, {2002, false, 519},                                   // fully promoted: a tenth more
      {2003, false, 464}, {9999, false, 464},                                   // locked, unknown
      {2001, true, 31},   {2003, true, 0},    {0, false, 519}, {0, true, 519},  // the better one
  };
  for (const Case& each : cases)
    EXPECT_EQ(Info(1001, each.weapon, each.only, false).SVCS, each.score) << each.weapon << each.only;
}

TEST_F(ServantPropertyInfoTest, HalvesOfAScoreGoToTheEvenNumber) {
  auto score = [](int rank) { return Info(1002, 1, rank, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0).SVCS; };
  EXPECT_EQ(score(1), 1234);  // 1234.5
  EXPECT_EQ(score(2), 1236);  // 1235.5
}

TEST_F(ServantPropertyInfoTest, BonusesMayBeNegative) {
  const Info info(1002, 10, 3, 1, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0);
  EXPECT_EQ(info.SSVHP, 0);  // 2.5 + 5 - 8 is -0.5
  EXPECT_EQ(info.SSVDV, -4);
}

TEST_F(ServantPropertyInfoTest, AnOutfitOfTheActivityCountsInIt) {
  ActivityPlay& play = UserInfo::GetInstance().getActivityPlay();
  play.SetIsOpen(true);
  play.SetSerial(8);
  const Info plain(1001, 2001, false, false), active(1001, 2001, false, true);
  EXPECT_EQ(active.SSVHP, 1585);  // 1057 and half as much again
  EXPECT_EQ(active.SSVPATK, plain.SSVPATK);
  EXPECT_EQ(active.SVCS, 548);  // 52.8 more

  hired_.CurrentFashion = 2;
  guild().GuildMercenaryList() = {hired_};
  EXPECT_EQ(Info(1001, 2001, 77, false, true).SSVHP, 1585);
}

TEST_F(ServantPropertyInfoTest, MercenariesAreHiredForAMode) {
  guild().HiredMercenaryList()[0] = {hired_};
  hired_.Level = 14;
  guild().HiredMercenaryList()[1] = {hired_};
  auto hitPoints = [] { return Info(1001, 2001, 0, true, false).SSVHP; };
  EXPECT_EQ(hitPoints(), 1057);
  PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>(0, 0, ModeType::expediton);
  EXPECT_EQ(hitPoints(), 1057);
  PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>(0, 0, ModeType::activity);
  EXPECT_EQ(hitPoints(), 1058);
}

TEST_F(ServantPropertyInfoTest, AllIsZeroForAServantThatThereIsNot) {
  guild().GuildMercenaryList() = {hired_};
  const struct {
    const char* which;
    Info info;
  } cases[] = {
      {"nobody", Info(0, 2001, false, false)},
      {"not in the roster", Info(1002, 0, false, false)},
      {"a mercenary with another weapon", Info(1001, 2002, 77, false, false)},
      {"a mercenary without a weapon", Info(1001, 0, 77, false, false)},
      {"of another role", Info(1001, 2001, 78, false, false)},
      {"not hired", Info(1001, 2001, 77, true, false)},
      {"an unknown trial", Info(true, 802, 1001)},
      {"an unknown rank", Info(1001, 1, 9, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2001, 1, 1)},
      {"an unknown star", Info(1001, 1, 2, 9, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2001, 1, 1)},
  };
  for (const auto& each : cases) {
    EXPECT_THAT(Stats(each.info), Each(0)) << each.which;
    EXPECT_EQ(each.info.SVCS, 0) << each.which;
  }
}

TEST_F(ServantPropertyInfoTest, WeaponsAddToTheAttackByLevelAndPromotion) {
  struct Case {
    int level, promoted;
    double attack;
  } cases[] = {{1, 1, 437.5}, {1, 2, 500}, {1, 3, 625}, {1, 5, 625}, {1, 0, 625}, {2, 1, 700}, {3, 1, 0}};
  for (const Case& each : cases) {
    EXPECT_EQ(Info::GetRestrictServantCfgWeaponPhysicalATK(1001, 2001, each.level, each.promoted), each.attack)
        << each.level << " " << each.promoted;
  }
  EXPECT_EQ(Info::GetWeaponPhysicalATK(1001, 2001, -1), 437.5);
  EXPECT_EQ(Info::GetWeaponPhysicalATK(1001, 2001, 2), 700);
  EXPECT_EQ(Info::GetMercenaryWeaponPhysicalATK(&hired_), 437.5);
  EXPECT_EQ(Info::GetMercenaryWeaponMagicalATK(nullptr), 0);

  engine::TestLog log;
  EXPECT_EQ(Info::GetWeaponMagicalATK(1001, 2004, -1), 0);
  EXPECT_EQ(log.Count("Weapon为空"), 0);
  EXPECT_EQ(Info::GetWeaponPhysicalATK(1001, 2004, -1), 0);
  EXPECT_EQ(log.Count("Weapon为空,sv:1001  weapon:2004"), 1);
}

TEST_F(ServantPropertyInfoTest, ScriptsGetTheSameAnswers) {
  const std::vector<Value> answers = engine::Lua().DoText(R"(
      local Entity = Tolvane.Mirel.Data.Entity
      return Tolvane.ServantPropertyInfo(1001, 2001, false, false).SVCS,
             Tolvane.ServantPropertyInfo.GetWeaponPhysicalATK(1001, 2001, -1),
             Entity.UserCombatscoreHelper.GetTotalCombatscore(),
             Entity.ServantInfoHelper.GetServantPropertyInfo(1001),
             Entity.UserInfo.GetInstance():GetProgress():GetLevelByID(11),
             Entity.ProgressInfoHelper.CanSetTargerWeapon(2003),
             Entity.UserInfoHelper.CanBuyGold())",
                                                          "test");
  EXPECT_THAT(answers, testing::ElementsAre(Value(495.0), Value(437.5), Value(0.0), Value(), Value(), Value("CE41155"),
                                            Value("CE40901")));
}

TEST_F(ServantPropertyInfoTest, AForeignWeaponInATrialGrowsInTwoWays) {
  const ObservableServantWeapon weapon(2004, 1001, true, 2, 0, 0);
  const TypeCsvChallenge& trial = *ManagerCsv::GetInstance().GetChallenge(801);
  EXPECT_EQ(Info::GetRestrictServantWeaponPhysicalATK(weapon, trial), 200);  // like its servant's, as promoted
  EXPECT_EQ(Info::GetRestrictServantWeaponMagicalATK(weapon, trial), 12.5);  // like the trial's, as the trial says
}

}  // namespace
}  // namespace Tolvane
