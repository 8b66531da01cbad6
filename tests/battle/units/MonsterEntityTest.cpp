#include "battle/units/MonsterEntity.h"

#include <gmock/gmock.h>

#include "assets/AssetsManager.h"
#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/fx/AnimatorController.h"
#include "battle/fx/EffectConfParser.h"
#include "battle/fx/EffectCreater.h"
#include "battle/fx/EffectsBander.h"
#include "battle/hud/status/UIMonsterOutScreen.h"
#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SimpleObjectPool.h"
#include "battle/skills/Skill.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/packs/ControlPacks.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/skills/triggers/TriggerManager.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/EntityPool.h"
#include "battle/units/ai/BehaviourTree.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleData.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/HeroVO.h"
#include "battle/units/records/MonsterVO.h"
#include "core/GuideEvents.h"
#include "support/TestCasts.h"
#include "support/TestCombat.h"
#include "support/TestField.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using Mirel::Level::MonsterBornInfo;
using Mirel::Level::MonsterManager;
using unit::MonsterEntity;

constexpr int kAllies = TestField::kHeroGroup, kMonsters = TestField::kMonsterGroup;
constexpr int64_t kStrike = 11, kSummon = 12;

class MonsterEntityTest : public testing::Test {
 protected:
  explicit MonsterEntityTest(TestFieldOptions options = {}) : field_(std::move(options)) {
    TestCombat::Store();
    TestCombat::StoreRows(R"(
      BehaviorTreeArgumentInfos { ID: 21 Name: "melee" Argument0: 11 }
      BehaviorTreeArgumentInfos { ID: 22 Name: "summoner" Argument0: 11 Argument1: 12 Argument11: 3 }
      BehaviorTreeArgumentInfos { ID: 23 Name: "missing" }
      MobTypeInfos { ID: 31 BehaviorTreeId: 21 AttackIntervalLower: 1 AttackIntervalUpper: 1 }
      MobTypeInfos { ID: 32 BehaviorTreeId: 22 }
      MobTypeInfos { ID: 33 BehaviorTreeId: 23 }
      MobInfos { ID: 1 Level: 1 CurType: 1 MobTypeInfoNormal: 31 Model: "mob_slime" BeSelected: 1 Hp: 100 }
      MobInfos { ID: 2 Level: 1 CurType: 1 MobTypeInfoNormal: 32 Model: "mob_slime" BeSelected: 1 Hp: 100 }
      MobInfos { ID: 3 Level: 1 CurType: 1 MobTypeInfoNormal: 33 Model: "mob_slime" BeSelected: 1 Hp: 100 })");
    BattleDataStore::PoolSizes sizes;
    for (const char* kind : {"1-1", "2-1", "3-1"}) sizes.Set(kind, 1);
    BattleDataStore::GetInstance().InitBTTreePool(sizes);
    MonsterEntity::ResetMobSignID();
    TestCasts::AddSkill(kStrike, 0.2f);
    TestCasts::AddSkill(kSummon, 0.2f);
  }

  static std::shared_ptr<MonsterVO> RecordOf(int id) {
    return BattleDataStore::GetInstance().GetMonsterByID(BattleDataStore::GetMobUUID(id, 1, 1), true);
  }
  static int LentTrees() { return PoolCollection::GetPool("1-1")->InFreeCount(); }

  TestField field_;
  TestCasts casts_;
};

TEST_F(MonsterEntityTest, NamesAreNumberedAnewInEachBattle) {
  const auto nameOf = [](const char* model) {
    return SceneObject::Create(model)->Add<MonsterEntity>()->Owner()->Name();
  };
  EXPECT_EQ(nameOf("mob_405(Clone)"), "405 #1");
  EXPECT_EQ(nameOf("mob_405_big"), "405 #2");
  MonsterEntity::ResetMobSignID();
  EXPECT_EQ(nameOf("golem(Clone)"), "golem #1");

  field_.Steps(5);
  EXPECT_THAT(EntityPool::GetInstance().GetAllMonsterEntity(), testing::IsEmpty()) << "they have no record";
}

TEST_F(MonsterEntityTest, ItTakesTheNearestEnemyAndKeepsItWhileThatLives) {
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0});
  const Ref<Entity> far = field_.AddUnit({0, 0, 25}), near = field_.AddUnit({0, 0, -20});
  field_.AddUnit({3, 0, 0})->isGhost = true;
  field_.Steps(2);
  EXPECT_FALSE(monster->currentTarget) << "the fight has not begun";

  TestField::BeginFight();
  field_.Steps(1);
  EXPECT_EQ(monster->currentTarget, near);
  EXPECT_FLOAT_EQ(monster->actMngr->sqrDist, 400);
  far->Owner()->SetPosition({0, 0, 5});
  field_.Steps(1);
  EXPECT_EQ(monster->currentTarget, near);
  near->ExecKillMe();
  monster->ExecDashEnd();
  field_.Steps(1);
  EXPECT_EQ(monster->currentTarget, far);
}

TEST_F(MonsterEntityTest, ItsTauntListComesBeforeTheNearestEnemy) {
  Mirel::Level::Model::AIInfo ai;
  ai.ai_taunt_list_presets = {";king;cart"};
  MonsterBornInfo::InitAIConfig(ai);
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0});
  monster->bornInfo.ai_taunt_list_index = 0;
  const Ref<MonsterEntity> nameless = field_.AddMonster({2, 0, 0}, kAllies),
                           cart = field_.AddMonster({9, 0, 0}, kAllies), king = field_.AddMonster({20, 0, 0}, kAllies);
  cart->bornInfo.givenName = "cart";
  king->bornInfo.givenName = "king";
  field_.AddMonster({0, 0, 2})->bornInfo.givenName = "king";  // on its own side
  TestField::BeginFight();
  for (const Ref<MonsterEntity>& next : {king, cart, nameless}) {
    field_.Steps(2);
    EXPECT_EQ(monster->currentTarget, next);
    next->ExecKillMe();
  }
}

TEST_F(MonsterEntityTest, AtItsSpawnsEndItLooksNearbyOrTakesItsMastersTarget) {
  MonsterManager::GetInstance().groupStateDict[kMonsters].isInBattle = true;
  const Ref<Entity> enemy = field_.AddUnit({0, 0, 0});
  const Ref<MonsterEntity> near = field_.AddMonster({9.8f, 0, 0}), far = field_.AddMonster({0, 0, 10});
  EXPECT_EQ(near->currentTarget, enemy);
  EXPECT_NEAR(near->fixedForward().x, -1, 0.01);
  EXPECT_FALSE(far->currentTarget);

  field_.playsSpawn = true;
  const Ref<MonsterEntity> summon = field_.AddMonster({25, 0, 25});
  summon->SetMaster(near);
  ASSERT_TRUE(field_.StepUntil([&] { return summon->isSpawnEnd(); }));
  EXPECT_EQ(summon->currentTarget, enemy);
}

TEST_F(MonsterEntityTest, ItBorrowsATreeWhenItsSpawnEndsAndReturnsItAtDeath) {
  field_.playsSpawn = true;
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(1));
  field_.Steps(2);
  EXPECT_EQ(LentTrees(), 0);
  ASSERT_TRUE(field_.StepUntil([&] { return monster->isSpawnEnd(); }));
  monster->CallSpawnEnd();
  EXPECT_EQ(LentTrees(), 1);
  const Ref<BehaviourTree> tree = monster->aiTree->bt;
  EXPECT_TRUE(tree->IsRunning());

  monster->SetHP(0);
  EXPECT_FALSE(monster->ExecDeath());
  EXPECT_EQ(LentTrees(), 0);
  EXPECT_EQ(BattleData::dicToString(BattleData::Instance().entityIDs), "1=1=1");

  const Ref<MonsterEntity> next = field_.AddMonster({5, 0, 0}, kMonsters, RecordOf(1));
  ASSERT_TRUE(field_.StepUntil([&] { return !monster && next->isSpawnEnd(); }));
  field_.Steps(2);
  EXPECT_TRUE(next->aiTree->bt == tree && tree->IsRunning()) << "the corpse's removal leaves it alone";
  engine::DestroyNow(next->Owner());
  EXPECT_EQ(LentTrees(), 0);
}

TEST_F(MonsterEntityTest, WithoutItsTreeItLivesOn) {
  const engine::TestLog log;
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(3));
  monster->aiTree->SendEvent("hit");
  EntityPool::GetInstance().StopAllEntityAIs();
  EXPECT_EQ(log.Count("is snulldummy #1---behavior/ext/missing"), 1);
  EXPECT_TRUE(monster->ExecDeath());
}

TEST_F(MonsterEntityTest, ItRevivesWithANewTreeUnlessTheCombatHasFinished) {
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(1));
  monster->GetState().isDeathImmue = 1;
  monster->SetHP(0);
  EXPECT_TRUE(field_.StepUntil([&] { return LentTrees() == 1; }));

  Framework::Event::EventEngine::FireEvent_UIGuide(Mirel::Guide::Event::CombatFinishEvent());
  monster->SetHP(0);
  EXPECT_FALSE(field_.StepUntil([&] { return !monster->isDead(); }));
}

TEST_F(MonsterEntityTest, AStunThatCutsItsSecondSpawnShortLeavesItItsTree) {
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(1));
  monster->GetState().isDeathImmue = 1;
  monster->SetHP(0);
  ASSERT_TRUE(field_.StepUntil([&] { return monster->stateMngr.Is(CLState::Wait4SpawnFinish); }));
  monster->stateMngr.stateMngrOOC.addState(CLStateOOC::stun);
  field_.Steps(30);
  monster->stateMngr.stateMngrOOC.subState(CLStateOOC::stun);
  EXPECT_EQ(LentTrees(), 1);
}

// Such as one that a script plays on all summons of its caster.
TEST_F(MonsterEntityTest, AnotherAnimationInPlaceOfItsSpawnDoesNotKeepItFromTheFight) {
  field_.playsSpawn = true;
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(1));
  field_.Steps(2);
  monster->animatorController->ReplayAnima("attack", true);
  EXPECT_TRUE(field_.StepUntil([&] { return monster->isSpawnEnd(); }));
  EXPECT_FALSE(monster->cannotChoose());
  EXPECT_EQ(LentTrees(), 1);
}

TEST_F(MonsterEntityTest, OneThatDestroysItselfCountsAsKilled) {
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(1));
  monster->onEvent("autodestruct", monster->Owner());
  EXPECT_EQ(BattleData::dicToString(BattleData::Instance().entityIDs), "1=1=1");
  EXPECT_TRUE(field_.StepUntil([&] { return !monster; }));
}

TEST_F(MonsterEntityTest, TheArrowToItOutlastsADeathThatItRevivesFrom) {
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(1));
  const Ref<UIMonsterOutScreen> arrow = SceneObject::Create("arrow")->Add<UIMonsterOutScreen>();
  arrow->entity = monster;
  monster->GetState().isDeathImmue = 1;
  monster->SetHP(0);
  ASSERT_TRUE(field_.StepUntil([&] { return !monster->isDead(); }));
  EXPECT_TRUE(arrow);
  monster->GetState().isDeathImmue = 0;
  monster->SetHP(0);
  field_.Steps(2);
  EXPECT_FALSE(arrow);
}

TEST_F(MonsterEntityTest, TheBlowThatKilledItDoesNotPushItOnInItsSecondLife) {
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(1));
  monster->GetState().isDeathImmue = 1;
  PackUtil::CreateVectorPack(monster, 10, {1, 0, 0}, 3, 1, VectorPack::STACK_TYPE_POSITIVE, nullptr, false)->isStun =
      true;
  monster->SetHP(0);
  ASSERT_TRUE(field_.StepUntil([&] { return !monster->isDead(); }));
  field_.Steps(30);
  EXPECT_NEAR(monster->feetPosition().x, 0, 0.1f);
  EXPECT_EQ(LentTrees(), 1);
}

// A script may sentence it while it lies there.
TEST_F(MonsterEntityTest, ABlowToItsCorpseDoesNotCostItsSecondLife) {
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(1));
  monster->GetState().isDeathImmue = 1;
  monster->SetHP(0);
  monster->GetState().isDeathImmue = 0;  // its buff ends with the death
  EXPECT_FALSE(monster->ExecDeath());
  EXPECT_TRUE(field_.StepUntil([&] { return !monster || !monster->isDead(); }));
  EXPECT_TRUE(monster);
}

TEST_F(MonsterEntityTest, KilledInTheStepThatCreatesItItDiesOnce) {
  field_.playsSpawn = true;
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(1));
  int deaths = 0;
  monster->OnDead += [&] { ++deaths; };
  monster->SetHP(0);
  EXPECT_TRUE(field_.StepUntil([&] { return !monster; }, 30));
  EXPECT_EQ(deaths, 1);
}

TEST_F(MonsterEntityTest, ItSpawnsWithItsBuffsTriggersAndItsMastersSummonBuffs) {
  TestCombat::StoreRows(R"(
    BuffInfos { ID: 41 BuffType: 1 MaxStack: 1 AddCondition: 65535 }
    BuffInfos { ID: 42 BuffType: 1 MaxStack: 1 AddCondition: 65535 AttachedBuff1: 44 }
    BuffInfos { ID: 43 BuffType: 1 MaxStack: 1 AddCondition: 65535 }
    BuffInfos { ID: 44 BuffType: 1 MaxStack: 1 AddCondition: 65535 }
    TriggerInfos { ID: 51 Type: 3 })");
  BattleDataStore::GetInstance().GetHeroVO()->summonBuffs = {43};
  const Ref<HeroEntity> hero = field_.AddHero({5, 0, 0});
  const std::shared_ptr<MonsterVO> record = RecordOf(1);
  record->buffIds = {41, 999};
  record->spawnBuffs = {42};
  record->triggers = {51, 999};
  field_.playsSpawn = true;
  const Ref<MonsterEntity> summon = field_.AddMonster({0, 0, 0}, kAllies, record);
  summon->SetMaster(hero);
  summon->bornInfo.ai_follow_target = "player";
  ASSERT_TRUE(field_.StepUntil([&] { return summon->isSpawnEnd(); }));
  for (const int64_t id : {41, 42, 43, 44}) EXPECT_TRUE(summon->ContainsBuff(id)) << id;
  EXPECT_THAT(summon->GetTriggerManager()->GetTriggers(), testing::SizeIs(1));
  EXPECT_EQ(summon->GetFollowTarget(), hero);

  const Ref<MonsterEntity> leader = field_.AddMonster({1, 0, 0});
  leader->bornInfo.givenName = summon->bornInfo.ai_follow_target = "Leader";
  EXPECT_EQ(summon->GetFollowTarget(), leader);
}

TEST_F(MonsterEntityTest, ItsPlacementsTagDecidesTheHealthBarBeforeItsType) {
  using enum Entity::MonsterEntityHPUIType;
  const std::tuple<int, int, Entity::MonsterEntityHPUIType> cases[] = {{0, 1, COMMON}, {0, 2, ELITE}, {0, 3, BOSS},
                                                                       {1, 1, BOSS_S}, {2, 1, BOSS},  {7, 3, COMMON}};
  const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0});
  for (const auto& [style, type, bar] : cases) {
    monster->bornInfo.tag_hpBarStyle = style;
    monster->monsterVO->monsterType = type;
    EXPECT_EQ(monster->entityTypeHPUI(), bar) << style << ", " << type;
  }
}

TEST_F(MonsterEntityTest, TheSummonersTreeSummonsInEveryThirdRound) {
  field_.AddUnit({0, 0, 2});
  casts_.Watch(*field_.AddMonster({0, 0, 0}, kMonsters, RecordOf(2)));
  TestField::BeginFight();
  ASSERT_TRUE(field_.StepUntil([&] { return casts_[kSummon] == 2; }));
  EXPECT_EQ(casts_[kStrike], 4);
}

TEST_F(MonsterEntityTest, AnEffectEndsWithItsUnitItsCastOrItsBuff) {
  TestCombat::StoreRows("BuffInfos { ID: 41 BuffType: 1 MaxStack: 1 AddCondition: 65535 }");
  const std::function<void(Entity&)> endings[] = {
      [](Entity& unit) { unit.Remove(); },
      [](Entity& unit) { unit.ExecBreakSkill(); },
      [](Entity& unit) { BuffUtil::RemoveBuff(41, unit); },
  };
  for (const auto& end : endings) {
    SCOPED_TRACE(&end - endings);
    const Ref<MonsterEntity> monster = field_.AddMonster({0, 0, 0});
    const BuffUtil::Buff buff = BuffUtil::AddBuff(41, monster, monster, nullptr, 1);
    const std::shared_ptr<Skill> cast = monster->ReleaseSkill(kStrike);
    cast->hasAnimation = true;
    const Ref<EffectBase> effect = EffectCreater::CreateAtTargetEntity(
        "effects/buff", monster, {monster->effectMaster.get(), cast.get(), buff.get()});
    monster->effectsBander->effect_attack = "effects/slash";
    monster->effectsBander->OnEffEvent("eff_attack");
    EXPECT_TRUE(cast->GetEffectByURL("effects/slash")) << "a key frame's effect also belongs to the running cast";

    field_.Steps(1);
    ASSERT_TRUE(effect);
    end(*monster);
    EXPECT_FALSE(effect);
  }
}

class SampleMonsterTest : public MonsterEntityTest {
 protected:
  SampleMonsterTest() : MonsterEntityTest({.shippedTables = true}) {}
};

TEST_F(SampleMonsterTest, EachSpawnsWalksRoundAWallStrikesAndDies) {
  field_.AddWall({0, 0, 5}, {6, 0.5f});
  const Ref<Entity> enemy = field_.AddUnit({0, 0, 0});
  TestField::BeginFight();
  for (const std::string model : {"slime", "bat", "warden"}) {
    SCOPED_TRACE(model);
    const Ref<SceneObject> object = AssetsManager::LoadAndInstantiate(
        fmt::format("characters/unit_{0}/mob/mob_{0}", model), AssetsManager::AssetsType::Mob);
    object->SetPosition({0, 0, 10});
    const Ref<MonsterEntity> monster = object->Get<MonsterEntity>();
    monster->monsterVO = RecordOf(1);
    monster->groupId = kMonsters;
    EffectConfParser::FullFillEffectsBanderProperties("mob_" + model, monster);
    casts_.Watch(*monster);
    field_.Steps(5);
    EXPECT_TRUE(monster->effectMaster->GetEffectByURL("prefab/parts/battle/fx/spawn"));

    const int before = casts_[kStrike];
    ASSERT_TRUE(field_.StepUntil([&] { return casts_[kStrike] > before; }));
    EXPECT_LE(glm::distance(object->Position(), enemy->feetPosition()), 2.5f);
    field_.Steps(85);
    EXPECT_EQ(casts_[kStrike] - before, 3) << "a second's rest after each";

    monster->SetHP(0);
    EXPECT_TRUE(field_.StepUntil([&] { return !monster && engine::FindAll<EffectBase>().empty(); }));
  }
}

}  // namespace
}  // namespace Tolvane
