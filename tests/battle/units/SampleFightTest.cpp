#include "support/SampleFight.h"

#include <random>

#include "battle/fx/AnimatorController.h"
#include "battle/fx/EffectBase.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SimpleObjectPool.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/Skill.h"
#include "battle/skills/packs/ControlPacks.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/EntityPool.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/MonsterVO.h"
#include "engine/content/Resources.h"
#include "engine/input/Screen.h"
#include "engine/render/Graphics.h"
#include "support/Road.h"

namespace Tolvane {
namespace {

int LentTrees(const unit::MonsterEntity& monster) {
  return PoolCollection::GetPool(monster.monsterVO->PoolKey())->InFreeCount();
}

TEST(SampleFight, MonstersWalkRoundAWallAndBiteAndATapMakesTheHeroStrike) {
  SampleFight fight;
  fight.AddWall({0, 0, 4}, {6, 0.5f});
  const auto behindWall = fight.Spawn(SampleFight::kSlime, {0.5f, 0, 8});
  const auto inTheOpen = fight.Spawn(SampleFight::kSlime, {-8, 0, -2});
  fight.hero->SetEnableAIProxy(false);
  EntityList biters;
  fight.hero->hitDelegate += [&](const HitEvent& hit) {
    if (std::ranges::count(biters, hit.attacker) == 0) biters.push_back(hit.attacker);
  };

  float widest = 0;
  ASSERT_TRUE(fight.StepUntil([&] {
    widest = std::max(widest, std::abs(behindWall->feetPosition().x));
    return biters.size() == 2;
  }));
  EXPECT_GT(widest, 3.3f);
  EXPECT_LT(behindWall->feetPosition().z, 3.5f);
  EXPECT_LT(fight.hero->GetHPRate(), 1);
  EXPECT_EQ(LentTrees(*inTheOpen), 2);

  const auto distant = fight.Spawn(SampleFight::kSlime, {9, 0, -6});
  ASSERT_TRUE(fight.StepUntil([&] { return distant->isSpawnEnd(); }));
  distant->aiTree->Stop();
  distant->execAITreeBreak(false);
  fight.hero->OnTapUnit(distant);
  ASSERT_TRUE(fight.StepUntil([&] { return distant->GetHPRate() < 1; }));
  EXPECT_LT(FlatDistance(fight.hero->feetPosition(), distant->feetPosition()), 2.6f);
  EXPECT_TRUE(fight.StepUntil([&] { return !distant; })) << "it strikes on until the monster is dead and gone";
  EXPECT_LE(LentTrees(*inTheOpen), 2);
}

TEST(SampleFight, TheRedGroundTellsWhomABlowHits) {
  constexpr int64_t kBrute = 5004, kCrab = 5007, kKraken = 5008, kBell = 5009;
  for (const int64_t foe : {SampleFight::kWarden, kBrute, kCrab, kKraken, kBell}) {
    SampleFight fight;
    fight.hero->SetEnableAIProxy(false);
    const auto monster = fight.Spawn(foe, {0, 0, 3});
    bool isHit = false;
    fight.hero->hitDelegate += [&](const HitEvent&) { isHit = true; };
    int hits = 0;
    for (int round = 0; round < 16; ++round) {
      fight.hero->SetCurrHP(fight.hero->GetMaxHP());
      ASSERT_TRUE(fight.StepUntil([] { return !Road::IsAnyMarked(); }, 600));
      monster->Owner()->SetPosition({0, 0, 3});
      fight.hero->Owner()->SetPosition({0.2f, 0, 0});
      ASSERT_TRUE(fight.StepUntil(&Road::IsAnyMarked, 600)) << foe;
      const Vec3 place = Turned({0, 0, 0.6f + 0.45f * static_cast<float>(round)}, 80.0f * static_cast<float>(round));
      fight.hero->Owner()->SetPosition(place);
      isHit = false;
      bool isMarked = false;
      while (Road::IsAnyMarked() && !isHit) {
        isMarked = Road::IsMarked(fight.hero->feetPosition());
        fight.Steps(1);
      }
      fight.Steps(20);
      EXPECT_EQ(isHit, isMarked) << foe << " strikes at " << place.x << " " << place.z;
      hits += isHit;
    }
    EXPECT_GT(hits, 1) << foe;
    EXPECT_LT(hits, 16) << foe;
  }
}

TEST(SampleFight, ASummonerDiesWithItsSummonsAndAllTreesGoBack) {
  SampleFight fight;
  fight.hero->SetEnableAIProxy(false);
  const auto warden = fight.Spawn(SampleFight::kWarden, {0, 0, 4});
  const auto summon = fight.Spawn(SampleFight::kSlime, {3, 0, 4});
  summon->SetMaster(warden);
  summon->monsterVO->isNative = false;
  ASSERT_TRUE(fight.StepUntil([&] { return warden->isSpawnEnd() && summon->isSpawnEnd(); }));
  EXPECT_EQ(LentTrees(*warden) + LentTrees(*summon), 2);

  warden->GetProperty()->HP = 0;
  fight.Steps(1);
  EXPECT_TRUE(warden->isDead() && summon->isDead());
  EXPECT_EQ(LentTrees(*warden) + LentTrees(*summon), 0);
  EXPECT_TRUE(fight.StepUntil([&] { return EntityPool::GetInstance().GetAllEntities().size() == 1; }));
}

// Whatever cuts into a cast, at whichever moment, the unit must fight again afterwards.
TEST(SampleFight, NoInterruptionLeavesAUnitUnableToAttack) {
  using Interruption = void (*)(SampleFight&, Entity& monster);
  const std::pair<const char*, Interruption> interruptions[] = {
      {"drag",
       [](SampleFight& fight, Entity&) {
         fight.hero->OnSlidingStart({1, 0, 0});
         fight.Steps(2);
         fight.hero->OnSlidingFinish();
       }},
      {"stun",
       [](SampleFight& fight, Entity& monster) {
         const std::array<Entity*, 2> both{fight.hero.Get(), &monster};
         for (Entity* unit : both) unit->stateMngr.stateMngrOOC.addState(CLStateOOC::stun);
         fight.Steps(5);
         for (Entity* unit : both) unit->stateMngr.stateMngrOOC.subState(CLStateOOC::stun);
       }},
      {"stun of no length",
       [](SampleFight& fight, Entity& monster) {
         for (Entity* unit : std::array<Entity*, 2>{fight.hero.Get(), &monster}) {
           unit->stateMngr.stateMngrOOC.addState(CLStateOOC::stun);
           unit->stateMngr.stateMngrOOC.subState(CLStateOOC::stun);
         }
       }},
      {"knock-up",
       [](SampleFight& fight, Entity& monster) {
         fight.hero->ExecKnockIntoAir(Vec3(0), 1);
         monster.ExecKnockIntoAir(Vec3(0), 1);
       }},
      {"loop that a script plays",
       [](SampleFight& fight, Entity& monster) {
         fight.hero->animatorController->ReplayAnima("stun", true);
         monster.animatorController->ReplayAnima("stun", true);
       }},
      {"reaction that its own cast plays",
       [](SampleFight& fight, Entity& monster) {
         for (Entity* unit : std::array<Entity*, 2>{fight.hero.Get(), &monster})
           if (const auto cast = unit->activeSkill) cast->PlayAnimation("attacked");
       }},
  };
  SampleFight fight;
  const auto slime = fight.Spawn(SampleFight::kSlime, {0, 0, 2});
  slime->GetProperty()->BHP.SetBasicValue(1e6f);
  int blows = 0;
  int bites = 0;
  slime->hitDelegate += [&](const HitEvent&) { ++blows; };
  fight.hero->hitDelegate += [&](const HitEvent&) { ++bites; };
  for (const auto& [name, interrupt] : interruptions) {
    for (int delay = 0; delay < 36; delay += 2) {
      slime->SetHP(1000000);
      fight.hero->SetCurrHP(fight.hero->GetMaxHP());
      fight.hero->Owner()->SetPosition(Vec3(0));  // the two push each other towards the field's edge
      slime->Owner()->SetPosition({0, 0, 2});
      ASSERT_TRUE(fight.StepUntil([&] { return !slime->activeSkill; }));
      ASSERT_TRUE(fight.StepUntil([&] { return slime->activeSkill != nullptr; }));
      fight.Steps(delay);
      interrupt(fight, *slime);
      blows = 0;
      bites = 0;
      fight.hero->OnTapUnit(slime);
      ASSERT_TRUE(fight.StepUntil([&] { return blows > 1 && bites > 1; }, 600))
          << name << " after " << delay << " steps: " << blows << " blows, " << bites << " bites";
    }
  }
}

// A foe that stands still, survives everything but SetHP(0), and counts its hits.
Ref<unit::MonsterEntity> AddTarget(SampleFight& fight, Vec3 position, int& hits) {
  const auto slime = fight.Spawn(SampleFight::kSlime, position);
  EXPECT_TRUE(fight.StepUntil([&] { return slime->isSpawnEnd(); }));
  slime->aiTree->Stop();
  slime->execAITreeBreak(false);
  slime->GetProperty()->BHP.SetBasicValue(1e6f);
  slime->SetHP(1000000);
  slime->hitDelegate += [&hits](const HitEvent&) { ++hits; };
  return slime;
}

// The run there replaces the animation of the blow, and with it the event that would have ended the blow.
TEST(SampleFight, ATapOnADistantFoeWorksAtEveryMomentOfABlow) {
  SampleFight fight;
  std::array<int, 2> hits{};
  const std::array foes{AddTarget(fight, {0, 0, 2}, hits[0]), AddTarget(fight, {0, 0, -7}, hits[1])};
  for (int delay = 0; delay < 24; delay += 2) {
    for (int i = 0; i < 2; ++i) {
      hits[i] = 0;
      fight.hero->OnTapUnit(foes[i]);
      ASSERT_TRUE(fight.StepUntil([&] { return hits[i] > 0; })) << delay << " steps after a hit";
      fight.Steps(delay);
    }
  }
}

// The blow that it walks up with waits for the first foe, and would block all others.
TEST(SampleFight, OnTheWayToOneFoeTheHeroObeysATapOnAnother) {
  SampleFight fight;
  int hits = 0;
  int others = 0;
  const auto dashedAt = AddTarget(fight, {0, 0, 6}, others);
  const auto left = AddTarget(fight, {5, 0, 0}, others);
  const auto tapped = AddTarget(fight, {-5, 0, 0}, hits);
  fight.hero->OnTapUnit(dashedAt);
  ASSERT_TRUE(fight.StepUntil([&] { return others > 1; }));
  fight.Steps(12);  // late in the second blow
  fight.hero->OnTapUnit(left);
  ASSERT_TRUE(fight.StepUntil([&] { return fight.hero->activeSkill && !fight.hero->activeSkill->isStarted; }));
  fight.hero->OnTapUnit(tapped);
  EXPECT_TRUE(fight.StepUntil([&] { return hits > 0; }));
}

TEST(SampleFight, TheHeroLeavesALongWayForTheFoeThatIsTappedLast) {
  SampleFight fight;
  fight.hero->SetEnableAIProxy(false);
  int hits = 0;
  const auto distant = AddTarget(fight, {0, 0, 25}, hits);
  const auto tapped = AddTarget(fight, {-8, 0, 0}, hits);
  fight.hero->OnSlidingStart({1, 0, 0});
  fight.hero->OnSlidingFinish();  // or the slot for commands might still be open
  fight.hero->OnTapUnit(distant);
  fight.Steps(5);
  fight.hero->OnTapUnit(tapped);
  EXPECT_TRUE(fight.StepUntil([&] { return hits > 0; }, 90));
}

// A tap and a weapon change during a blow wait for its end, and the skill after them does not.
TEST(SampleFight, ASkillIsCastAtTheFoeThatWasTappedBeforeIt) {
  SampleFight fight;
  int hits = 0;
  const auto struck = AddTarget(fight, {0, 0, 2}, hits);
  const auto tapped = AddTarget(fight, {0, 0, -13}, hits);
  fight.hero->OnTapUnit(struck);
  ASSERT_TRUE(fight.StepUntil([&] { return fight.hero->anim_state == HeroEntity::ANIM_STATE_LOCK; }));
  BuildPowerAndSharp& gauges = fight.hero->GetBuildPowerAndSharp();
  gauges.ChangeWeapon(1002);
  fight.hero->OnTapUnit(tapped);
  ASSERT_EQ(fight.hero->NextTarget(), tapped);

  Ref<Entity> target;
  fight.hero->skillDelegate += [&](const SkillEvent& event) {
    if (event.type == SkillEvent::TYPE_SKILL_START && !target) target = event.target;
  };
  gauges.ReleaseSkill(1003);
  ASSERT_TRUE(fight.hero->activeSkill);
  const std::weak_ptr<Skill> skill = fight.hero->activeSkill;
  ASSERT_TRUE(fight.StepUntil([&] { return skill.expired() || skill.lock()->isStarted; }));
  EXPECT_FALSE(skill.expired());
  EXPECT_EQ(target, tapped);
  EXPECT_TRUE(fight.StepUntil([&] { return gauges.currWeaponID == 2201; }));
}

TEST(SampleFight, AMonsterThatTurnsToTheHeroOnItsWayToAnotherBitesHim) {
  SampleFight fight;
  fight.hero->SetEnableAIProxy(false);
  int hits = 0;
  const Ref<Entity> companion = AddTarget(fight, {0, 0, 20}, hits);
  companion->groupId = 0;
  const auto slime = fight.Spawn(SampleFight::kSlime, {0, 0, 13});
  const auto isOnItsWay = [&] {
    const auto& bite = slime->activeSkill;
    return bite && !bite->isStarted && bite->releaseTarget.GetSingleTarget() == companion;
  };
  ASSERT_TRUE(fight.StepUntil(isOnItsWay));
  companion->Owner()->SetPosition({20, 0, 20});
  slime->ExecHatredChange(fight.hero, ConstTable::Instance().TARGET_SELECT_POWER_PRIORITY);
  bool isBitten = false;
  fight.hero->hitDelegate += [&](const HitEvent&) { isBitten = true; };
  EXPECT_TRUE(fight.StepUntil([&] { return isBitten; }));
}

// Two thumbs do this: one lets go of the stick when the other has just pressed the skill.
TEST(SampleFight, WhatIsOrderedDuringASkillIsCarriedOutAlsoWhenARunEndsInIt) {
  for (const int tapped : {0, 1}) {  // the nearest foe, at whom the hero looks already, and another
    SampleFight fight;
    std::array<int, 2> hits{};
    const std::array foes{AddTarget(fight, {0, 0, 3}, hits[0]), AddTarget(fight, {5, 0, -3}, hits[1])};
    fight.hero->OnTapUnit(foes[0]);
    ASSERT_TRUE(fight.StepUntil([&] { return hits[0] > 0; }));
    fight.Steps(10);
    fight.hero->OnSlidingStart({-1, 0, 0});
    fight.Steps(3);
    BuildPowerAndSharp& gauges = fight.hero->GetBuildPowerAndSharp();
    gauges.ReleaseSkill(1001);
    fight.hero->OnSlidingFinish();
    fight.Steps(10);
    gauges.ChangeWeapon(1002);
    fight.hero->OnTapUnit(foes[tapped]);
    ASSERT_TRUE(fight.StepUntil([&] { return !fight.hero->activeSkill; }));
    hits = {};
    EXPECT_TRUE(fight.StepUntil([&] { return hits[tapped] > 0; })) << tapped;
    EXPECT_EQ(gauges.currWeaponID, 2201);
  }
}

// After a run the hero stands if the buttons are round, and else strikes who is near.
TEST(SampleFight, APullAtTheStickCountsAlsoIfItIsOverBeforeTheHeroCanRun) {
  using Layout = MngrData::UIBattleSkillTypeEnum;
  SampleFight fight;
  HeroEntity& hero = *fight.hero;
  int hits = 0;
  const std::array foes{AddTarget(fight, {0, 0, 2}, hits), AddTarget(fight, {0, 0, 12}, hits)};
  const auto pullDuring = [&](bool skill, int delay) {
    hero.Owner()->SetPosition(Vec3(0));
    foes[0]->Owner()->SetPosition({0, 0, 2});
    hero.OnTapUnit(foes[0]);
    hits = 0;
    EXPECT_TRUE(fight.StepUntil([&] { return hits > 0; }));
    if (skill) hero.GetBuildPowerAndSharp().ReleaseSkill(1001);
    fight.Steps(delay);
    hero.OnSlidingStart({0, 0, -1});
    hero.OnSlidingFinish();
  };
  const auto fightsOn = [&] {
    fight.Steps(45);
    hits = 0;
    fight.Steps(60);
    return hits > 0;
  };
  for (const bool skill : {true, false}) {
    for (int delay = 0; delay < 24; delay += 3) {
      SCOPED_TRACE(fmt::format("{} steps after the begin of a {}", delay, skill ? "skill" : "blow"));
      MngrData::instance().SetUIBattleSkillType(Layout::Round);
      pullDuring(skill, delay);
      EXPECT_FALSE(fightsOn());
      pullDuring(skill, delay);
      hero.AdvExecPressAtkBtn();
      EXPECT_TRUE(fightsOn()) << "the button was pressed last";
      MngrData::instance().SetUIBattleSkillType(Layout::Line);
      pullDuring(skill, delay);
      EXPECT_TRUE(fightsOn());
    }
  }
  MngrData::instance().SetUIBattleSkillType(Layout::Round);
  pullDuring(true, 3);
  foes[0]->SetHP(0);
  EXPECT_FALSE(fightsOn()) << "at the next foe";
}

TEST(SampleFight, WhenItsFoeDiesBeforeTheBlowTheHeroStrikesTheNext) {
  SampleFight fight;
  int hits = 0;
  AddTarget(fight, {0, 0, -9}, hits);
  const auto dying = AddTarget(fight, fight.hero->feetPosition() + Vec3(0, 0, 3.4f), hits);
  fight.hero->OnTapUnit(dying);
  ASSERT_TRUE(fight.StepUntil([&] { return fight.hero->activeSkill && !fight.hero->activeSkill->isStarted; }));
  dying->SetHP(0);
  hits = 0;
  EXPECT_TRUE(fight.StepUntil([&] { return hits > 0; }));
}

TEST(SampleFight, ATapDuringAKnockUpIsCarriedOutAfterIt) {
  SampleFight fight;
  int hits = 0;
  const auto first = AddTarget(fight, {0, 0, 2}, hits);
  const auto beside = AddTarget(fight, {2, 0, 0}, hits);
  fight.hero->OnTapUnit(first);
  ASSERT_TRUE(fight.StepUntil([&] { return hits > 0; }));
  fight.hero->ExecKnockIntoAir(Vec3(0), 1);
  fight.hero->OnTapUnit(beside);
  fight.Steps(5);
  hits = 0;
  EXPECT_TRUE(fight.StepUntil([&] { return hits > 0; }));
}

// The push's animation replaces the flight's before that can tell that the unit may get up.
TEST(SampleFight, WhoIsThrownAndPushedInATimeStopGetsUp) {
  SampleFight fight;
  fight.hero->speeds().SetSpeedPause(true);
  fight.hero->ExecKnockIntoAir(Vec3(0), 1);
  PackUtil::CreateVectorPack(fight.hero, 0.2f, {1, 0, 0}, 1, 1, VectorPack::STACK_TYPE_NAGETIVE, nullptr, true)
      ->performance = "attacked";
  fight.Steps(2);
  fight.hero->speeds().SetSpeedPause(false);
  EXPECT_TRUE(fight.StepUntil([&] { return fight.hero->isFree(); }));
}

// Only the end of that animation lets it leave the ground.
TEST(SampleFight, WhoIsMadeToGetUpInTheAirGetsUpOnTheGround) {
  SampleFight fight;
  fight.hero->ExecKnockIntoAir(Vec3(0, 8, 0));
  fight.hero->animatorController->ReplayAnima("fly_end", true);
  fight.Steps(2);
  EXPECT_TRUE(fight.StepUntil([&] { return fight.hero->isFree(); }));
}

TEST(SampleFight, AHandThatReachesThroughAWallSetsNobodyDownBehindIt) {
  SampleFight fight;
  fight.AddWall({0, 0, 3}, {40, 1});
  int hits = 0;
  const Ref<SceneObject> hand = SceneObject::Create("hand", AddTarget(fight, {0, 0, 1.5f}, hits)->Owner());
  hand->SetPosition({0, 1, 4});
  fight.hero->ExecBeCatchBegin(hand);
  fight.Steps(1);
  fight.hero->ExecBeCatchEnd();
  fight.Steps(60);
  EXPECT_LT(fight.hero->feetPosition().z, 2.5f);
}

TEST(SampleFight, AWallAlsoStopsAHeroWhoseColliderAPushHasTakenAway) {
  SampleFight fight;
  fight.AddWall({0, 0, 5}, {40, 1});
  fight.hero->ExecColliderRemove();
  fight.hero->OnSlidingStart({0, 0, 1});
  fight.Steps(90);
  EXPECT_LT(fight.hero->feetPosition().z, 5);
  fight.hero->OnSlidingFinish();
  fight.hero->ExecKnockIntoAir({0, 0, 3}, 1);
  fight.Steps(90);
  EXPECT_LT(fight.hero->feetPosition().z, 5);
}

TEST(SampleFight, BlowsLeaveNoEffectsOnTheHero) {
  SampleFight fight;
  const auto slime = fight.Spawn(SampleFight::kSlime, {0, 0, 2});
  slime->GetProperty()->BHP.SetBasicValue(1e6f);
  slime->SetHP(1000000);
  fight.hero->OnTapUnit(slime);
  fight.Steps(300);
  EXPECT_LT(fight.hero->Owner()->GetAllInChildren<EffectBase>().size(), 4u);
}

TEST(SampleFight, ARootedHeroRunsToNobody) {
  SampleFight fight;
  int hits = 0;
  const auto distant = AddTarget(fight, {0, 0, 12}, hits);
  const Vec3 place = fight.hero->feetPosition();
  fight.hero->stateMngr.stateMngrOOC.addState(CLStateOOC::imprisoned);
  fight.hero->OnTapUnit(distant);
  fight.Steps(30);
  EXPECT_EQ(fight.hero->feetPosition(), place);
  fight.hero->stateMngr.stateMngrOOC.subState(CLStateOOC::imprisoned);
  EXPECT_TRUE(fight.StepUntil([&] { return hits > 0; }));
}

// What is left of a blow would go on turning the hero to a foe of the past.
TEST(SampleFight, ASkillEndsTheBlowThatItCutsShortAndTurnsToNoForgottenFoe) {
  for (const float distance : {2.0f, 3.4f}) {  // in the midst of the blow, and on the way to it
    SampleFight fight;
    fight.hero->Owner()->SetPosition({6, 0, 0});
    const auto slime = fight.Spawn(SampleFight::kSlime, {6, 0, distance});
    ASSERT_TRUE(fight.StepUntil([&] { return slime->isSpawnEnd(); }));
    fight.hero->OnTapUnit(slime);
    ASSERT_TRUE(fight.StepUntil([&] { return fight.hero->IsInCommonSkill(); }));
    const std::weak_ptr<Skill> blow = fight.hero->activeSkill;

    constexpr int64_t kWhoAimsAtUnits = 1002;
    fight.hero->GetBuildPowerAndSharp().ReleaseSkill(kWhoAimsAtUnits);
    fight.Steps(3);
    EXPECT_TRUE(blow.expired()) << distance;

    const Vec3 facing = fight.hero->fixedForward();
    engine::Destroy(slime->Owner());
    fight.Steps(5);
    ASSERT_TRUE(fight.hero->activeSkill);
    EXPECT_LT(engine::Angle(fight.hero->fixedForward(), facing), 1);
  }
}

TEST(SampleFight, ASkillThatEndsLeavesTheNextOneUnderWay) {
  SampleFight fight;
  int hits = 0;
  AddTarget(fight, {0, 0, 3}, hits);
  BuildPowerAndSharp& gauges = fight.hero->GetBuildPowerAndSharp();
  gauges.ReleaseSkill(1001);
  const std::weak_ptr<Skill> first = fight.hero->activeSkill;
  fight.Steps(10);
  gauges.ReleaseSkill(1003);
  ASSERT_TRUE(fight.StepUntil([&] { return first.expired(); }));
  ASSERT_TRUE(fight.hero->activeSkill);
  EXPECT_TRUE(fight.hero->stateMngr.Is(CLState::CastingSkill));
}

// Contrary orders at all moments, of which the last one counts.
TEST(SampleFight, AHastyPlayerIsObeyed) {
  SampleFight fight;
  HeroEntity& hero = *fight.hero;
  BuildPowerAndSharp& gauges = hero.GetBuildPowerAndSharp();
  std::array<int, 4> hits{};
  const std::array foes{AddTarget(fight, {0, 0, 2}, hits[0]), AddTarget(fight, {5, 0, -3}, hits[1]),
                        AddTarget(fight, {-9, 0, 4}, hits[2]), AddTarget(fight, {3, 0, 13}, hits[3])};
  std::mt19937 random(1);
  const auto draw = [&random](int count) { return static_cast<int>(random() % count); };
  const auto run = [&] {
    const Vec3 direction = Turned({0, 0, 1}, static_cast<float>(draw(360)));
    for (int left = draw(20); left >= 0; --left) {
      hero.OnSlidingStart(direction);
      fight.Steps(1);
    }
    if (draw(2) == 0) gauges.ReleaseSkill(1001);  // the other thumb is quicker
    hero.OnSlidingFinish();
  };
  const auto stun = [&] {
    hero.stateMngr.stateMngrOOC.addState(CLStateOOC::stun);
    fight.Steps(draw(10));
    hero.stateMngr.stateMngrOOC.subState(CLStateOOC::stun);
  };
  const std::pair<const char*, std::function<void()>> orders[] = {
      {"tap", [&] { hero.OnTapUnit(foes[draw(4)]); }},
      {"run", run},
      {"button", [&] { hero.AdvExecPressAtkBtn(); }},
      {"skill", [&] { gauges.ReleaseSkill(draw(2) == 0 ? 1001 : 1003); }},
      {"weapon", [&] { gauges.ChangeWeapon(1001 + draw(3)); }},
      {"stun", stun},
      {"knock-up", [&] { hero.ExecKnockIntoAir(Vec3(0), 1); }},
  };
  for (int round = 0; round < 60; ++round) {
    std::string story;
    for (int left = draw(5); left >= 0; --left) {
      const auto& [name, give] = orders[draw(static_cast<int>(std::size(orders)))];
      story += fmt::format("{} in state {}, ", name, static_cast<int>(hero.stateMngr.GetCurrLogicState()));
      give();
      fight.Steps(draw(25));
    }
    const int last = draw(4);
    hero.OnTapUnit(foes[last]);
    hits = {};
    ASSERT_TRUE(fight.StepUntil([&] { return hits[last] > 0; }, 240)) << story << "and a tap on foe " << last;
  }
}

// --- A battle repeats

struct Replay {
  uint32_t seed = 7;
  int drawEvery = 0;  // 0: never
  int firstFrame = 0;
};

// A player who taps, runs off and taps again, against monsters that keep coming.
void PlayStep(SampleFight& fight, int step) {
  const MonsterList enemies = EntityPool::GetInstance().GetAllEnemies();
  const float angle = static_cast<float>(step);
  if (step % 30 == 0 && enemies.size() < 3) fight.Spawn(SampleFight::kSlime, Turned({0, 0, 9}, angle));
  if (step % 200 == 50 && !enemies.empty()) fight.hero->OnTapUnit(enemies.front());
  if (step % 400 >= 300 && step % 400 < 320) fight.hero->OnSlidingStart(Turned({0, 0, 1}, angle));
  if (step % 400 == 320) fight.hero->OnSlidingFinish();
  if (step % 100 == 0) fight.hero->SetCurrHP(fight.hero->GetMaxHP());
}

// One line for each step, exact to the last bit.
std::vector<std::string> Record(const Replay& replay) {
  constexpr int kSteps = 3000;
  SampleFight fight({.seed = replay.seed, .offscreen = replay.drawEvery > 0}, replay.firstFrame);
  fight.AddWall({0, 0, 4}, {6, 0.5f});
  if (replay.drawEvery > 0) {
    EXPECT_TRUE(engine::Graphics::Instance().HasContext());
    engine::Screen::Set(64, 36);
    engine::Instantiate(Ref<SceneObject>(engine::Resources::Load<SceneObject>("places/battle_camera")));
  }
  std::vector<std::string> lines(kSteps);
  for (int step = 0; step < kSteps; ++step) {
    PlayStep(fight, step);
    fight.world.Step(1 / 30.0, replay.drawEvery > 0 && step % replay.drawEvery == 0);
    for (const Ref<Entity>& unit : EntityPool::GetInstance().GetAllEntities()) {
      const Vec3 feet = unit->feetPosition();
      lines[step] += fmt::format("[{} {} hp at {} {} {}] ", static_cast<int>(unit->stateMngr.GetCurrLogicState()),
                                 unit->GetProperty()->HP, feet.x, feet.y, feet.z);
    }
  }
  return lines;
}

void ExpectSameBattle(const Replay& replay) {
  const std::vector<std::string> expected = Record({});
  const std::vector<std::string> actual = Record(replay);
  const auto [first, second] = std::ranges::mismatch(expected, actual);
  if (first == expected.end()) return;
  EXPECT_EQ(*first, *second) << "in step " << first - expected.begin();
}

TEST(SampleFight, DependsOnItsSeed) {
  const std::vector<std::string> lines = Record({});
  EXPECT_NE(lines.back(), Record({.seed = 8}).back());
  const auto showsACorpse = [](const std::string& line) { return line.find("[2100 ") != std::string::npos; };
  EXPECT_TRUE(std::any_of(lines.end() - 500, lines.end(), showsACorpse)) << "the fight lasts to the end";
}

TEST(SampleFight, IsTheSameWhenEveryStepIsDrawn) { ExpectSameBattle({.drawEvery = 1}); }
TEST(SampleFight, IsTheSameWhenEveryFifthStepIsDrawn) { ExpectSameBattle({.drawEvery = 5, .firstFrame = 1}); }
TEST(SampleFight, IsTheSameInWhicheverFrameItBegins) { ExpectSameBattle({.firstFrame = 20000 + 2}); }

}  // namespace
}  // namespace Tolvane
