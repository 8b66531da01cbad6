#include "battle/units/hero/BuildPowerAndSharp.h"

#include "assets/AssetsManager.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/StateVO.h"
#include "battle/units/EnergyRegenEvents.h"
#include "battle/units/hero/GuildCache.h"
#include "battle/units/hero/HeroOnField.h"
#include "core/PausePool.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using Framework::Event::EventEngine;
using Mirel::Battle::Event::EnergyRegenActiveEvent;
using Mirel::Battle::Event::EnergyRegenFadeoutEvent;
using Gauge = BuildPowerAndSharp;
using testing::ElementsAre;

class GaugesTest : public HeroOnField {
 protected:
  GaugesTest() {
    EnterHero();
    Gauges().ResetPowerAndSharp();
  }

  static auto Are(float first, float second, float third) {
    return testing::Pointwise(testing::FloatNear(0.05f), std::vector{first, second, third});
  }
  std::vector<float> Powers() const {
    std::vector<float> powers;
    for (int64_t servant : kServants) powers.push_back(Gauges().GetServantPower(servant));
    return powers;
  }
  std::vector<float> Sharpness() const {
    std::vector<float> values;
    for (int64_t weapon : kWeapons) values.push_back(Gauges().GetWeaponSharp(weapon));
    return values;
  }

  void Attack(const Ref<Entity>& attacker) const {
    AttackEvent attack;
    attack.source = attacker;
    hero->attackDelegate(attack);
  }
  void Hit(const Ref<Entity>& defender, float health) const {
    HitEvent hit;
    hit.defencer = defender;
    hero->hitDelegate(hit);
    DamageEvent damage;
    damage.defencer = defender;
    damage.bloodCut = health;
    hero->damageDelegate(damage);
  }
};

// The rates are those of TestCombat::Role.
TEST_F(GaugesTest, AMinuteOfFightingAddsUp) {
  field.Steps(10 * kSecond);
  EXPECT_THAT(Powers(), Are(100, 100, 100));
  EXPECT_THAT(Sharpness(), Are(90, 100, 100));

  // Five attacks cost 2 each. Two hits cost 3 and give 20 each, and their 10 % of health give 30.
  EventEngine::FireEvent(EnergyRegenActiveEvent());
  for (int i = 0; i < 5; ++i) Attack(hero);
  for (int i = 0; i < 2; ++i) Hit(hero, 50);
  field.Steps(10 * kSecond);
  EXPECT_THAT(Powers(), Are(320, 320, 320));
  EXPECT_THAT(Sharpness(), Are(64, 100, 100));

  Gauges().ChangeWeapon(kServants[1]);
  field.Steps(5 * kSecond);
  EXPECT_THAT(Powers(), Are(395, 395, 395));
  EXPECT_THAT(Sharpness(), Are(84, 90, 100));

  // Regeneration goes on for 1.5 of these 15 seconds.
  EventEngine::FireEvent(EnergyRegenFadeoutEvent());
  field.Steps(15 * kSecond);
  EXPECT_THAT(Powers(), Are(552.5f, 552.5f, 552.5f));
  EXPECT_THAT(Sharpness(), Are(90, 75, 100));

  // Ten seconds between two zones change nothing; ten with a guild's handicaps follow.
  Mirel::Level::ZoneState::isAnyZoneInFight() = false;
  field.Steps(10 * kSecond);
  field.BeginFight();
  GuildCache guild;
  guild.OpenReducePower(0.5f, kServants[0]);
  guild.OpenReduceSharp(3, kServants[1]);
  field.Steps(10 * kSecond);
  EXPECT_THAT(Powers(), Are(602.5f, 652.5f, 652.5f));
  EXPECT_THAT(Sharpness(), Are(90, 45, 100));
}

TEST_F(GaugesTest, OfWhatHappensToASummonOnlyItsDamageCounts) {
  const Ref<Entity> summon = field.AddUnit({5, 0, 0});
  Attack(summon);
  Hit(summon, 100);
  EXPECT_THAT(Powers(), Are(30, 30, 30));
  EXPECT_THAT(Sharpness(), Are(100, 100, 100));
}

TEST_F(GaugesTest, RegenerationEndsFortyFiveRunningStepsAfterTheLastBlow) {
  int exits = 0;
  hero->battleStateDelegate += [&](const BattleStateEvent& event) { exits += event.type == event.TYPE_EXIST; };
  for (int blow = 0; blow < 2; ++blow) {
    EventEngine::FireEvent(EnergyRegenActiveEvent());
    EventEngine::FireEvent(EnergyRegenFadeoutEvent());
    field.Steps(44);
  }
  PausePool::PauseButton();
  field.Steps(5 * kSecond);
  PausePool::ResumeButton();
  EXPECT_TRUE(hero->isEnergyRegenActived());
  field.Steps(1);
  EXPECT_FALSE(hero->isEnergyRegenActived());
  field.Steps(2 * kSecond);
  EXPECT_EQ(exits, 1);
}

TEST_F(GaugesTest, ABluntWeaponIsReportedOnce) {
  int changes = 0, blunt = 0;
  hero->weaponSharChangepDelegate += [&](const WeaponSharpChangeEvent&) { ++changes; };
  hero->weaponSharpDelegate += [&](const WeaponSharpEvent&) { ++blunt; };
  Gauges().ChangeWeaponSharp(kWeapons[0], 0.05f);
  field.Steps(kSecond);
  EXPECT_EQ(changes, 2);
  EXPECT_EQ(blunt, 1);
}

TEST_F(GaugesTest, TakingUpTheWeaponInHandCostsAgain) {
  std::vector<int> events;
  hero->weaponDelegate += [&](const WeaponEvent& event) { events.push_back(event.type); };
  Gauges().ChangeWeaponSharp(kWeapons[0], 2);
  Gauges().ChangeWeapon(kServants[0]);
  EXPECT_THAT(events, ElementsAre(WeaponEvent::TYPE_OFF, WeaponEvent::TYPE_ON));
  EXPECT_EQ(Gauges().GetCurrentWeaponEnterSharp(), -3);
  EXPECT_EQ(Gauges().IsCanChangeWeapon(), Gauge::kCoolingDown);
  field.Steps(2 * kSecond);
  EXPECT_EQ(Gauges().GetCurrentWeaponSharp(), 0);
  EXPECT_EQ(Gauges().IsCanChangeWeapon(), Gauge::kCanChange);
}

TEST_F(GaugesTest, ASkillNeedsAFreeHeroATargetAndFullPower) {
  const auto tips =
      AssetsManager::LoadAndInstantiate("UI/Prefab/Fighting/LabelTipsPanel", AssetsManager::AssetsType::UIPrefab);
  const int64_t servant = kServants[1];
  EXPECT_EQ(Gauges().IsCanReleaseSkill(404), Gauge::kNoActiveSkill);
  hero->stateMngr.stateMngrOOC.addState(CLStateOOC::silence);
  EXPECT_EQ(Gauges().IsCanReleaseSkill(servant), Gauge::kHeroDisabled);
  hero->stateMngr.stateMngrOOC.subState(CLStateOOC::silence);
  EXPECT_EQ(Gauges().IsCanReleaseSkill(servant), Gauge::kNoTarget);

  Gauges().ChangeServantPower(servant, 999);
  Gauges().ReleaseSkill(servant);
  EXPECT_TRUE(tips->FindChild("tip0")->ActiveSelf());
  EXPECT_THAT(Powers(), Are(0, 999, 0));

  hero->currentTarget = field.AddMonster({0, 0, 3});
  EXPECT_EQ(Gauges().IsCanReleaseSkill(servant), Gauge::kPowerNotFull);
  Gauges().ChangeServantPower(servant, Gauge::POWER_MAX);
  EXPECT_EQ(Gauges().IsCanReleaseSkill(servant), Gauge::kCanRelease);
  Gauges().LockPower();
  Gauges().ReleaseSkill(servant);
  EXPECT_THAT(Powers(), Are(0, 0, 0)) << "the lock does not save it";
  EXPECT_EQ(casts.size(), 1u);
}

TEST_F(GaugesTest, ASkillThatIsBrokenOffOnTheWayToItsTargetCostsNothing) {
  SkillProperty& skill = SkillTPLManager::GetInstance().GetSkillTPL(TestCombat::kSkill)->property;
  skill.distanceType = Skill::DISTANCE_CHECK_POINT_TO_POINT;
  skill.distanceMaxCast = 2;
  hero->currentTarget = field.AddMonster({0, 0, 9});
  Gauges().ChangeServantPower(kServants[1], Gauge::POWER_MAX);
  Gauges().ReleaseSkill(kServants[1]);
  field.Steps(3);
  EXPECT_LT(Gauges().GetServantPower(kServants[1]), 100);
  hero->OnSlidingStart({1, 0, 0});
  EXPECT_EQ(Gauges().GetServantPower(kServants[1]), Gauge::POWER_MAX);
  field.Steps(1);
  EXPECT_EQ(Gauges().GetServantPower(kServants[1]), Gauge::POWER_MAX);
  EXPECT_THAT(casts, testing::IsEmpty());
}

TEST_F(GaugesTest, ScriptsModifyTheGaugesThatTheyName) {
  Gauges().ModifyServantPower(Gauge::SERVANT_CURRNET, 1200, 0);
  Gauges().ModifyServantPower(Gauge::SERVANT_NOT_CURRNET, 20, 0);
  Gauges().ModifyServantPower(Gauge::SERVANT_SPECIFIL, -50, kServants[2]);
  Gauges().ModifyServantPower(Gauge::SERVANT_ALL, 1, 0);
  Gauges().ModifyServantPower(Gauge::SERVANT_SPECIFIL, 7, 404);
  EXPECT_THAT(Powers(), Are(1201, 21, -29));

  Gauges().ModifyWeaponSharp(Gauge::WEAPON_CURRNET, -130, 0, 0);
  Gauges().ModifyWeaponSharp(Gauge::WEAPON_NOT_CURRNET, 40, 0, Gauge::kAmendSet);
  Gauges().ModifyWeaponSharp(Gauge::WEAPON_SPECIFIL, 70, kWeapons[2], 0);
  Gauges().ModifyWeaponSharp(Gauge::WEAPON_SPECIFIL, 70, 404, 0);
  EXPECT_THAT(Sharpness(), Are(0, 40, 100));

  field.Steps(3);
  EXPECT_THAT(Powers(), Are(1000, 22, -28));
}

TEST_F(GaugesTest, LockedGaugesStandStill) {
  Gauges().LockPower();
  hero->GetState().isCannotChangeWeaponSharp = 1;
  Hit(hero, 100);
  Gauges().ModifyServantPower(Gauge::SERVANT_ALL, 5, 0);
  Gauges().ModifyWeaponSharp(Gauge::WEAPON_CURRNET, -5, 0, 0);
  field.Steps(kSecond);
  EXPECT_THAT(Powers(), Are(0, 0, 0));
  EXPECT_THAT(Sharpness(), Are(100, 100, 100));
}

TEST_F(GaugesTest, AnExpeditionKeepsItsPowerButNotItsWear) {
  Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode =
      std::make_shared<TestBattle>(0, 0, TestBattle::ModeType::expediton);
  field.Steps(kSecond);
  Gauges().ResetPowerAndSharp();
  EXPECT_THAT(Powers(), Are(10, 10, 10));
  EXPECT_THAT(Sharpness(), Are(100, 100, 100));
}

TEST_F(GaugesTest, CriticalHitsComeBackAlsoWhenSwitchedOffTwice) {
  PropertyValue& critical = hero->GetProperty()->BPCR;
  critical.SetBasicValue(0.25f);
  GuildCache guild;
  guild.OpenNoCrit();
  guild.OpenNoCrit();
  EXPECT_EQ(critical.GetValue(), -1);
  engine::TestLog log;
  guild.Clear();
  guild.CloseNoCrit();
  EXPECT_EQ(critical.GetValue(), 0.25f);
  EXPECT_EQ(log.Count("revertToCrit not called"), 1);
  EXPECT_EQ(log.Count("No cache ."), 1);
}

}  // namespace
}  // namespace Tolvane
