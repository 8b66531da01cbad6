// The load that the battle's time budgets are stated for, on the shipped models and motions.
#pragma once

#include "../tests/support/TestBattle.h"
#include "../tests/support/TestMessage.h"
#include "assets/AssetsManager.h"
#include "battle/buffs/script/BuffEffectTPL.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/skills/script/ScriptFile.h"
#include "battle/skills/script/SkillEffectTPL.h"
#include "battle/skills/targets/PushHelper.h"
#include "battle/units/AgentEntity.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/HeroVO.h"
#include "battle/units/records/MonsterVO.h"
#include "core/GameApp.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"
#include "proto/combat_table.pb.h"

namespace Tolvane {

// The hero and 59 monsters within 15 metres, without behaviour trees. Each has six buffs (two tick every second, one
// has an event function) and three event triggers, and casts a skill of three blows once a second. As many bullets as
// units are in flight. Nobody dies.
//
//   engine::World world;
//   FieldOfSixty::BuildStage();  // unless a level provides it
//   FieldOfSixty field;
//   for (...) {
//     field.Command();
//     world.Steps(1);
//   }
//
// It replaces the stored combat records and the skill and buff scripts with its own.
class FieldOfSixty {
 public:
  struct Options {
    int units = 60;
    // Nothing is cast or hit: the bullets hardly move, and ticks only run scripts. Nobody chooses a target either,
    // since a unit that has one keeps asking the engine for paths, and those searches allocate.
    bool isQuiet = false;
  };

  // The ground, the frame counter, the parting of crowds, and a play mode that is in combat.
  static void BuildStage() {
    SceneObject::Create("GameApp")->Add<GameApp>();
    SceneObject::Create("PushHelper")->Add<PushHelper>();
    for (const char* layer : {"MainLayer", "EffectLayer"}) SceneObject::Create(layer)->SetTag(layer);
    const Ref<SceneObject> ground = SceneObject::Create("ground");
    ground->SetLayer(engine::LayerNumber("AStarMap"));
    ground->SetPosition({0, -0.52f, 0});
    ground->Add<engine::BoxCollider>()->SetSize({60, 1, 60});
    Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>();
  }

  FieldOfSixty() : FieldOfSixty(Options()) {}
  explicit FieldOfSixty(Options options) : options_(options) {
    Mirel::Level::ZoneState::isAnyZoneInFight() = !options.isQuiet;
    StoreRecords(options.isQuiet ? &Quieten : nullptr);
    units_.push_back(AddHero());
    for (int i = 1; i < options.units; ++i) units_.push_back(AddMonster(PlaceOf(i)));
  }

  // For a level, which calls StoreRecords while it loads and creates the units itself. The hero comes first.
  explicit FieldOfSixty(EntityList units) : options_{static_cast<int>(units.size())}, units_(std::move(units)) {}
  static void StoreRecords() { StoreRecords(&FitToLevel); }
  static void StoreQuietRecords() { StoreRecords(&Quieten); }

  // Gives the orders of one step. The casts are spread evenly over the second.
  void Command() {
    const int count = options_.units;
    for (int i = step_ % kStepsASecond; i < count && !options_.isQuiet; i += kStepsASecond)
      Cast(kStrike, i, (i + 1) % count);
    for (int missing = std::min(count - Bullets(), kMostShotsAStep); missing > 0; --missing) {
      const int shooter = shots_++ % count;
      Cast(kShoot, shooter, (shooter + count / 2) % count);
    }
    ++step_;
  }

  const EntityList& Units() const { return units_; }
  int Bullets() const {
    return static_cast<int>(std::ranges::count_if(
        AgentEntity::dic(kBullet), [](const Ref<AgentEntity>& agent) { return agent && !agent->isDead(); }));
  }

  static constexpr int kStepsASecond = 30;
  static constexpr int kStepsToSettle = 150;  // until all units have spawned and all bullets fly
  static constexpr int64_t kStrike = 1, kShoot = 2, kStrikeAtOnce = 5, kBullet = 31;

 private:
  static constexpr int kMostShotsAStep = 4;

  static constexpr const char* kSkillScripts = R"(<Spells>
    <SpellEffect TempletID="strike"><FuncDef PointType="OnReleasePoint">
      <RangeList><RangeSelect RangeType="1"/></RangeList>
      <EffectList>
        <CreateDamagePack DamageType="1" DamageTag="248" SPPDmgP="{@ARGUMENT4 * 2 + 100}"/>
        <CreateDamagePack DamageType="2" DamageTag="112" SPMDmgP="{@ARGUMENT4 / 2 + 100}"/>
        <CreateDamagePack DamageType="4" DamageTag="112" SPCDmg="{(@ARGUMENT4 - 400) / 100}"/>
      </EffectList>
    </FuncDef></SpellEffect>
    <SpellEffect TempletID="shoot"><FuncDef PointType="OnReleasePoint">
      <RangeList><RangeSelect RangeType="1"/></RangeList>
      <EffectList><CreateAgent AgentID="31"/></EffectList>
    </FuncDef></SpellEffect>
    <SpellEffect TempletID="impact"><FuncDef PointType="OnReleasePoint">
      <RangeList><RangeSelect RangeType="1"/></RangeList>
      <EffectList><CreateDamagePack DamageType="2" DamageTag="112" SPMDmgP="500"/></EffectList>
    </FuncDef></SpellEffect>
    <SpellEffect TempletID="impact_with_effect"><FuncDef PointType="OnReleasePoint">
      <RangeList><RangeSelect RangeType="1"/></RangeList>
      <AddEffect EffectName="9810000002" AddMode="1" TargetType="3" UnLinkToCaller="1"/>
      <EffectList><CreateDamagePack DamageType="2" DamageTag="112" SPMDmgP="500"/></EffectList>
    </FuncDef></SpellEffect>
  </Spells>)";

  static constexpr const char* kBuffScripts = R"(<Buffs><BuffEffect TempletID="count">
    <FuncDef PointType="OnAddPoint"><Declare ID="n" Value="0"/></FuncDef>
    <FuncDef PointType="OnTickPoint"><SetValue Name="n" Value="{$n + 1}"/></FuncDef>
    <FuncDef PointType="OnEventPoint" EventType="12" EventArgu1="3"><SetValue Name="n" Value="{$n + 1}"/></FuncDef>
  </BuffEffect></Buffs>)";

  static constexpr const char* kTable = R"(
    Camp { Base: 0 Target: 1 Relationship: 1 }
    Camp { Base: 1 Target: 0 Relationship: 1 }
    characterLevelInfoProto { AttrLevelConst: [1000, 1000, 1000, 1000, 1000, 1000, 1000, 1000] }
    combatConstTypeInfo {
      ModulusType: 1 PhysicalDamageModulus: 1 MagicalDamageModulus: 1
      PhysicalDefenseModulus: 1 MagicalDefenseModulus: 1 HealModulus: 1
    })";

  static constexpr const char* kRole = R"(
    RoleLv: 1 FashionSerial: 1
    CommonAttr: [1000000, 100, 100, 20, 20, 0.95, 0.05, 0, 0, 0.1, 0.1, 1.5, 1.5]
    CombatConst { Char: [1, 350, 3] WpMDL: [1, 1, 1] DmgPkgMDL: [1, 1, 1, 1, 1, 1] TSP: [100, 80, 50, 10] }
    SvCombatInfo {
      SvCardID: 1001 SvWeaponCardID: 2001 CurSkin: 1 SvCtrl: "animations/PlayerExSS" WeaponSharpInfo { SharpMax: 100 }
    })";

  static constexpr const char* kBasket = R"(
    EffectArgumentInfos { ID: 1 Argument4: 1000 }
    SpellInfos {
      ID: 1 SpellType: 2 SpellTempletId: "strike" SpellEffectArgu: 1 ChannelTime: 300
      TargetTypeNominal: 1 TargetTypeTrue: 1 TargetTypeTrue1: 1 DistanceType: 1
    }
    SpellInfos { ID: 2 SpellType: 3 SpellTempletId: "shoot" TargetTypeNominal: 1 TargetTypeTrue: 1 TargetTypeTrue1: 1 DistanceType: 1 }
    SpellInfos { ID: 3 SpellType: 3 SpellTempletId: "impact" TargetTypeNominal: 1 TargetTypeTrue: 1 TargetTypeTrue1: 1 DistanceType: 1 }
    SpellInfos { ID: 4 SpellType: 3 TargetTypeNominal: 2 TargetTypeTrue: 1 TargetTypeTrue1: 1 DistanceType: 1 }
    SpellInfos {
      ID: 5 SpellType: 3 SpellTempletId: "strike" SpellEffectArgu: 1
      TargetTypeNominal: 1 TargetTypeTrue: 1 TargetTypeTrue1: 1 DistanceType: 1
    }

    # A poison, a regeneration, a script, an attribute, a damage modifier and a shield
    EffectArgumentInfos { ID: 11 Argument4: 500 Argument14: 1 Argument15: 1 }
    EffectArgumentInfos { ID: 12 Argument4: 2000 Argument8: 1 }
    EffectArgumentInfos { ID: 14 Argument4: 1 Argument5: 2 Argument8: 10 }
    EffectArgumentInfos { ID: 15 Argument4: -1000 }
    EffectArgumentInfos { ID: 16 Argument4: 500 }
    BuffInfos { ID: 11 BuffType: 1 AddCondition: 511 BuffEffectArgu: 11 PeriodicTime: 1000 }
    BuffInfos { ID: 12 BuffType: 2 AddCondition: 511 BuffEffectArgu: 12 PeriodicTime: 1000 }
    BuffInfos { ID: 13 BuffType: 99 AddCondition: 511 BuffTempletId: "count" }
    BuffInfos { ID: 14 BuffType: 3 AddCondition: 511 BuffEffectArgu: 14 }
    BuffInfos { ID: 15 BuffType: 10 AddCondition: 511 BuffEffectArgu: 15 BuffGroup: "3" }
    BuffInfos { ID: 16 BuffType: 12 AddCondition: 511 BuffEffectArgu: 16 BuffGroup: "3" }

    # On every tenth damage, on every critical hit taken, and on every fifth of the unit's own casts
    TriggerInfos { ID: 21 Type: 3 Spell: 4 TriggerCondition: 12 TriggerConditionArgu1: 3 Times: 10 }
    TriggerInfos {
      ID: 22 Type: 3 Spell: 4
      TriggerCondition: 11 TriggerConditionArgu1: 1 TriggerConditionArgu2: 3 TriggerConditionArgu3: 1
    }
    TriggerInfos {
      ID: 23 Type: 3 Spell: 4 Times: 5
      TriggerCondition: 1 TriggerConditionArgu1: 1 TriggerConditionArgu2: 1 TriggerConditionTargetType: 1
    }

    AgentInfos {
      ID: 31 Prefab: "effects/bullet" MotionId: "line" SpawnType: 1 SpawnArgu1: 1 SpawnArgu3: 100
      Speed: 600 HitDistance: 60 DestroyByHitNum: 1 SpellCastHit: 3 CombatConstType: 1
    }
    BehaviorTreeArgumentInfos { ID: 41 Name: "melee" Argument0: 1 }
    MobTypeInfos { ID: 42 BehaviorTreeId: 41 MobSpell1: 1 AttackIntervalLower: 2 AttackIntervalUpper: 3 }
    MobInfos {
      ID: 43 Level: 1 CurType: 1 MobTypeInfoNormal: 42 Model: "mob_slime" MobKind: 3 BeSelected: 1 Protogenesis: 1
      CombatConstType: 1
      SpawnBuffs: [11, 12, 13, 14, 15, 16] SpawnTriggers: [21, 22, 23]
      Hp: 1000000 PhysicalAttack: 100 MagicalAttack: 100 PhysicalDefense: 20 MagicalDefense: 20
      Hit: 9500 Dodge: 500 PhysicalCritical: 1000 PhysicalCriticalMulti: 15000
    })";

  static void StoreRecords(void (*adjust)(combatmod::Basket&)) {
    Dorn00TagParser::File().LoadText(kSkillScripts);
    BuffTagParser::File().LoadText(kBuffScripts);
    ConstTable::Instance().Store(MessageOf<combatmod::CombatTable>(kTable));

    auto basket = MessageOf<combatmod::Basket>(kBasket);
    if (adjust) adjust(basket);
    BattleDataStore& store = BattleDataStore::GetInstance();
    store.StoreRoleCombatInfo(MessageOf<combatmod::RoleCombatInfoProto>(kRole));
    store.StoreBasket(basket);

    HeroVO& hero = *store.GetHeroVO();
    for (const combatmod::BuffInfo& buff : basket.buffinfos()) hero.spawnBuffs.push_back(buff.id());
    hero.spawnBuffsLayer.assign(hero.spawnBuffs.size(), 1);
    for (const combatmod::TriggerInfo& trigger : basket.triggerinfos())
      hero.triggers.push_back(store.GetTrigger(trigger.id()));
  }

  // Units stand closer in a level, so as many bullets stay in flight only if they take longer. Their hits show.
  static void FitToLevel(combatmod::Basket& basket) {
    constexpr int kImpactRow = 2;
    basket.mutable_agentinfos(0)->set_speed(150);
    basket.mutable_spellinfos(kImpactRow)->set_spelltempletid("impact_with_effect");
  }

  static void Quieten(combatmod::Basket& basket) {
    basket.mutable_agentinfos(0)->set_speed(1);
    for (combatmod::BuffInfo& buff : *basket.mutable_buffinfos()) {
      if (buff.periodictime() == 0) continue;
      buff.set_bufftype(BuffProperty::BUFF_TYPE_MARK);
      buff.set_bufftempletid("count");
    }
  }

  // A sunflower's spiral fills the circle evenly.
  Vec3 PlaceOf(int index) const {
    constexpr float kRadius = 15, kGoldenAngle = 2.399963f;
    const auto turn = static_cast<float>(index);
    const float distance = kRadius * std::sqrt(turn / static_cast<float>(options_.units));
    return distance * Vec3(std::sin(turn * kGoldenAngle), 0, std::cos(turn * kGoldenAngle));
  }

  static Ref<Entity> AddHero() {
    HeroEntity::CreateBodyByFightFashion();
    const Ref<HeroEntity> hero = HeroEntity::instance;
    hero->OnLoadIn();
    hero->ResetToPos({0, 0, 0, 0});
    hero->Init_OnEnterInitalArea();
    hero->SetCurrHP(hero->GetMaxHP());
    return hero;
  }

  // No pool of trees has been made, so it finds none to borrow.
  static Ref<Entity> AddMonster(Vec3 position) {
    const Ref<SceneObject> figure =
        AssetsManager::LoadAndInstantiate("characters/unit_slime/mob/mob_slime", AssetsManager::AssetsType::Mob);
    const Ref<unit::MonsterEntity> monster = figure->Get<unit::MonsterEntity>();
    figure->SetPosition(position);
    monster->monsterVO = BattleDataStore::GetInstance().GetMonsterByID("43-1-1", true);
    monster->groupId = 100;
    return monster;
  }

  void Cast(int64_t skill, int caster, int target) {
    if (units_[caster]->isSpawn()) return;
    units_[caster]->currentTarget = units_[target];
    units_[caster]->ReleaseSkill(skill);
  }

  Options options_;
  EntityList units_;
  int step_ = 0;
  int shots_ = 0;
};

}  // namespace Tolvane
