#include "battle/buffs/BuffGroup.h"
#include "battle/buffs/kinds/ModifierBuffs.h"
#include "battle/buffs/kinds/ShieldBuffs.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/packs/HealthPack.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/SelectorUtil.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleData.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/MonsterVO.h"
#include "engine/scene/Layers.h"
#include "support/TestField.h"

namespace Tolvane {
namespace {

using Framework::Event::EventEngine;
using testing::ElementsAre;
using testing::IsEmpty;

struct ProbeBuff : BuffEntity {
  void Update() override {
    ++updates;
    onUpdate();
  }
  void OnEvent(const BaseEvent& event) override { heard.push_back(event.Kind()); }

  int updates = 0;
  Delegate<void()> onUpdate;
  std::vector<EventKind> heard;
};

class EntityTest : public testing::Test {
 protected:
  template <class Buff>
  static std::shared_ptr<Buff> MakeBuff(Entity& unit, BuffProperty property, int layers = 1) {
    auto buff = std::make_shared<Buff>();
    buff->OnInitialize(std::make_shared<BuffProperty>(std::move(property)), unit, layers, &unit);
    return buff;
  }
  static std::shared_ptr<ProbeBuff> AddProbe(Entity& unit, int64_t id) {
    const auto buff = MakeBuff<ProbeBuff>(unit, {.ID = id});
    unit.buffCache.push_back(buff);
    return buff;
  }
  static void AddSkill(int64_t id, int spellType, int targetType = SelectorUtil::TYPE_TARGET_SELF) {
    SkillTPLManager::GetInstance().AddSkillTPL(std::make_shared<SkillTPL>(
        SkillProperty{.id = id, .SpellType = spellType, .targetTypeNominal = targetType, .channelStart = "attack"}));
  }
  std::shared_ptr<HealthPack> Heal(float amount) {
    auto pack = std::make_shared<HealthPack>(unit_, amount, 0, 0);
    pack->param.isHit = true;
    PackUtil::ThrowToTarget(unit_, pack);
    return pack;
  }

  TestField field_;
  Ref<TestUnit> unit_ = field_.AddUnit(Vec3(0));
  EntityPool& pool_ = EntityPool::GetInstance();
};

// --- The step

TEST_F(EntityTest, WhatAStepCreatesFirstRunsInTheNext) {
  AddSkill(1, SkillProperty::TYPE_PASSIVE);
  const auto parent = AddProbe(*unit_, 11);
  std::shared_ptr<ProbeBuff> child;
  parent->onUpdate = [&] {
    if (child) return;
    child = AddProbe(*unit_, 12);
    EXPECT_FALSE(unit_->ContainsBuff(12));
    unit_->ReleaseSkill(1);
    EXPECT_THAT(unit_->skills, IsEmpty());
  };
  field_.Steps(1);
  EXPECT_EQ(parent->updates, 0);
  field_.Steps(1);
  EXPECT_EQ(child->updates, 0);
  EXPECT_TRUE(unit_->ContainsBuff(12));
  EXPECT_EQ(unit_->skills.size(), 1u);
  field_.Steps(1);
  EXPECT_EQ(child->updates, 1);
}

TEST_F(EntityTest, PacksResolveAfterAllUnitsHaveActed) {
  unit_->property.HP = 100;
  const auto early = AddProbe(*unit_, 11);
  const auto late = AddProbe(*field_.AddUnit({3, 0, 0}), 12);
  field_.Steps(1);
  early->onUpdate = [&] { Heal(10); };
  late->onUpdate = [&] {
    EXPECT_EQ(unit_->property.HP, 100);
    Heal(20);
  };
  field_.Steps(1);
  EXPECT_EQ(unit_->property.HP, 130);
}

// --- Casts and events

TEST_F(EntityTest, OnlyALivingCommonOrActiveCastBecomesTheActiveOne) {
  AddSkill(1, SkillProperty::TYPE_PASSIVE);
  AddSkill(2, SkillProperty::TYPE_ACTIVE, SelectorUtil::TYPE_TARGET_CURRENT);
  AddSkill(3, SkillProperty::TYPE_ACTIVE);
  for (const int64_t refused : {0, 99, 2}) EXPECT_FALSE(unit_->ReleaseSkill(refused)) << refused;
  const auto passive = unit_->ReleaseSkill(1);
  EXPECT_FALSE(unit_->activeSkill);
  passive->DestroyControl();

  const auto active = unit_->ReleaseSkill(3);
  EXPECT_EQ(unit_->activeSkill, active);
  EXPECT_TRUE(field_.StepUntil([&] { return !unit_->activeSkill; }, 9)) << "the animation's end ends it";
  EXPECT_THAT(unit_->skills, IsEmpty());
  EXPECT_TRUE(unit_->stateMngr.Is(CLState::StandByAndGuard));
}

TEST_F(EntityTest, EventsReachTheBuffsAndWeaponEventsCastCommonSpells) {
  AddSkill(70, SkillProperty::TYPE_PASSIVE);
  AddSkill(71, SkillProperty::TYPE_PASSIVE);
  ConstTable::Instance().COMSPELL = {{0, 70}, {1, 71}};
  const auto probe = AddProbe(*unit_, 11);
  field_.Steps(1);
  unit_->hitDelegate(HitEvent());
  unit_->damage2Delegate(DamageEvent2());
  EXPECT_THAT(probe->heard, ElementsAre(EventKind::Hit, EventKind::Damage2));

  unit_->factorArr[Entity::FACTOR_114_BUFF] = 5;
  unit_->RunDelegate(WeaponEvent(1, WeaponEvent::TYPE_OFF));
  EXPECT_EQ(unit_->factorArr[Entity::FACTOR_114_BUFF], 5);
  unit_->RunDelegate(WeaponEvent(1, WeaponEvent::TYPE_ON));
  EXPECT_EQ(unit_->factorArr[Entity::FACTOR_114_BUFF], 0);
  unit_->weaponSharpDelegate(WeaponSharpEvent());
  ASSERT_EQ(unit_->skillCache.size(), 2u);
  EXPECT_EQ(unit_->skillCache[0]->property.id, 71);
  EXPECT_EQ(unit_->skillCache[1]->property.id, 70);
}

TEST_F(EntityTest, AHitInterruptsStandingAndAMonstersRunOnly) {
  const Ref<Entity> monster = field_.AddMonster({3, 0, 0});
  const std::tuple<Ref<Entity>, CLState, bool> cases[] = {{unit_, CLState::StandStill, true},
                                                          {unit_, CLState::Run2Target, false},
                                                          {monster, CLState::Run2Target, true},
                                                          {monster, CLState::CastingSkill, false}};
  for (const auto& [unit, state, flinches] : cases) {
    unit->SwitchLogicState(state);
    unit->PlayBeaten();
    EXPECT_EQ(unit->stateMngr.Is(CLState::Attacked), flinches) << static_cast<int>(state);
  }
}

// --- Hit points and death

TEST_F(EntityTest, HitPointsStayWithinTheirLimits) {
  unit_->property.BHP.SetBasicValue(100.5f);
  unit_->SetHP(std::numeric_limits<int64_t>::max());
  EXPECT_EQ(unit_->property.HP, 100);
  unit_->state->isNoDeath = 1;
  unit_->SetHP(-5);
  EXPECT_EQ(unit_->property.HP, 1);
  EXPECT_EQ(unit_->ToString(), "EntityName:  unit, Level: 1");
  unit_->state->isNoDeath = 0;
  unit_->SetHP(-5);
  EXPECT_EQ(unit_->property.HP, 0);
  EXPECT_EQ(unit_->ToString(), "is dead");
  unit_->property.BHP.SetBasicValue(0);
  EXPECT_EQ(unit_->GetHPRate(), 0);
}

TEST_F(EntityTest, AMonsterDiesOnceAndTakesItsSummonsAlong) {
  std::string heard;
  EventEngine::NewListener<Mirel::Level::Event::UnitPerishedEvent>([&](const auto&) { heard += "perished "; });
  EventEngine::NewListener<GlobalDeadEvent>([&](const auto& event) { heard += fmt::format("dead{} ", event.camp); });
  EventEngine::NewListener<GlobalDeadEndEvent>([&](const auto& event) { heard += event.camp ? "end " : ""; });
  const Ref<Entity> master = field_.AddMonster({3, 0, 0});
  const auto summon = [&](Ref<Entity> by, bool native) {
    const Ref<TestUnit> unit = field_.AddUnit({5, 0, 0});
    unit->SetMaster(by);
    unit->native = native;
    return unit;
  };
  const Ref<Entity> child = summon(master, false);
  const Ref<Entity> grandchild = summon(child, false);
  const Ref<Entity> native = summon(master, true);
  summon(master, false)->OnDead += [] { throw std::runtime_error("a fault in one summon's death"); };

  EXPECT_TRUE(master->ExecDeath());
  EXPECT_FALSE(master->ExecDeath());
  EXPECT_TRUE(child->isDead() && grandchild->isDead());
  EXPECT_FALSE(native->isDead());
  EXPECT_TRUE(field_.StepUntil([&] { return !master; }));
  EXPECT_EQ(heard, "perished dead1 end ");
  EXPECT_THAT(pool_.GetAllEntities(), ElementsAre(unit_, native));
}

// --- Heals

TEST_F(EntityTest, HealModifiersScaleAndBoundAHeal) {
  const struct {
    float share, bound;
    int typeTag;
    float absorb, expected;
  } cases[] = {{0.1f, 0, 0, 0, 130}, {0.1f, 10, 0, 0, 120}, {-0.9f, -80, 0, 0, 0}, {-0.9f, -20, 0, 0, 60},
               {0.1f, 0, 4, 0, 100}, {0.1f, 0, 0, 50, 80},  {0.1f, 0, 0, 500, 0}};
  for (const auto& each : cases) {
    unit_ = field_.AddUnit(Vec3(0));
    unit_->property.HP = 1;
    const auto modifier =
        MakeBuff<BuffModifyHeal>(*unit_, {.ID = 1, .type = BuffModifyHeal::kType, .groupIds = "5"}, 2);
    const auto shield = MakeBuff<BuffHealShield>(*unit_, {.ID = 2, .type = BuffHealShield::kType, .groupIds = "5"});
    unit_->buffGroup->AddBuff(shield);
    unit_->buffGroup->AddBuff(modifier);
    modifier->HealMP = each.share;
    modifier->HealMV = 5;
    modifier->MHealMV = each.bound;
    modifier->typeTag = each.typeTag;
    shield->healAbsorb = each.absorb;
    Heal(100);
    field_.Steps(1);
    EXPECT_EQ(unit_->property.HP - 1, each.expected);
  }
}

TEST_F(EntityTest, HealsReportNewestFirstWithTheirOverheal) {
  std::vector<std::pair<float, float>> heard;
  unit_->healthDelegate += [&](const HealEvent& event) { heard.emplace_back(event.bloodCut, event.overHeal); };
  unit_->property.HP = 900;
  Heal(1)->healtag = HealthPack::OVER_HEAL;
  Heal(40);
  Heal(100)->healtag = HealthPack::OVER_HEAL;
  Heal(999)->param.isHit = false;
  Heal(std::numeric_limits<float>::quiet_NaN());
  Heal(50.5f);
  field_.Steps(1);
  using testing::Pair;
  EXPECT_THAT(heard, ElementsAre(Pair(50.5f, 0), Pair(0, 0), Pair(100, 50), Pair(40, 0), Pair(1, 0)));
  EXPECT_EQ(unit_->property.HP, 1000);
  EXPECT_EQ(BattleData::Instance().HereHealth, 191.5f);

  unit_->property.HP = 500;
  unit_->state->isHealImmue = 1;
  Heal(100);
  field_.Steps(1);
  EXPECT_EQ(unit_->property.HP, 500);
}

// --- The registry

TEST_F(EntityTest, TheTwoReadersOfTheCampTableReadDifferentRows) {
  ConstTable::Instance().campList = {{0, 1, 0}, {0, 1, 1}, {-3, 2000000000, 1}};
  pool_.CreateTable();
  const Ref<Entity> monster = field_.AddMonster({3, 0, 0});
  const Ref<Entity> stranger = field_.AddMonster({5, 0, 0}, 700);
  EntityList list;
  EXPECT_THAT(pool_.GetEnemyEntities(unit_, list), IsEmpty());
  EXPECT_THAT(pool_.GetEnemyEntities(monster, list), ElementsAre(unit_));
  EXPECT_THAT(CampSelector::GetAgainstEntities(unit_, pool_.GetAllEntities(list)), ElementsAre(monster));
  EXPECT_THAT(CampSelector::GetFriendlyEntities(unit_, pool_.GetAllEntities(list)), ElementsAre(stranger, unit_));
}

TEST_F(EntityTest, SidesHoldSelectableMonstersAndTheHero) {
  const Ref<Entity> hero = field_.AddHero(Vec3(0));
  std::map<int, Ref<Entity>> by;
  for (const int group : {-5, 99, 100, 199, 200}) by[group] = field_.AddMonster({3, 0, 0}, group);
  field_.AddMonster({3, 0, 0})->isGhost = true;
  EntityList list;
  EXPECT_THAT(CampSelector::SelectCampEntities(CampSelection::Hero, list), ElementsAre(hero, by[99], by[-5]));
  EXPECT_THAT(CampSelector::SelectCampEntities(CampSelection::Monster, list), ElementsAre(by[199], by[100]));
  EXPECT_EQ(CampSelector::SelectCampEntities(CampSelection::All, list).size(), 6u);
  EXPECT_THAT(CampSelector::SelectCampEntities(static_cast<CampSelection>(0), list), IsEmpty());
  EXPECT_EQ(CampSelector::GetCampTypeByRelation(by[99], RelationJudgement::Enemy), CampSelection::Hero)
      << "the kind decides, not the camp";
}

TEST_F(EntityTest, CountsTheMonstersThatKeepAFightGoing) {
  std::vector<Ref<unit::MonsterEntity>> monsters;
  for (const float lifeTime : {5, 3, 3}) monsters.emplace_back(field_.AddMonster({3, 0, 0}))->lifeTime = lifeTime;
  field_.AddMonster({3, 0, 0}, TestField::kHeroGroup);
  EXPECT_TRUE(pool_.GetMinLifeTimeMonster(5001, 1) == monsters[1]);

  monsters[0]->isDecoration = true;
  monsters[1]->monsterVO->isNative = false;
  EXPECT_FALSE(pool_.isNoMonsterInFight());
  monsters[2]->SetHP(0);
  EXPECT_TRUE(pool_.isNoMonsterInFight());
  EXPECT_EQ(pool_.GetMonsterCount(5001), 3);
  EXPECT_EQ(pool_.GetMonsterNumInFight(), 2);
  pool_.maxLim = 3;
  EXPECT_FALSE(pool_.isAllow2AddNewMonster()) << "corpses and decorations count";
}

TEST_F(EntityTest, AFightGoesOnForAMonsterThatRevives) {
  const Ref<unit::MonsterEntity> monster = field_.AddMonster({3, 0, 0});
  monster->state->isDeathImmue = 1;
  monster->SetHP(0);
  monster->state->isDeathImmue = 0;  // its buff ends with the death
  EXPECT_FALSE(pool_.isNoMonsterInFight());
  ASSERT_TRUE(field_.StepUntil([&] { return !monster->isDead(); }));
  monster->SetHP(0);
  EXPECT_TRUE(pool_.isNoMonsterInFight());
}

TEST_F(EntityTest, ARestartLeavesOnlyTheHero) {
  const Ref<Entity> hero = field_.AddHero(Vec3(0));
  const Ref<Entity> monster = field_.AddMonster({3, 0, 0});
  field_.Steps(1);
  const Ref<SceneObject> summon = SceneObject::Create("summon");
  EntityPool::setLayer(unit_->Owner(), summon, 1);
  EntityPool::setLayer(monster->Owner(), summon, 99);
  EXPECT_EQ(summon->Layer(), 0);
  EntityPool::setLayer(hero->Owner(), summon, 1);
  EXPECT_EQ(engine::LayerName(summon->Layer()), "A1");

  pool_.RemoveAllEntitiesByDestory();
  field_.Steps(1);
  EXPECT_FALSE(monster || unit_);
  EXPECT_THAT(pool_.GetAllEntities(), ElementsAre(hero));
}

}  // namespace
}  // namespace Tolvane
