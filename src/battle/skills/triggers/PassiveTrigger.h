// Passive triggers make a unit cast a skill by itself: at once, on battle events, or on a timer.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/skills/EventValueParam.h"
#include "battle/skills/triggers/TriggerVO.h"
#include "battle/units/HitRandom.h"

namespace Tolvane {

class Entity;
class Skill;
class TriggerManager;
struct BaseEvent;
struct EventCondition;

// Events switch a trigger on and off. When it fires, it rolls its chance and asks its unit for the skill; the skill
// receives the unit and the values of the last event that the trigger heard.
class PassiveTrigger {
 public:
  // Which units an event must be about. "Self" is the trigger's unit, "entity" the one that its record names.
  enum EventTargetType {
    EVENT_TARGET_TYPE_NO_CARE = 0,
    EVENT_TARGET_TYPE_SOURCE_IS_SELF,
    EVENT_TARGET_TYPE_TARGET_IS_SELF,
    EVENT_TARGET_TYPE_SOURCE_TARGET_IS_SELF,
    EVENT_TARGET_TYPE_SOURCE_NOT_SELF,
    EVENT_TARGET_TYPE_TARGET_NOT_SELF,
    EVENT_TARGET_TYPE_SOURCE_TARGET_NOT_SELF,
    EVENT_TARGET_TYPE_SOURCE_IS_ENTITY,
    EVENT_TARGET_TYPE_TARGET_IS_ENTITY,
    EVENT_TARGET_TYPE_SOURCE_NOT_ENTITY,
    EVENT_TARGET_TYPE_TARGET_NOT_ENTITY,
    EVENT_TARGET_TYPE_SOURCE_MASTER_IS_ENTITY,  // the source is a summoned monster of the trigger's unit
  };

  explicit PassiveTrigger(const TriggerVO& record) : triggerVO(record) {}
  virtual ~PassiveTrigger() = default;

  // For the manager. A trigger does nothing before `OnInit` and after `Detach`.
  void OnInit(Entity& unit, TriggerManager& manager);
  void Detach() { manager_ = nullptr; }
  bool IsAttached() const { return manager_ != nullptr; }
  void OnEvent(const BaseEvent& evt, const EventCondition& record);  // `record` is made from `evt`
  virtual void OnUpdate() {}
  virtual void Pause() {}  // the battle pauses
  virtual void Resume() {}

  static Ref<Entity> GetEventTarget(const BaseEvent& evt);  // the other unit that an event is about, if any
  static void AppendEventTarget(Skill& skill, Ref<Entity> unit);
  int64_t UUID() const { return reinterpret_cast<intptr_t>(this); }
  std::string ToString() const;

  const TriggerVO triggerVO;
  bool isActive = false;
  int triggerCount = 0;  // skills released

 protected:
  enum class Filter { None, EventTarget };

  virtual void Active();
  virtual void DeActive();
  virtual void OnEventWhileActive(const EventCondition& /*record*/) {}

  bool Matches(const TriggerVO::Condition& condition, const EventCondition& record,
               Filter filter = Filter::EventTarget) const;
  void Trigger(const EventCondition* cause = nullptr);  // the event that fires it, if any
  template <class... T>
  void Trace(int level, std::string_view tag, const T&... values) const;

  Ref<Entity> entity;

 private:
  struct Chance {
    int64_t randomID;
    HitRandom hitRandom;
  };

  bool IsChancePerWeapon() const;
  void SetUpChances();
  bool RollChance();
  void TriggerSkill();

  TriggerManager* manager_ = nullptr;
  std::vector<Chance> chances_;  // none, one, or one for each kind of weapon
  int releasesUnderWay_ = 0;
  Ref<Entity> eventUnit_;
  std::optional<EventValueParam> eventValues_;
};

// Fires whenever it is activated.
class ConstantTrigger : public PassiveTrigger {
 public:
  using PassiveTrigger::PassiveTrigger;

 private:
  void Active() override;
};

// Fires on every `count`-th matching event that its time window lets through.
class EventTrigger : public PassiveTrigger {
 public:
  using PassiveTrigger::PassiveTrigger;
  void OnUpdate() override;

 private:
  void DeActive() override;
  void OnEventWhileActive(const EventCondition& record) override;
  bool PassesWindow();

  int eventCount_ = 0;      // since the last firing
  bool timeStart_ = false;  // the window is open ...
  float time_ = 0;          // ... since so many seconds
  int cyclenum_ = 0;        // ... and has seen so many events
};

// Fires periodically from its start event on. A battle pause only holds it: it never starts a timer that has stopped.
class TimeTrigger : public PassiveTrigger {
 public:
  using PassiveTrigger::PassiveTrigger;
  void OnUpdate() override;
  void Pause() override;
  void Resume() override { isHeld_ = false; }

  void Start();
  void Stop();  // also forgets the elapsed time and the firings

 private:
  void DeActive() override;
  void OnEventWhileActive(const EventCondition& record) override;
  void Suspend();

  bool isRunning_ = false;
  bool isHeld_ = false;
  float time_ = 0;
  int stopCount_ = 0;  // firings since the last stop
};

}  // namespace Tolvane
