// A blow from its throw to the lost hit points, through the buffs of both sides.
#include <gmock/gmock.h>

#include "battle/buffs/kinds/CountingBuffs.h"
#include "battle/buffs/kinds/ShieldBuffs.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/packs/HealthPack.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleData.h"
#include "support/TestDuel.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

constexpr const char *kDealing = R"(BuffGroup: "2")", *kTaking = R"(BuffGroup: "3")";

class Damage : public TestDuel {
 protected:
  void Heal(Ref<Entity> unit, float amount) { PackUtil::CreateHealPack(attacker, unit, {}, {.specialValue = amount}); }
  float Lost(Ref<Fighter> unit) const { return TestField::kHP - unit->property.HP; }
};

TEST_F(Damage, BuffsActBeforeHealsAndHealsBeforeDamage) {
  Define(1, 11, {{4, 10000}}, R"(BuffGroup: "5")");  // doubles heals
  Define(2, 10, {{4, -5000}}, kTaking);              // halves damage
  defender->property.HP = 100;
  Throw(500);
  Heal(defender, 100);
  PackUtil::CreateBuffPack({1, 2, 0}, {1, 1, 1}, 1, defender, attacker, nullptr, 1, true);
  EXPECT_EQ(defender->property.HP, 100);  // nothing lands before the late step
  field.Steps(1);
  EXPECT_EQ(defender->property.HP, 100 + 200 - 250);
}

TEST_F(Damage, TheNewestBlowLandsFirstAndDeathDropsTheRest) {
  std::vector<float> losses, totals;
  defender->damageDelegate += [&](const DamageEvent& event) { losses.push_back(event.bloodCut); };
  defender->damage2Delegate += [&](const DamageEvent2& event) { totals.push_back(event.bloodCut); };
  for (const int amount : {5, 1200, 30}) Throw(amount);
  field.Steps(2);
  EXPECT_THAT(losses, testing::ElementsAre(30, 970));
  EXPECT_THAT(totals, testing::ElementsAre(30, 1200));
  EXPECT_EQ(BattleData::Instance().HeroDamage, 1230);
  EXPECT_TRUE(defender->isDead());
  EXPECT_EQ(Throw(1), nullptr);
}

TEST_F(Damage, AUnitThatTheBlowRemovesStillFinishesIt) {
  defender->vanishes = true;
  std::string heard;
  defender->damage2Delegate += [&](const DamageEvent2&) { heard = defender->events; };
  Throw(5);
  Throw(2000);
  field.Steps(2);
  EXPECT_FALSE(defender);
  EXPECT_EQ(heard, "HitEvent DamageEvent DamageEvent2 ");
  EXPECT_EQ(BattleData::Instance().HeroDamage, 2000);
}

TEST_F(Damage, ABlowOutlivesItsAttacker) {
  Define(1, 9, {{10, 10000}}, R"(BuffGroup: "6")");
  Add(1, attacker);
  const auto pack = Throw(40);
  attacker->Remove();
  field.Steps(1);
  PackUtil::ThrowToTarget(defender, pack);  // by now its object is gone for good
  field.Steps(1);
  EXPECT_EQ(Lost(defender), 80);
}

TEST_F(Damage, TheTagDecidesWhichEventsAreRaised) {
  const Ref<Fighter> master = AddFighter({5, 0, 0}, TestField::kMonsterGroup);
  defender->SetMaster(master);
  const std::tuple<int, const char*, const char*, const char*> cases[] = {
      {0, "", "", ""},
      {16, "AttackEvent ", "", ""},
      {32, "", "HitEvent ", "HitEvent "},
      {64, "", "DamageEvent DamageEvent2 ", "DamageEvent "},
  };
  for (const auto& [tag, onAttacker, onDefender, onMaster] : cases) {
    attacker->events = defender->events = master->events = "";
    Strike(10, kPhysical, tag);
    EXPECT_EQ(attacker->events, onAttacker) << tag;
    EXPECT_EQ(defender->events, onDefender) << tag;
    EXPECT_EQ(master->events, onMaster) << tag;
  }
}

TEST_F(Damage, AHealThrownByTheBlowWaitsForTheNextStep) {
  defender->damageDelegate += [&](const DamageEvent&) { Heal(defender, 60); };
  EXPECT_EQ(Strike(100), 100);
  field.Steps(1);
  EXPECT_EQ(Lost(defender), 40);
}

TEST_F(Damage, AmountsAreWholeAndFinite) {
  const float kInfinity = std::numeric_limits<float>::infinity();
  for (const auto& [amount, lost] : {std::pair{0.4f, 1}, {2.5f, 2}, {3.5f, 4}, {kInfinity, 0}, {std::nanf(""), 0}}) {
    defender->property.HP = TestField::kHP;
    Throw(0)->result.nullBlood = amount;
    field.Steps(1);
    EXPECT_EQ(Lost(defender), lost) << amount;
  }
  EXPECT_EQ(PackUtil::CreateHealPack(attacker, defender, {}, {.specialValue = kInfinity})->healValue, 0);
  Throw(0)->result = {3e38f};
  field.Steps(1);
  EXPECT_EQ(defender->property.HP, 0);
}

TEST_F(Damage, BuffsChangeTheAmount) {
  const struct {
    const char* what;
    int kind;
    Arguments arguments;
    const char* side;
    int layers, type, lost;
  } cases[] = {
      {"linear", 10, {{4, 2000}}, kDealing, 2, kPhysical, 140},
      {"flat, by level", 10, {{10, 4}, {11, 3}}, kDealing, 2, kMagical, 120},
      {"a ceiling", 10, {{4, 5000}, {7, 10}}, kDealing, 2, kPhysical, 120},
      {"a floor", 10, {{4, -5000}, {7, -10}}, kTaking, 2, kPhysical, 80},
      {"never below 0", 10, {{14, -9000}}, kTaking, 2, kTrue, 0},
      {"compounding", 10, {{4, 1000}, {20, 1}}, kDealing, 3, kPhysical, 133},
      {"another type tag", 10, {{4, 5000}, {19, 6}}, kDealing, 1, kPhysical, 100},
      {"any type tag", 10, {{4, 5000}, {19, -1}}, kDealing, 1, kPhysical, 150},
      {"in the wrong group", 10, {{4, 5000}}, R"(BuffGroup: "1|x| |14")", 1, kPhysical, 100},
      {"a share of an attribute", 10, {{21, 1}, {22, 500}, {23, 4}}, kDealing, 1, kPhysical, 150},
      {"only crits hurt", 50, {{4, 5000}}, kTaking, 1, kPhysical, 1},
      {"a cap", 27, {{4, 500}, {5, 10}}, kTaking, 1, kPhysical, 60},
      {"a cap with its extra point", 27, {{8, 10}, {9, 5}}, kTaking, 1, kMagical, 21},
      {"a cap by layers, bounded", 27, {{4, 200}, {13, 200}, {22, 300}, {23, 500}}, kTaking, 3, kPhysical, 50},
      {"resisted", 24, {{4, 3}}, kTaking, 2, kTrue, 0},
      {"not resisted", 24, {{4, 1}}, kTaking, 2, kTrue, 100},
      {"a share absorbed", 22, {{4, 2}, {5, 3000}, {6, 5}}, kTaking, 1, kMagical, 70},
      {"shields stop no magic", 12, {{6, 500}, {8, 500}}, kTaking, 1, kMagical, 100},
      {"dodged", 26, {{4, 10000}}, R"(BuffGroup: "13")", 1, kPhysical, 0},
      {"immune", 4, {{7, 2}}, "", 1, kPhysical | kMagical, 100},
      {"immune to all", 4, {{7, 1024}}, "", 1, kTrue, 0},
  };
  int64_t id = 0;
  for (const auto& each : cases) {
    Define(++id, each.kind, each.arguments, each.side);
    const auto buff = Add(id, each.side == kDealing ? attacker : defender, each.layers);
    defender->property.HP = TestField::kHP;
    EXPECT_EQ(Strike(100, each.type), each.lost) << each.what;
    buff->OnDestory();
  }
}

TEST_F(Damage, ACritPassesTheSpecialModifier) {
  Define(1, 50, {{4, 5000}, {5, 7}}, kTaking);
  Add(1, defender);
  Throw(100)->param.isPhasicCrit = true;
  field.Steps(1);
  EXPECT_EQ(Lost(defender), 57);
}

TEST_F(Damage, AShieldIsSpentAndTheBlowThatBreaksItPassesWhole) {
  Define(1, 12, {{4, 4}, {8, 8}}, R"(BuffGroup: "3" StackType: 1)");
  const struct {
    int blow;
    float lost, physical, all;
  } cases[] = {{4, 0, 0, 8}, {10, 0, 0, 2}, {12, 0, 0, 0}, {13, 13, 0, 0}, {1, 0, 3, 8}};
  for (const auto& each : cases) {
    const auto shield = std::static_pointer_cast<BuffDamageShield>(Add(1, defender));  // stacking refills it
    EXPECT_EQ(Strike(each.blow), each.lost) << each.blow;
    EXPECT_EQ(std::pair(shield->PhysicalAbsorb, shield->AllAbsorb), std::pair(each.physical, each.all)) << each.blow;
    EXPECT_EQ(defender->GetShieldBuffDic()->begin()->second, each.physical + each.all);
  }
}

TEST_F(Damage, AResistanceCostsALayerOnlyWhenItCancelsSomething) {
  Define(1, 24, {{4, 1}}, kTaking);
  const auto resistance = Start(1, defender, 2);
  Strike(10, kMagical);
  EXPECT_EQ(resistance->layerCount(), 2);
  for (int i = 0; i < 3; ++i) Throw(10);
  field.Steps(1);
  EXPECT_EQ(Lost(defender), 20);
  EXPECT_TRUE(resistance->isDestroy);
}

TEST_F(Damage, CountersAddUpTheirSideUntilOneOfTheOtherSideStands) {
  const auto counter = [&](int64_t id, int category, int stage, const char* group, Ref<Entity> unit) {
    Define(id, 25, {{4, category}, {5, 1}, {6, 1}, {7, stage}}, group);
    return std::static_pointer_cast<BuffDamageTotal2>(Add(id, unit));
  };
  Define(9, 10, {{4, -5000}}, kTaking);
  Add(9, defender);
  const auto dealt = counter(1, 1, 2, kDealing, attacker);
  const auto before = counter(2, 2, 1, kTaking, defender), after = counter(3, 2, 2, kTaking, defender);
  counter(4, 1, 2, kTaking, defender);
  const auto hidden = counter(5, 2, 2, kTaking, defender);
  Strike(100, kPhysical | kMagical | kTrue);
  EXPECT_THAT((std::array{dealt->total, before->total, after->total, hidden->total}),
              testing::ElementsAre(200, 200, 150, 0));
  EXPECT_EQ(after->valueParam.magicDamage, 100);
}

TEST_F(Damage, AttackersHealByWhatTheyDealAndByOverkill) {
  Define(1, 9, {{4, 2000}, {5, 3}, {10, 1000}}, R"(BuffGroup: "6")");
  Define(2, 31, {{4, 2500}}, R"(BuffGroup: "6")");
  attacker->property.HP = 100;
  const auto steal = Add(1, attacker);
  Strike(100);
  field.Steps(1);
  EXPECT_EQ(attacker->property.HP, 133);

  steal->OnDestory();
  Add(2, attacker, 2);
  Strike(900 + 300);
  field.Steps(1);
  EXPECT_EQ(attacker->property.HP, 133 + 150);
}

class LifeLink : public Damage {
 protected:
  void Link(const Arguments& arguments) {
    Define(1, 21, arguments, R"(BuffGroup: "11")");
    for (const Ref<Fighter>& unit : {second, third, defender}) Start(1, unit);
    second->events = defender->events = "";
  }
  std::array<float, 3> Losses() const { return {Lost(defender), Lost(second), Lost(third)}; }

  Ref<Fighter> second = AddFighter({3, 0, 3}, TestField::kMonsterGroup);
  Ref<Fighter> third = AddFighter({6, 0, 3}, TestField::kMonsterGroup);
};

TEST_F(LifeLink, DividesTheBlowAndTheStruckUnitsShareComesAStepLater) {
  Link({{4, 1}, {5, 5000}});
  Strike(100);
  EXPECT_THAT(Losses(), testing::ElementsAre(0, 50, 50));
  field.Steps(5);
  EXPECT_THAT(Losses(), testing::ElementsAre(50, 50, 50));
  EXPECT_EQ(defender->events, "HitEvent DamageEvent DamageEvent2 ");
  EXPECT_EQ(second->events, "DamageEvent DamageEvent2 ");
}

TEST_F(LifeLink, RepeatsTheBlow) {
  Link({{4, 2}, {6, -5000}, {7, 1000}});
  Strike(100);
  field.Steps(5);
  EXPECT_THAT(Losses(), testing::ElementsAre(50, 110, 110));
}

TEST_F(LifeLink, OfAnUnknownTypeLinksNothing) {
  Link({{4, 3}});
  Strike(100);
  EXPECT_THAT(Losses(), testing::ElementsAre(100, 0, 0));
}

TEST_F(LifeLink, ThatArrivesWithTheBlowDoesNotSwallowIt) {
  Define(1, 21, {{4, 1}}, R"(BuffGroup: "11")");
  PackUtil::CreateBuffPack({1}, {1}, 1, defender, attacker, nullptr, 1, true);
  Strike(100);
  field.Steps(1);
  EXPECT_THAT(Losses(), testing::ElementsAre(100, 0, 0));
}

TEST_F(Damage, CounterAttacksAnswerOnceAndUpToTheirLimit) {
  constexpr int kEventTarget = 5;
  Define(1, 7, {{4, 3}, {5, 5000}, {6, 5}, {8, 1000}, {16, kEventTarget}, {21, 10000}, {22, 1000}},
         R"(BuffGroup: "7")");
  Add(1, defender);
  Add(1, attacker);  // an answer is not answered
  Strike(40);
  field.Steps(3);
  EXPECT_EQ(Lost(attacker), 20 + 5 + 10);
  EXPECT_EQ(Lost(defender), 40);

  Strike(40, kPhysical, /*damageTag=*/0);
  Strike(600);
  field.Steps(1);
  EXPECT_EQ(Lost(attacker), 35 + 100);
}

TEST_F(Damage, NoMoreThanAThousandBlowsWaitOnAUnit) {
  engine::TestLog log;
  defender->property.BHP.SetBasicValue(defender->property.HP = 5000);
  for (int blow = 0; blow < 1500; ++blow) Throw(1);
  field.Steps(1);
  EXPECT_EQ(defender->property.HP, 4000);
  EXPECT_EQ(log.Count("no more than 1000 packs"), 1);
}

TEST_F(Damage, FloatingNumbersSayWhatBecameOfTheBlow) {
  const Ref<HeroEntity> hero = field.AddHero({9, 0, 0});
  DamageInfo latest;
  Mirel::Level::Battle2DUIManager::GetInstance().ShowNumber = [&](const DamageInfo& number) { latest = number; };
  const auto shown = [&] {
    field.Steps(1);
    return latest;
  };
  Throw(0)->result = {0.4f, 2.5f};
  const DamageInfo plain = shown();
  EXPECT_THAT((std::array{plain.physicValue, plain.magicValue, plain.solidValue}), testing::ElementsAre(1, 2, 0));
  EXPECT_TRUE(plain.target == defender->Owner() && plain.attacker == attacker->Owner() &&
              plain.player == hero->Owner());

  Define(1, 12, {{4, 50}}, kTaking);
  Add(1, defender);
  Throw(10);
  EXPECT_TRUE(shown().isAbsorb);
  defender->GetState().isAllImmue = 1;
  Throw(10);
  const DamageInfo immune = shown();
  EXPECT_TRUE(immune.isImmue && !immune.isAbsorb);
}

}  // namespace
}  // namespace Tolvane
