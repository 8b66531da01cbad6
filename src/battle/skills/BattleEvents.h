// What happens to units in a battle. Events live on the stack of whoever raises them and are delivered at once.
#pragma once

#include <cstdint>
#include <string>

#include "battle/skills/EventValueParam.h"
#include "core/EventEngine.h"

namespace Tolvane {

class Entity;

// The numbers are the event types of trigger records and buff scripts.
enum class EventKind {
  None = 0,
  Skill = 1,
  Buff = 2,
  Weapon = 3,
  BattleState = 4,
  AnegyState = 5,
  BattleArea = 6,
  Attack = 10,
  Hit = 11,
  Damage = 12,
  Heal = 13,
  Damage2 = 14,
  Power = 100,
  WeaponSharp = 200,
  WeaponSharpRed = 201,
  WeaponSharpYellow = 202,
  WeaponSharpGreen = 203,
  WeaponSharpChange = 204,
  GlobalSpawn = 1000,
  GlobalDead = 1001,
  GlobalDeadEnd = 1002,
};

struct BaseEvent : Framework::Event::EventBase {
  explicit BaseEvent(EventKind kind = EventKind::None);  // sets `name` to the name of the kind's class

  EventKind Kind() const { return kind_; }
  // This event as a T, or null when it is of another kind.
  template <class T>
  const T* As() const {
    return kind_ == T::kKind ? static_cast<const T*>(this) : nullptr;
  }
  virtual std::string ToString() const;

  EventValueParam valueParam;

 private:
  EventKind kind_;
};

template <EventKind kind>
struct EventOf : BaseEvent {
  static constexpr EventKind kKind = kind;
  EventOf() : BaseEvent(kind) {}
};

// Raised on the caster, and on the player's hero as well.
struct SkillEvent : EventOf<EventKind::Skill> {
  static constexpr int TYPE_SKILL_START = 1, TYPE_SKILL_END = 2;
  explicit SkillEvent(int64_t skillID = 0, int type = 0) : skillID(skillID), type(type) {}

  int64_t skillID;
  int type;
  int typeTag = 0;
  Ref<Entity> source, target;
};

struct BuffEvent : EventOf<EventKind::Buff> {
  static constexpr int TYPE_BUFF_START = 1, TYPE_BUFF_TRIGGER = 2, TYPE_BUFF_INTERUPT = 3, TYPE_BUFF_END = 4;
  explicit BuffEvent(int64_t buffID = 0, int type = 0) : buffID(buffID), type(type) {}

  int64_t buffID;
  int type;
};

struct WeaponEvent : EventOf<EventKind::Weapon> {
  static constexpr int TYPE_ON = 1, TYPE_OFF = 2, TYPE_INIT = 3;
  explicit WeaponEvent(int64_t weaponId = 0, int type = 0) : weaponId(weaponId), type(type) {}

  int64_t servantId = 0;
  int64_t weaponId;
  int type;
};

// The hero enters or leaves something.
template <EventKind kind>
struct TransitionEvent : EventOf<kind> {
  static constexpr int TYPE_ENTER = 1, TYPE_EXIST = 2;
  explicit TransitionEvent(int type = 0) : type(type) {}

  int type;
};
struct BattleStateEvent : TransitionEvent<EventKind::BattleState> {
  using TransitionEvent::TransitionEvent;
};
struct AnegyStateEvent : TransitionEvent<EventKind::AnegyState> {
  using TransitionEvent::TransitionEvent;
};
struct BattleAreaEvent : TransitionEvent<EventKind::BattleArea> {
  using TransitionEvent::TransitionEvent;
};

// A blow as its attacker sees it.
struct AttackEvent : EventOf<EventKind::Attack> {
  std::string ToString() const override;

  Ref<Entity> target, source;
  bool isHit = false, isMiss = false, isCrit = false;
  int spellTypeTag = 0;
};

// A blow as its defender sees it.
struct HitEvent : EventOf<EventKind::Hit> {
  explicit HitEvent(Ref<Entity> attacker = {}, bool isHit = false, bool isMiss = false, bool isCrit = false,
                    int spellTypeTag = 0)
      : attacker(attacker), isHit(isHit), isMiss(isMiss), isCrit(isCrit), spellTypeTag(spellTypeTag) {}

  Ref<Entity> attacker, defencer;
  bool isHit, isMiss, isCrit;
  int spellTypeTag;
};

template <EventKind kind>
struct DamageEventOf : EventOf<kind> {
  Ref<Entity> attacker, defencer;
  bool isCrit = false;
  float bloodCut = 0;  // the hit points lost
  int typeTag = 0, damageTag = 0;
};
struct DamageEvent : DamageEventOf<EventKind::Damage> {};
struct DamageEvent2 : DamageEventOf<EventKind::Damage2> {};  // the second stage of the same blow

struct HealEvent : EventOf<EventKind::Heal> {
  explicit HealEvent(Ref<Entity> healer = {}, int typeTag = 0) : healer(healer), typeTag(typeTag) {}

  Ref<Entity> healer, defencer;
  float bloodCut = 0;  // the hit points gained
  int typeTag;
  int damageTag = 0;
  float overHeal = 0;
  int healTag = 0, overhealtype = 0;
};

struct PowerEvent : EventOf<EventKind::Power> {
  static constexpr int POWER_FULL = 1, POWER_NOT_FULL = 2;
  explicit PowerEvent(int64_t servantID = 0, int type = 0) : servantID(servantID), type(type) {}

  int64_t servantID;
  int type;
};

template <EventKind kind>
struct SharpnessEvent : EventOf<kind> {
  explicit SharpnessEvent(int64_t weaponID = 0) : weaponID(weaponID) {}

  int64_t weaponID;
};
struct WeaponSharpEvent : SharpnessEvent<EventKind::WeaponSharp> {
  using SharpnessEvent::SharpnessEvent;
};
struct WeaponSharpRedEvent : SharpnessEvent<EventKind::WeaponSharpRed> {
  using SharpnessEvent::SharpnessEvent;
};
struct WeaponSharpYellowEvent : SharpnessEvent<EventKind::WeaponSharpYellow> {
  using SharpnessEvent::SharpnessEvent;
};
struct WeaponSharpGreenEvent : SharpnessEvent<EventKind::WeaponSharpGreen> {
  using SharpnessEvent::SharpnessEvent;
};
struct WeaponSharpChangeEvent : SharpnessEvent<EventKind::WeaponSharpChange> {
  using SharpnessEvent::SharpnessEvent;
  int canActive = 0;
};

// Fired on the default event bus.
template <EventKind kind>
struct GlobalUnitEvent : EventOf<kind> {
  explicit GlobalUnitEvent(Ref<Entity> entity = {}, int camp = 0) : entity(entity), camp(camp) {}

  Ref<Entity> entity;
  int camp;
};
struct GlobalSpawnEvent : GlobalUnitEvent<EventKind::GlobalSpawn> {
  using GlobalUnitEvent::GlobalUnitEvent;
};
struct GlobalDeadEvent : GlobalUnitEvent<EventKind::GlobalDead> {
  using GlobalUnitEvent::GlobalUnitEvent;
};
struct GlobalDeadEndEvent : GlobalUnitEvent<EventKind::GlobalDeadEnd> {  // the death animation is over
  using GlobalUnitEvent::GlobalUnitEvent;
};

// The hooks through which a unit receives events.
struct EventDelegates {
  using SkillDelegate = Signal<const SkillEvent&>;
  using BuffDelegate = Signal<const BuffEvent&>;
  using BattleStateDelegate = Signal<const BattleStateEvent&>;
  using BattleAreaDelegate = Signal<const BattleAreaEvent&>;
  using AttackDelegate = Signal<const AttackEvent&>;
  using HitDelegate = Signal<const HitEvent&>;
  using DamageDelegate = Signal<const DamageEvent&>;
  using Damage2Delegate = Signal<const DamageEvent2&>;
  using HealthDelegate = Signal<const HealEvent&>;
  using WeaponDelegate = Signal<const WeaponEvent&>;
  using AnegyDelegate = Signal<const AnegyStateEvent&>;
  using PowerDelegate = Signal<const PowerEvent&>;
  using WeaponSharpDelegate = Signal<const WeaponSharpEvent&>;
  using WeaponSharpRedDelegate = Signal<const WeaponSharpRedEvent&>;
  using WeaponSharpGreenDelegate = Signal<const WeaponSharpGreenEvent&>;
  using WeaponSharpYellowDelegate = Signal<const WeaponSharpYellowEvent&>;
  using WeaponSharChangepDelegate = Signal<const WeaponSharpChangeEvent&>;
};

}  // namespace Tolvane
