// Decides whether a trigger or a buff script reacts to a battle event.
#pragma once

#include <cstdint>
#include <string>

namespace Tolvane {

struct BaseEvent;
class Entity;
class PassiveTrigger;

// Either a configured condition or an event in the same form:
//   configured.IsEquals(EventCondition::CreateFromEvent(event))
struct EventCondition {
  // Values of `type`; EventKind lists all of them.
  static constexpr int EVENT_TYEP_SKILL = 1;
  static constexpr int EVENT_TYEP_ATTACK = 10, EVENT_TYEP_HIT = 11, EVENT_TYEP_DAMAGE = 12, EVENT_TYEP_HEAL = 13;
  static constexpr int EVENT_TYPE_WEAPONSHARP = 200, EVENT_TYPE_WEAPONSHARP_RED = 201;
  static constexpr int EVENT_TYPE_WEAPONSHARP_YELLOW = 202, EVENT_TYPE_WEAPONSHARP_GREEN = 203;
  static constexpr int EVENT_TYPE_WEAPONSHARP_CHANGE = 204;
  static constexpr int EVENT_TYEP_SPAWN = 1000, EVENT_TYEP_DEAD = 1001, EVENT_TYEP_DEAD_END = 1002;
  // What a condition asks of a flag such as "was critical". TRIGGER_TYPE_NONE never matches.
  static constexpr int TRIGGER_TYPE_NONE = 0, TRIGGER_TYPE_YES = 1, TRIGGER_TYPE_NO = 2, TRIGGER_TYPE_ALL = 3;

  static EventCondition CreateFromEvent(const BaseEvent& evt);

  bool IsEquals(const EventCondition& eventCondition) const;
  // The event-target filter of `trigger`; true without a trigger.
  bool CheckEventTypeValid(Ref<Entity> eventSource, Ref<Entity> eventTarget) const;
  static bool CanTrigger(int64_t value, int64_t code);
  std::string ToString() const;

  Ref<Entity> entity;  // the owner of a configured condition, or the unit that an event is about
  int type = 0;
  int64_t arg0 = 0;  // the id of an event's unit
  int64_t arg1 = 0;
  int arg2 = 0, arg3 = 0, arg4 = 0, arg5 = 0;
  const PassiveTrigger* trigger = nullptr;
  Ref<Entity> eventSource, eventTarget;
};

}  // namespace Tolvane
