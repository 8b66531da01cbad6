/*
 * Checks which passive trigger conditions accept which battle events, in two independent steps.
 * The first test turns an event into a condition with CreateFromEvent and compares it with a
 * wanted one through IsEquals. The second leaves the event's kind aside and asks
 * CheckEventTypeValid whether its source and target suit the trigger's filter code.
 */
#include "battle/skills/EventCondition.h"

#include "battle/skills/BattleEvents.h"
#include "battle/skills/SkillField.h"
#include "battle/skills/triggers/PassiveTrigger.h"
#include "battle/units/MonsterEntity.h"

namespace Tolvane {
namespace {

TEST(EventCondition, WhichConditionMatchesWhichEvent) {
  SkillField field;
  Ref<Entity> self = field.caster, enemy = field.target;
  SkillEvent skill(5322, SkillEvent::TYPE_SKILL_START);
  // Tag 6 is made of bits 4 and 2: a wanted 4 matches, while 5 fails because bit 1 is missing.
  skill.typeTag = 6;
  skill.source = enemy;
  // In the hit rows below, 1 asks for a true flag, 2 for a false one and 3 takes either, while 0
  // does not match.
  HitEvent hit(enemy, true, false, true, 6);
  hit.valueParam.damageTag = 8;
  DamageEvent damage;
  damage.typeTag = 2;
  DamageEvent2 second;
  second.typeTag = 6;
  const BuffEvent buff(5401, BuffEvent::TYPE_BUFF_END);
  const BattleAreaEvent area(BattleAreaEvent::TYPE_ENTER);
  const WeaponEvent weaponOn(2001, WeaponEvent::TYPE_ON), weaponOff(2001, WeaponEvent::TYPE_OFF);
  const WeaponSharpEvent blunt(2001);
  const GlobalDeadEvent death(enemy, 1);
  const HealEvent heal(self, 4);
  const BaseEvent unknown;

  struct Case {
    // A reference keeps the derived event intact, so the events above must outlive the table.
    const BaseEvent& event;
    EventCondition condition;
    bool matches;
  };
  const Case cases[] = {
      {skill, {.type = 1, .arg2 = 1}, true},
      {skill, {.type = 1, .arg2 = 2}, false},
      {skill, {.type = 1, .arg1 = 5321}, false},
      {skill, {.type = 1, .arg1 = 5322, .arg3 = 4, .arg4 = 2}, true},
      {skill, {.type = 1, .arg3 = 5}, false},
      {skill, {.type = 1, .arg4 = 3}, false},
      {skill, {.type = 2}, false},
      {hit, {.type = 11, .arg1 = 1, .arg2 = 3, .arg3 = 3}, true},
      {hit, {.type = 11, .arg1 = 1, .arg2 = 2, .arg3 = 1, .arg4 = 2, .arg5 = 8}, true},
      {hit, {.type = 11, .arg1 = 0, .arg2 = 3, .arg3 = 3}, false},
      {hit, {.type = 11, .arg1 = 3, .arg2 = 1, .arg3 = 3}, false},
      {hit, {.type = 11, .arg1 = 3, .arg2 = 3, .arg3 = 3, .arg5 = 16}, false},
      {damage, {.type = 12, .arg1 = 3, .arg2 = 2}, true},
      {damage, {.type = 12, .arg1 = 3, .arg2 = 6}, false},
      {damage, {.type = 12, .arg1 = 1}, false},
      {second, {.type = 14, .arg2 = 6}, true},
      {second, {.type = 14, .arg2 = 2}, false},  // compared whole, not as bits
      {heal, {.type = 13, .arg1 = 99}, true},
      {buff, {.type = 2, .arg1 = 5401, .arg2 = 4}, true},
      {buff, {.type = 2, .arg1 = 5402}, false},
      {area, {.type = 6, .arg2 = 1}, true},
      {area, {.type = 6, .arg2 = 2}, false},
      {weaponOff, {.type = 3, .arg1 = 2001, .arg2 = 2}, true},
      {weaponOn, {.type = 3, .arg1 = 2001, .arg2 = 1}, false},  // it has no sharpness
      {blunt, {.type = 200, .arg1 = 2001, .arg2 = 9}, true},
      {death, {.type = 1001}, true},
      {death, {.type = 1001, .arg1 = 2}, true},
      {death, {.type = 1001, .arg1 = 3}, false},
      {unknown, {}, true},
      {unknown, {.arg1 = 1}, false},
  };
  for (const Case& each : cases) {
    // The table is const, so a copy receives the owner. IsEquals is called on the wanted condition
    // with the event's as argument; the roles are not interchangeable, as zero arguments in the
    // skill rows accept whatever the event holds.
    EventCondition condition = each.condition;
    condition.entity = self;
    EXPECT_EQ(condition.IsEquals(EventCondition::CreateFromEvent(each.event)), each.matches)
        << each.event.name << " " << condition.ToString();
  }
}

TEST(EventCondition, ATriggersFilterLooksAtSourceAndTarget) {
  SkillField field;
  Ref<Entity> self = field.caster, named = field.AddMonster({5, 0, 5}), summon = field.AddUnit({7, 0, 7});
  // The summon belongs to self yet is another unit: code 1 rejects it as a source, and code 11
  // passes its event alone.
  summon->SetMaster(self);
  field.Steps(1);
  // The column order of the strings below follows this list. The last event has no source, which
  // codes 4 and 9 count as a source other than self or named.
  const std::pair<Ref<Entity>, Ref<Entity>> events[] = {
      {self, named}, {named, self}, {self, self}, {summon, named}, {nullptr, self}};
  // For each filter code, which of these events pass.
  const char* passing[] = {"11111", "10100", "01101", "00100", "01011", "10010", "00010",
                           "01000", "10010", "10111", "01101", "00010", "00000"};
  // Codes 1 to 3 want self as source, as target, or as both; 4 to 6 want it absent from those
  // places. Codes 7 and 8 pass events with named as source or target, and 9 and 10 are their exact
  // opposites. Code 12 passes nothing.
  for (int code = 0; code < std::ssize(passing); ++code) {
    TriggerVO record;
    record.targetEventType = code;
    // One argument serves all codes, so codes that have no use for it must not be disturbed by it.
    record.targetEventTypeArg = named->GetID();
    ConstantTrigger trigger(record);
    EventCondition condition{.entity = self, .trigger = &trigger};
    std::string passed;
    for (auto [source, target] : events) passed += condition.CheckEventTypeValid(source, target) ? '1' : '0';
    EXPECT_EQ(passed, passing[code]) << code;
  }
}

}  // namespace
}  // namespace Tolvane
