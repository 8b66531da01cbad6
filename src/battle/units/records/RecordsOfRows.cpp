#include "battle/units/records/RecordsOfRows.h"

#include "battle/buffs/BuffProperty.h"
#include "battle/skills/SkillProperty.h"
#include "battle/skills/triggers/TriggerVO.h"
#include "battle/units/ai/BehaviorUtil.h"
#include "battle/units/records/AgentVO.h"
#include "battle/units/records/MonsterVO.h"
#include "battle/units/records/ParamsVO.h"
#include "battle/units/records/ServantVO.h"
#include "battle/units/records/ServerNumbers.h"
#include "proto/basket.pb.h"
#include "proto/combat_info.pb.h"

namespace Tolvane {
namespace {

using namespace ServerNumbers;

template <class Slots>
std::vector<int64_t> FilledSlots(const Slots& slots) {
  std::vector<int64_t> ids;
  std::ranges::copy_if(slots, std::back_inserter(ids), [](int64_t id) { return id != 0; });
  return ids;
}

void ReadTargeting(const combatmod::SpellInfo& row, SkillProperty& skill) {
  skill.targetType = row.targettypetrue();
  skill.targetType1 = row.targettypetrue1();
  skill.targetTypeNominal = row.targettypenominal();
  skill.targetArg1 = row.targetargu1();
  skill.targetArg2 = row.targetargu2();
  skill.targetArg3 = row.targetargu3();
  skill.targetArg4 = row.targetargu4();
  skill.targetArg5 = row.targetargu5();
  skill.isFaceToTarget = row.facetotarget() != 0;
  skill.distanceType = row.distancetype();
  skill.distanceMax = Limit(Metres(row.maxdistance()));
  skill.distanceMaxCast = row.maxdistancecast() == 0 ? static_cast<float>(Limit(0)) : Metres(row.maxdistancecast());
  skill.chargeRangeCenterType = row.spellrangecentertype();
  skill.chargeRangeType = row.spellrangetype();
  skill.chargeRangeArg1 = static_cast<float>(row.rangeargu1());
  skill.chargeRangeArg2 = static_cast<float>(row.rangeargu2());
  skill.chargeRangeArg3 = static_cast<float>(row.rangeargu3());
  skill.chargeRangeArg4 = static_cast<float>(row.rangeargu4());
}

void ReadStages(const combatmod::SpellInfo& row, SkillProperty& skill) {
  skill.loadingTime = Seconds(row.loadingtime());
  skill.chargeTime = Seconds(row.chargetime());
  skill.chargeInteruptSelf = row.chargeinterruptself();
  skill.chargeInteruptTarget = row.chargeinterrupttarget();
  skill.chargeStart = row.chargeprefabstart();
  skill.chargeCanTrun = row.chargecanturn() != 0;
  skill.chargeBlink = row.chargeblink() != 0;
  skill.channelTime = Seconds(row.channeltime());
  skill.channelInteruptSelf = row.channelinterruptself();
  skill.channelInteruptTarget = row.channelinterrupttarget();
  skill.channelStart = row.channelprefabstart();
  skill.channelEnd = row.channelprefabend();
  skill.chennelCanTrun = row.channelcanturn() != 0;
}

void ReadInterrupts(const combatmod::BuffInfo& row, BuffProperty& buff) {
  buff.interputType = row.interrupttype();
  buff.interputTypeHitCount = row.interruptedbyhit();
  buff.interputTypeAttackCount = row.interruptedbyattack();
  buff.interputTypeDamageCount = row.interruptedbydamage();
  buff.interrupted_by_player_normal_attack = row.interruptedbyplayernormalattack();
  buff.interrupted_by_hp_forward_threshold = row.interruptedbyhpforwardthreshold();
  buff.interrupted_by_hp_backward_threshold = row.interruptedbyhpbackwardthreshold();
}

void ReadConditions(const combatmod::TriggerInfo& row, TriggerVO& trigger) {
// The message spells out the six fields of each condition.
#define CONDITION(name) \
  {row.name(), row.name##argu1(), row.name##argu2(), row.name##argu3(), row.name##argu4(), row.name##argu5()}
  trigger.activeCondition = CONDITION(activatecondition);
  trigger.activeCondition1 = CONDITION(activatecondition1);
  trigger.inActiveCondition = CONDITION(inactivatecondition);
  trigger.inActiveCondition1 = CONDITION(inactivatecondition1);
  trigger.timerStartCondition = CONDITION(timerstartcondition);
  trigger.timerPauseCondition = CONDITION(timerpausecondition);
  trigger.timerStopCondition = CONDITION(timerstopcondition);
  trigger.triggerCondition = CONDITION(triggercondition);
#undef CONDITION
}

void ReadAttributes(const combatmod::MobInfo& row, PropertiesVO& property) {
  property.HP = static_cast<float>(row.hp());
  property.BHP.SetBasicValue(static_cast<float>(row.hp()));
  property.BPATK.SetBasicValue(static_cast<float>(row.physicalattack()));
  property.BMATK.SetBasicValue(static_cast<float>(row.magicalattack()));
  property.BPDEF.SetBasicValue(static_cast<float>(row.physicaldefense()));
  property.BMDEF.SetBasicValue(static_cast<float>(row.magicaldefense()));
  property.BPCR.SetBasicValue(Fraction(row.physicalcritical()));
  property.BMCR.SetBasicValue(Fraction(row.magicalcritical()));
  property.BPCM.SetBasicValue(Fraction(row.physicalcriticalmulti()));
  property.BMCM.SetBasicValue(Fraction(row.magicalcriticalmulti()));
  property.BHR.SetBasicValue(Fraction(row.hit()));
  property.BDR.SetBasicValue(Fraction(row.dodge()));
  property.BIPDR.SetBasicValue(Fraction(row.ignorephysicaldefense()));
  property.BIMDR.SetBasicValue(Fraction(row.ignoremagicaldefense()));
}

void TakeOverType(const MonsterType& typeRow, MonsterVO& monster) {
  monster.skillIds = FilledSlots(typeRow.skillIDs);
  monster.buffIds = FilledSlots(typeRow.buffIDs);
  monster.triggers = FilledSlots(typeRow.triggerIDs);
  monster.behaviorTreeID = typeRow.behaviorTreeId;
  monster.first_attack_interval_lower = typeRow.first_attack_interval_lower;
  monster.first_attack_interval_upper = typeRow.first_attack_interval_upper;
  monster.attack_interval_lower = typeRow.attack_interval_lower;
  monster.attack_interval_upper = typeRow.attack_interval_upper;
}

void ReadPlacement(const combatmod::AgentInfo& row, AgentVO& agent) {
  agent.spawn_type = row.spawntype();
  agent.spawn_argu1 = row.spawnargu1();
  agent.spawn_argu2 = row.spawnargu2();
  agent.spawn_argu3 = row.spawnargu3();
  agent.spawn_argu4 = row.spawnargu4();
  agent.spawn_direction = row.spawndirection();
  agent.spawn_angle = row.spawnangle();
  agent.position_type = row.positiontype();
  agent.center_type = row.centertype();
  agent.radius = Metres(row.radius());
  agent.max_angle = row.maxangle();
  agent.right_angle = row.rightangle();
  agent.orientation_type = row.orientationtype();
  agent.orientation_angle = row.orientationangle();
  agent.ajustType = row.spawnpositionadjusttype();
}

void ReadFlight(const combatmod::AgentInfo& row, AgentVO& agent) {
  agent.SetFollow(row.followmaster() != 0, Metres(row.followdistance()));
  agent.can_move = row.canmove();
  agent.can_turn = row.canturn();
  agent.motionId = row.motionid();
  agent.movement_type = row.movementtype();
  agent.track_type = row.tracktype();
  agent.speed = row.speed();
  agent.max_palstance = row.maxpalstance();

  agent.target_type = row.targettype();
  agent.target_argu1 = row.targetargu1();
  agent.target_argu2 = row.targetargu2();
  agent.target_argu3 = row.targetargu3();
  agent.target_argu4 = row.targetargu4();
  agent.target_argu5 = row.targetargu5();
  agent.hit_distance = Metres(row.hitdistance());

  agent.life_time = Limit(Seconds(row.lifetime()));
  agent.max_distance = row.maxdistance();
  agent.destroy_by_hit_num = Limit(row.destroybyhitnum());
  agent.destroy_by_hit_time = Limit(row.destroybyhittime());
  agent.destroy_by_block = row.destroybyblock();
}

WeaponSharpInfoNew SharpnessOf(const combatmod::WeaponSharpInfo& info) {
  return {.sharpMax = info.sharpmax(),
          .sharpRecovery = info.sharprecovery(),
          .sharpReduceSecond = info.sharpreducesecond(),
          .sharpReduceAttack = info.sharpreduceattack(),
          .sharpReduceHit = info.sharpreducehit(),
          .sharpConsumeIn = info.sharpconsumein()};
}

}  // namespace

EffectArguments RecordOf(const combatmod::EffectArgumentInfo& row) {
  return {row.argument0(),
          {0,
           row.argument1(),
           row.argument2(),
           row.argument3(),
           row.argument4(),
           row.argument5(),
           row.argument6(),
           row.argument7(),
           row.argument8(),
           row.argument9(),
           row.argument10(),
           row.argument11(),
           row.argument12(),
           row.argument13(),
           row.argument14(),
           row.argument15(),
           row.argument16(),
           row.argument17(),
           row.argument18(),
           row.argument19(),
           row.argument20(),
           row.argument21(),
           row.argument22(),
           row.argument23(),
           row.argument24(),
           row.argument25(),
           row.argument26(),
           row.argument27(),
           row.argument28(),
           row.argument29(),
           row.argument30()}};
}

SkillProperty RecordOf(const combatmod::SpellInfo& row) {
  SkillProperty skill;
  skill.id = row.id();
  skill.level = row.level();
  skill.effectTemplateID = row.spelltempletid();
  skill.scriptID = row.spellscriptid();
  skill.priority = row.spellpriority();
  skill.isCanPush = row.canpush() != 0;
  skill.SpellType = row.spelltype();
  skill.SpellTypeTag = row.spelltypetag();
  skill.SpellCanCastType = row.spellcancasttag();
  skill.cd = Seconds(row.spelld());
  skill.attackTime = Seconds(row.normalattacktimeperhit());
  skill.specialAnimation = row.specialanimation();
  skill.hasSepcialAnimation = row.hasspecialanimation() == 1;
  skill.isDriveByAnimation = row.drivebyanimation() != 0;
  skill.hitEffects = row.hiteffects();
  skill.linkSkill = {row.linkspell1(), row.linkspell2(), row.linkspell3(), row.linkspell4(), row.linkspell5(),
                     row.linkspell6(), row.linkspell7(), row.linkspell8(), row.linkspell9(), row.linkspell10()};
  ReadTargeting(row, skill);
  ReadStages(row, skill);
  return skill;
}

BuffProperty RecordOf(const combatmod::BuffInfo& row) {
  BuffProperty buff;
  buff.isPositive = row.ispositive() == 0;  // the server's field says the opposite of its name
  buff.ID = row.id();
  buff.type = row.bufftype();
  buff.level = row.level();
  buff.script.scriptName = row.buffscriptid();
  buff.buffTempletId = row.bufftempletid();
  buff.groupIds = row.buffgroup();
  buff.attached_buff = {row.attachedbuff1(), row.attachedbuff2(), row.attachedbuff3()};
  buff.condition = row.addcondition();
  buff.overlyingType = row.stacktype();
  buff.maxStack = row.maxstack();
  buff.replaceType = row.replacetype();
  buff.replaceLevel = row.replacelevel();
  buff.maxDuration = Limit(Seconds(row.maxduration()));
  buff.triggerDuration = Seconds(row.periodictime());
  buff.isBattlestateNotActive = row.tickinactiveoutofbattle() == 1;
  buff.effectType = row.ticktype();
  buff.triggerTriggerSkillID = row.bufftriggertick();
  buff.triggerInteruptSkillID = row.bufftriggerinterrupt();
  buff.triggerEndSkillID = row.bufftriggerend();
  ReadInterrupts(row, buff);
  return buff;
}

TriggerVO RecordOf(const combatmod::TriggerInfo& row) {
  TriggerVO trigger;
  trigger.id = row.id();
  trigger.type = row.type();
  trigger.skillID = row.spell();
  trigger.maxTimes = Limit(row.maxtimes());
  trigger.targetEventType = row.triggerconditiontargettype();
  trigger.targetEventTypeArg = row.triggerconditiontargetargu1();
  trigger.count = Limit(row.times());
  trigger.CycleValue = Seconds(row.restrictperiod());
  trigger.CycleTime = row.restrictnum();
  trigger.time = Seconds(row.timertime());
  trigger.TimerTimes = Limit(row.timertimes());
  trigger.isRate = row.israte();
  trigger.rateType = row.ratetype();
  trigger.rate = static_cast<float>(row.rate());
  trigger.triggerSureTimes = row.triggersuretimes();
  trigger.triggerSureTimesTwoHanded = row.triggersuretimestwohanded();
  trigger.triggerSureTimesSingleHanded = row.triggersuretimessinglehanded();
  trigger.triggerSureTimesDualWield = row.triggersuretimesdualwield();
  ReadConditions(row, trigger);
  return trigger;
}

BehaviorTreeArgument RecordOf(const combatmod::BehaviorTreeArgumentInfo& row) {
  return {row.id(),
          row.name(),
          {row.argument0(),  row.argument1(),  row.argument2(),  row.argument3(),  row.argument4(),  row.argument5(),
           row.argument6(),  row.argument7(),  row.argument8(),  row.argument9(),  row.argument10(), row.argument11(),
           row.argument12(), row.argument13(), row.argument14(), row.argument15(), row.argument16(), row.argument17(),
           row.argument18(), row.argument19(), row.argument20(), row.argument21(), row.argument22(), row.argument23(),
           row.argument24(), row.argument25(), row.argument26(), row.argument27(), row.argument28(), row.argument29(),
           row.argument30(), row.argument31(), row.argument32(), row.argument33(), row.argument34(), row.argument35(),
           row.argument36(), row.argument37(), row.argument38(), row.argument39(), row.argument40()}};
}

MonsterType RecordOf(const combatmod::MobTypeInfo& row) {
  return {.ID = row.id(),
          .skillIDs = {row.mobspell1(), row.mobspell2(), row.mobspell3(), row.mobspell4(), row.mobspell5(),
                       row.mobspell6(), row.mobspell7(), row.mobspell8(), row.mobspell9(), row.mobspell10()},
          .buffIDs = {row.buffid1(), row.buffid2()},
          .buffLayer = {row.bufflayer1(), row.bufflayer2()},
          .triggerIDs = {row.trigger1(), row.trigger2(), row.trigger3(), row.trigger4(), row.trigger5()},
          .behaviorTreeId = row.behaviortreeid(),
          .first_attack_interval_lower = static_cast<float>(row.firstattackintervallower()),
          .first_attack_interval_upper = static_cast<float>(row.firstattackintervalupper()),
          .attack_interval_lower = static_cast<float>(row.attackintervallower()),
          .attack_interval_upper = static_cast<float>(row.attackintervalupper())};
}

MonsterVO RecordOf(const combatmod::MobInfo& row, int type, const MonsterType& typeRow) {
  MonsterVO monster;
  monster.uuid = BattleDataStore::GetMobUUID(row.id(), type, row.level());
  monster.ID = row.id();
  monster.level = row.level();
  monster.monsterType = type;
  monster.mob_kind = row.mobkind();
  monster.model = row.model();
  monster.beSelected = row.beselected() == 1;
  monster.isNative = row.protogenesis() > 0;
  monster.typeFreeAI = row.behaviorpatterns();
  monster.ajustType = row.spawnpositionadjusttype();
  monster.SummonMob1 = row.summonmob1();
  monster.SummonMob2 = row.summonmob2();
  monster.SummonMob3 = row.summonmob3();
  monster.SummonNum1 = row.summonnum1();
  monster.SummonNum2 = row.summonnum2();
  monster.SummonNum3 = row.summonnum3();
  monster.SetFollow(row.followmaster() != 0, Metres(row.followdistance()));
  monster.spawnBuffs.assign(row.spawnbuffs().begin(), row.spawnbuffs().end());
  monster.spawnTriggers.assign(row.spawntriggers().begin(), row.spawntriggers().end());
  ReadAttributes(row, monster.property);
  TakeOverType(typeRow, monster);
  return monster;
}

AgentVO RecordOf(const combatmod::AgentInfo& row) {
  AgentVO agent;
  agent.ID = row.id();
  agent.combat_const_type = row.combatconsttype();
  agent.buff_id1 = row.buffid1();
  agent.buff_id2 = row.buffid2();
  agent.buff_level1 = row.bufflayer1();
  agent.buff_level2 = row.bufflayer2();
  agent.spellCastSpawnID = row.spellcastspawn();
  agent.spellCastHitID = row.spellcasthit();
  agent.spellCastDeadID = row.spellcastdead();
  agent.script_id = row.scriptid();
  agent.prefab = row.prefab();
  agent.turnBone = row.turnbone();
  agent.spawnAction = row.spawnaction();
  agent.deadAction = row.deadaction();
  agent.shadow = row.shadow() != 0;
  agent.colliderRadius = Metres(row.colliderradius());
  agent.be_selected = row.beselected();
  ReadPlacement(row, agent);
  ReadFlight(row, agent);
  return agent;
}

ServantVO RecordOf(const combatmod::ServantCombatInfo& row) {
  ServantVO servant;
  servant.cardID = row.svcardid();
  servant.activeSkillId = row.activespellid();
  servant.needReleaseTarget = row.spaneedcurtarget();
  servant.skin = row.curskin();
  servant.controller = row.svctrl();
  servant.normalAttackArr = FilledSlots(row.rolenormalatkids());
  servant.dashAttack = row.roledashatkid();
  servant.weaponPATK = static_cast<float>(row.weaponpatk());
  servant.weaponMATK = static_cast<float>(row.weaponmatk());
  servant.weaponAttackSpeed = Finite(row.weaponattackfrequency());
  servant.ERT = Fraction(proto::At(row.energycombo(), 0));
  servant.ERKT = Fraction(proto::At(row.energycombo(), 1));
  servant.ERA = Fraction(proto::At(row.energycombo(), 2));
  servant.ERI = Fraction(proto::At(row.energycombo(), 3));
  if (row.has_weaponsharpinfo()) servant.sharpInfo = SharpnessOf(row.weaponsharpinfo());
  return servant;
}

}  // namespace Tolvane
