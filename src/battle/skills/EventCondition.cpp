#include "battle/skills/EventCondition.h"

#include "battle/skills/BattleEvents.h"
#include "battle/skills/CLRMath.h"
#include "battle/skills/triggers/PassiveTrigger.h"
#include "battle/units/EntityPool.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"

namespace Tolvane {
namespace {

using Record = EventCondition;

int64_t IdOf(Ref<Entity> unit) { return unit ? unit->GetID() : 0; }

// --- The record of each kind of event

Record RecordOf(const SkillEvent& e) {
  int camp = e.source ? e.source->camp() : 0;
  return {.arg1 = e.skillID,
          .arg2 = e.type,
          .arg3 = e.typeTag,
          .arg4 = camp,
          .eventSource = e.source,
          .eventTarget = e.target};
}
Record RecordOf(const BuffEvent& e) { return {.arg1 = e.buffID, .arg2 = e.type}; }
Record RecordOf(const WeaponEvent& e) { return {.arg1 = e.weaponId, .arg2 = e.type}; }
Record RecordOf(const PowerEvent& e) { return {.arg1 = e.servantID, .arg2 = e.type}; }
Record RecordOf(const HealEvent& e) { return {.arg0 = IdOf(e.healer), .arg1 = e.typeTag, .eventTarget = e.defencer}; }

Record RecordOfBlow(const auto& e, Ref<Entity> other, Ref<Entity> source, Ref<Entity> target) {
  return {.arg0 = IdOf(other),
          .arg1 = e.isHit,
          .arg2 = e.isMiss,
          .arg3 = e.isCrit,
          .arg4 = e.spellTypeTag,
          .arg5 = e.valueParam.damageTag,
          .eventSource = source,
          .eventTarget = target};
}
Record RecordOf(const AttackEvent& e) { return RecordOfBlow(e, e.target, e.source, e.target); }
Record RecordOf(const HitEvent& e) { return RecordOfBlow(e, e.attacker, e.attacker, e.defencer); }

template <EventKind kind>
Record RecordOf(const DamageEventOf<kind>& e) {
  return {.arg0 = IdOf(e.attacker),
          .arg1 = e.isCrit,
          .arg2 = e.typeTag,
          .arg3 = e.damageTag,
          .eventSource = e.attacker,
          .eventTarget = e.defencer};
}
template <EventKind kind>
Record RecordOf(const TransitionEvent<kind>& e) {
  return {.arg2 = e.type};
}
template <EventKind kind>
Record RecordOf(const SharpnessEvent<kind>& e) {
  return {.arg1 = e.weaponID};
}
template <EventKind kind>
Record RecordOf(const GlobalUnitEvent<kind>& e) {
  return {.arg0 = IdOf(e.entity), .arg1 = e.camp};
}

template <class Event, class... Others>
Record RecordOfAny(const BaseEvent& evt) {
  if (const Event* event = evt.As<Event>()) return RecordOf(*event);
  if constexpr (sizeof...(Others) > 0) return RecordOfAny<Others...>(evt);
  return {};
}

// --- Tests of a condition's arguments. An argument of 0 asks for nothing.

bool IsAnyOr(int64_t wanted, int64_t value) { return wanted == 0 || wanted == value; }

bool HasSameArguments(const Record& wanted, const Record& event) {
  return IsAnyOr(wanted.arg1, event.arg1) && IsAnyOr(wanted.arg2, event.arg2) && IsAnyOr(wanted.arg3, event.arg3);
}

bool PassesCampTest(int64_t code, Ref<Entity> self, Ref<Entity> unit) {
  constexpr int kHostile = 2, kFriendly = 3;
  if (code != kHostile && code != kFriendly) return true;
  return EntityPool::GetInstance().isFriendly(self, unit) == (code == kFriendly);
}

bool IsSharp(int64_t weaponID) {
  Ref<HeroEntity> hero = HeroEntity::instance;
  return hero && engine::RoundEven(hero->GetBuildPowerAndSharp().GetWeaponSharp(weaponID)) > 0;
}

// A missing unit equals nobody, not even another missing one.
bool IsSame(Ref<Entity> a, Ref<Entity> b) { return a.Id() != 0 && a == b; }

}  // namespace

EventCondition EventCondition::CreateFromEvent(const BaseEvent& evt) {
  Record record = RecordOfAny<AttackEvent, HitEvent, DamageEvent, DamageEvent2, HealEvent, SkillEvent, BuffEvent,
                              WeaponEvent, BattleStateEvent, AnegyStateEvent, BattleAreaEvent, PowerEvent,
                              WeaponSharpEvent, WeaponSharpRedEvent, WeaponSharpYellowEvent, WeaponSharpGreenEvent,
                              WeaponSharpChangeEvent, GlobalSpawnEvent, GlobalDeadEvent, GlobalDeadEndEvent>(evt);
  record.type = static_cast<int>(evt.Kind());
  record.entity = PassiveTrigger::GetEventTarget(evt);
  return record;
}

bool EventCondition::IsEquals(const EventCondition& event) const {
  if (type != event.type) return false;
  auto passesFilter = [&] { return CheckEventTypeValid(event.eventSource, event.eventTarget); };
  constexpr auto hasBits = CLRMath::BitContaines;

  switch (static_cast<EventKind>(type)) {
    case EventKind::Skill:
      return IsAnyOr(arg1, event.arg1) && IsAnyOr(arg2, event.arg2) && hasBits(event.arg3, arg3) &&
             PassesCampTest(arg4, entity, event.eventSource) && passesFilter();
    case EventKind::Weapon:
      return HasSameArguments(*this, event) && (arg2 != WeaponEvent::TYPE_ON || IsSharp(event.arg1));
    case EventKind::Attack:
    case EventKind::Hit:
      return CanTrigger(event.arg1, arg1) && CanTrigger(event.arg2, arg2) && CanTrigger(event.arg3, arg3) &&
             hasBits(event.arg4, arg4) && hasBits(event.arg5, arg5) && passesFilter();
    case EventKind::Damage:
      return CanTrigger(event.arg1, arg1) && hasBits(event.arg2, arg2) && hasBits(event.arg3, arg3) && passesFilter();
    case EventKind::Heal:
      return passesFilter();
    case EventKind::WeaponSharp:
      return IsAnyOr(arg1, event.arg1);
    case EventKind::GlobalSpawn:
    case EventKind::GlobalDead:
    case EventKind::GlobalDeadEnd:
      return PassesCampTest(arg1, entity, event.entity);
    default:
      return HasSameArguments(*this, event);
  }
}

bool EventCondition::CheckEventTypeValid(Ref<Entity> source, Ref<Entity> target) const {
  if (!trigger) return true;
  auto named = [&] { return EntityPool::GetInstance().GetEntity(trigger->triggerVO.targetEventTypeArg); };

  using enum PassiveTrigger::EventTargetType;
  // clang-format off
  switch (trigger->triggerVO.targetEventType) {
    case EVENT_TARGET_TYPE_NO_CARE: return true;
    case EVENT_TARGET_TYPE_SOURCE_IS_SELF: return IsSame(source, entity);
    case EVENT_TARGET_TYPE_TARGET_IS_SELF: return IsSame(target, entity);
    case EVENT_TARGET_TYPE_SOURCE_TARGET_IS_SELF: return IsSame(source, entity) && IsSame(target, entity);
    case EVENT_TARGET_TYPE_SOURCE_NOT_SELF: return !IsSame(source, entity);
    case EVENT_TARGET_TYPE_TARGET_NOT_SELF: return !IsSame(target, entity);
    case EVENT_TARGET_TYPE_SOURCE_TARGET_NOT_SELF: return !IsSame(source, entity) && !IsSame(target, entity);
    case EVENT_TARGET_TYPE_SOURCE_IS_ENTITY: return IsSame(source, named());
    case EVENT_TARGET_TYPE_TARGET_IS_ENTITY: return IsSame(target, named());
    case EVENT_TARGET_TYPE_SOURCE_NOT_ENTITY: return !IsSame(source, named());
    case EVENT_TARGET_TYPE_TARGET_NOT_ENTITY: return !IsSame(target, named());
    case EVENT_TARGET_TYPE_SOURCE_MASTER_IS_ENTITY: return source && !source->IsAgent() && IsSame(source->Master(), entity);
    default: return false;
  }
  // clang-format on
}

bool EventCondition::CanTrigger(int64_t value, int64_t code) {
  return code == TRIGGER_TYPE_ALL || code == (value != 0 ? TRIGGER_TYPE_YES : TRIGGER_TYPE_NO);
}

std::string EventCondition::ToString() const {
  return fmt::format("EventCondition_type:{}_arg1:{}_arg2:{}_arg3:{}", type, arg1, arg2, arg3);
}

}  // namespace Tolvane
