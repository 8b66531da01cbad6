#include "battle/units/input/ManagerAutoCombat.h"

#include "battle/hud/skills/UIBattleSkill.h"
#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/skills/Skill.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/HeroOnField.h"
#include "support/SampleBattle.h"

namespace Tolvane {
namespace {

using namespace Mirel::Level;
using Framework::Event::EventEngine;
using AutoCombat = MngrData::AutoCombat;

const Vec3 kNavPoints[] = {{0, 0, 6}, {0, 0, -20}};

struct TwoZones : TestBattle {
  Vec3 GetNavPoint(int, int zoneIdx) const override { return kNavPoints[zoneIdx]; }
};

class AutoCombatTest : public HeroOnField {
 protected:
  AutoCombatTest() {
    Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TwoZones>();
    SceneObject::Create("buttons")->Add<UIBattleSkill>();
    const auto level = std::make_shared<Model::InstanceSettingData>();
    level->EnemyLayer.areas = {{.zones = std::vector<Model::Zone>(2)}};
    BattleFieldManager::GetInstance().OnLoadIn(level, SceneObject::Create("field"), false);
    EnterHero();
    ZoneState::isAnyZoneInFight() = false;
    field.Steps(1);
  }

  void SetMode(AutoCombat mode) { MngrData::instance().SetAutoCombatMode(mode); }
  bool IsAt(Vec3 point) const { return glm::distance(hero->feetPosition(), point) < 1; }
  int CastsOf(int64_t skillID) const { return std::ranges::count(casts, skillID, &Cast::skillID); }
};

TEST_F(AutoCombatTest, ClearsAZoneAndReachesTheNextHoweverLongTheWalk) {
  field.AddWall({-5, 0, -4}, {50, 1});  // the way round it is some 60 m long
  SetMode(AutoCombat::SemiAutomatic);
  ASSERT_TRUE(field.StepUntil([&] { return IsAt(kNavPoints[0]); }));

  EventEngine::FireEvent(Event::PlayerEnterZoneEvent(0, 0));
  std::vector<Ref<Entity>> monsters{field.AddMonster({-12, 0, 6}), field.AddMonster({-20, 0, 12})};
  for (int blow = 0; blow < 4; ++blow) {
    ASSERT_TRUE(StepUntilCast());
    const Ref<Entity> struck = casts.back().target;
    struck->SetHP(static_cast<int64_t>(struck->GetProperty()->HP - TestField::kHP / 2));
  }
  EXPECT_TRUE(monsters[0]->isDead() && monsters[1]->isDead());

  EventEngine::FireEvent(Event::MonsterInZoneClearEvent(0, 0, false));
  field.Steps(11 * kSecond);
  ASSERT_FALSE(IsAt(kNavPoints[1])) << "the walk is meant to outlast one command";
  EXPECT_TRUE(field.StepUntil([&] { return IsAt(kNavPoints[1]); }, 10 * kSecond));
}

TEST_F(AutoCombatTest, WalksOnAfterItsCommandWasBrokenOff) {
  SetMode(AutoCombat::Automatic);
  field.Steps(5);
  hero->execAITreeBreak(false);
  EXPECT_TRUE(field.StepUntil([&] { return IsAt(kNavPoints[0]); }, 3 * kSecond));
}

TEST_F(AutoCombatTest, AWayThatIsFoundDuringAJumpIsNotWalked) {
  SetMode(AutoCombat::Automatic);
  field.Steps(1);
  hero->ExecJump2Point({4, 0, 0}, {}, 0.8f);
  EXPECT_TRUE(field.StepUntil([&] { return !hero->IsJump2Point(); }, 3 * kSecond));
}

// A walk that nobody ends gives up after ten seconds, and then stops the hero in every step.
TEST_F(AutoCombatTest, SwitchedOffOnItsWayItLeavesTheHeroToTheStick) {
  SetMode(AutoCombat::SemiAutomatic);
  ASSERT_TRUE(field.StepUntil([&] { return hero->isAITree(AITreeType::moveToPosition); }));
  SetMode(AutoCombat::None);
  Vec3 before = hero->feetPosition();
  for (int second = 0; second < 12; ++second) {
    before = hero->feetPosition();
    for (int step = 0; step < kSecond; ++step) {
      hero->OnSlidingStart({second % 2 == 0 ? -1 : 1, 0, 0});
      field.Steps(1);
    }
  }
  EXPECT_GT(hero->feetPosition().x, before.x + 3);
}

TEST_F(AutoCombatTest, ReleasesSkillsTwoSecondsApartAndOnlyInFullyAutomaticMode) {
  EventEngine::FireEvent(Event::PlayerEnterZoneEvent(0, 0));
  field.AddMonster({0, 0, 2});
  for (int64_t servant : kServants) Gauges().ChangeServantPower(servant, BuildPowerAndSharp::POWER_MAX);
  SetMode(AutoCombat::SemiAutomatic);
  field.Steps(2 * kSecond);
  EXPECT_EQ(CastsOf(TestCombat::kSkill), 0);
  EXPECT_GT(CastsOf(TestCombat::kBlow), 0);

  SetMode(AutoCombat::Automatic);
  field.Steps(3 * kSecond);
  EXPECT_EQ(CastsOf(TestCombat::kSkill), 2);
  EXPECT_EQ(Gauges().GetServantPower(kServants[2]), BuildPowerAndSharp::POWER_MAX);
}

TEST_F(AutoCombatTest, SwapsABluntWeaponForTheSharpestUsableOne) {
  EventEngine::FireEvent(Event::PlayerEnterZoneEvent(0, 0));
  SetMode(AutoCombat::SemiAutomatic);
  const auto weaponWith = [&](float second, float third) {
    Gauges().ChangeWeaponSharp(kWeapons[0], 2);
    Gauges().ChangeWeaponSharp(kWeapons[1], second);
    Gauges().ChangeWeaponSharp(kWeapons[2], third);
    field.Steps(2);
    return Gauges().currWeaponID;
  };
  EXPECT_EQ(weaponWith(20, 20), kWeapons[0]);
  EXPECT_EQ(weaponWith(21, 60), kWeapons[2]);
}

TEST_F(AutoCombatTest, EndsWithADragAndRestsOnceTheBattleIsDecided) {
  SetMode(AutoCombat::Automatic);
  field.Steps(5);
  hero->OnSlidingStart({1, 0, 0});
  hero->AdvExecFinishMove();
  EXPECT_EQ(MngrData::instance().AutoCombatMode(), AutoCombat::None);

  EventEngine::FireEvent(Event::QuestAccomplishedEvent());
  SetMode(AutoCombat::Automatic);
  EXPECT_FALSE(field.StepUntil([&] { return IsAt(kNavPoints[0]); }, 3 * kSecond));
  ManagerAutoCombat::instance()->Reset();
  EXPECT_TRUE(field.StepUntil([&] { return IsAt(kNavPoints[0]); }));
}

TEST(SampleAutoCombatTest, StrikesAgainAfterABlowThatEndedAFight) {
  SampleBattle battle;
  battle.Start();
  MngrData::instance().SetAutoCombatMode(AutoCombat::Automatic);
  const auto isStriking = [] {
    const auto& blow = HeroEntity::instance->activeSkill;
    return blow && blow->stage == Skill::STAGE_CHANNEL;
  };
  const auto isInFight = [](int zoneIdx) {
    return BattleFieldManager::GetInstance().FindZone(0, zoneIdx)->IsInBattler();
  };
  ASSERT_TRUE(battle.StepUntil([&] { return isInFight(0); }));
  ASSERT_TRUE(battle.StepUntil([&] {
    if (isStriking()) battle.KillEnemies();
    return !isInFight(0);
  }));
  ASSERT_TRUE(battle.StepUntil([&] { return isInFight(1) && !battle.Enemies().empty(); }));
  EXPECT_TRUE(battle.StepUntil(isStriking, 8));
}

TEST(SampleAutoCombatTest, WinsTheSampleLevelAgainstMonstersThatFightBack) {
  SampleBattle battle;
  battle.isPeaceful = false;
  battle.Choose(battle.ChooseStory(), {1001, 1002, 1003});
  battle.Start();
  MngrData::instance().SetAutoCombatMode(AutoCombat::Automatic);
  ASSERT_TRUE(battle.StepUntil([&] { return battle.mode().GetState() != SampleBattle::State::CoreCombat; }, 180));
  EXPECT_EQ(battle.mode().GetState(), SampleBattle::State::PostCombatWin);
  EXPECT_LT(HeroEntity::instance->GetHPRate(), 1);
}

}  // namespace
}  // namespace Tolvane
