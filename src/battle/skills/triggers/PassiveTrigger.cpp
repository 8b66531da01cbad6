/*
 * Decides when a unit's passive skills are released. OnInit prepares the chances and may activate
 * the trigger; OnEvent then switches it on and off by its conditions and hands events to the
 * derived class while it is active. Constant triggers fire on activation, event triggers on
 * matching events, and timers from OnUpdate. All of them go through Trigger, which rolls the
 * chance, and TriggerSkill, which releases the skill, counts it and removes the trigger at its
 * limit.
 */
#include "battle/skills/triggers/PassiveTrigger.h"

#include "battle/skills/BattleEvents.h"
#include "battle/skills/CLRMath.h"
#include "battle/skills/EventCondition.h"
#include "battle/skills/LoggerModual.h"
#include "battle/skills/Skill.h"
#include "battle/skills/triggers/TriggerManager.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/ConstTable.h"
#include "core/UtilLog.h"

namespace Tolvane {
namespace {

// The record's id with the weapon's number as one more digit. It is only a key, so a huge id may wrap around.
int64_t WeaponRandomID(int64_t triggerID, WeaponType weapon) {
  // Id 123 with weapon number 2 becomes 1232. The arithmetic is unsigned because overflow of
  // signed numbers is undefined.
  return static_cast<int64_t>(static_cast<uint64_t>(triggerID) * 10 + static_cast<uint64_t>(weapon));
}

using Tag = LoggerTriggerModual;

const char* KindName(int type) {
  switch (type) {
    case TriggerVO::TRIGGER_TYPE_CONST:
      return "ConstTrigger";
    case TriggerVO::TRIGGER_TYPE_TIMER:
      return "TimerTrigger";
    case TriggerVO::TRIGGER_TYPE_EVENT:
      return "EventTrigger";
  }
  return "";
}

}  // namespace

template <class... T>
void PassiveTrigger::Trace(int level, std::string_view tag, const T&... values) const {
  Logger::Trace(level, Logger::kTrigger, this, tag, *this, values...);
}

void PassiveTrigger::OnInit(Entity& unit, TriggerManager& owner) {
  // The order matters: SetUpChances reads the unit, and activation can fire at once and roll a
  // chance, so both must be ready by then.
  entity = &unit;
  manager_ = &owner;
  if (triggerVO.isRate != 0) SetUpChances();
  if (triggerVO.activeCondition.type == 0 && triggerVO.activeCondition1.type == 0) Active();
}

bool PassiveTrigger::IsChancePerWeapon() const {
  // Units other than the hero use the single chance under the plain record id, whatever the rate
  // type.
  return triggerVO.rateType != TriggerVO::TRIGGER_RATE_TYPE_DIRECT && entity->IsHero();
}

void PassiveTrigger::SetUpChances() {
  const auto add = [this](int64_t randomID, float modulus, int sureTimes) {
    CLRMath::AddRandomValue(randomID);
    // Each entry keeps its own HitRandom, so the weapons do not share their rolls. A rate of 20
    // with a modulus of 1.5 becomes 30.
    chances_.push_back({randomID, HitRandom(engine::RoundEven(triggerVO.rate * modulus), sureTimes)});
  };
  // Clearing first keeps a repeated OnInit from adding the same ids twice.
  chances_.clear();
  const int64_t id = triggerVO.id;
  if (!IsChancePerWeapon()) return add(id, 1, triggerVO.triggerSureTimes);

  const ConstTable& table = ConstTable::Instance();
  add(WeaponRandomID(id, WeaponType::TwoHand), table.TWO_HANDED_WEAPON_MODULUS, triggerVO.triggerSureTimesTwoHanded);
  add(WeaponRandomID(id, WeaponType::DualWield), table.DUAL_WIELD_WEAPON_MODULUS, triggerVO.triggerSureTimesDualWield);
  add(WeaponRandomID(id, WeaponType::OneHand), table.SINGLE_HANDED_WEAPON_MODULUS,
      triggerVO.triggerSureTimesSingleHanded);
}

void PassiveTrigger::Active() {
  isActive = true;
  Trace(Logger::kInfo, Tag::FUNC_NAME_TRIGGER_ACTIVE);
}

void PassiveTrigger::DeActive() {
  isActive = false;
  Trace(Logger::kInfo, Tag::FUNC_NAME_TRIGGER_DEACTIVE);
}

void PassiveTrigger::OnEvent(const BaseEvent& evt, const EventCondition& record) {
  // Unit and values are stored before the conditions are checked, because activation can release
  // the skill at once with them. They are replaced by each event, matching or not, so a timer
  // later releases with those of the latest event.
  eventUnit_ = record.entity;
  eventValues_ = evt.valueParam;
  // Activation wins when an event matches both kinds of condition. The event that activates the
  // trigger is also passed on below, while the one that deactivates it is not.
  if (Matches(triggerVO.activeCondition, record) || Matches(triggerVO.activeCondition1, record))
    Active();
  else if (Matches(triggerVO.inActiveCondition, record) || Matches(triggerVO.inActiveCondition1, record))
    DeActive();
  if (isActive) OnEventWhileActive(record);
}

bool PassiveTrigger::Matches(const TriggerVO::Condition& condition, const EventCondition& record, Filter filter) const {
  if (condition.type != record.type) return false;
  const EventCondition configured{.entity = entity,
                                  .type = condition.type,
                                  .arg1 = condition.arg1,
                                  .arg2 = condition.arg2,
                                  .arg3 = condition.arg3,
                                  .arg4 = condition.arg4,
                                  .arg5 = condition.arg5,
                                  .trigger = filter == Filter::EventTarget ? this : nullptr};
  return configured.IsEquals(record);
}

void PassiveTrigger::Trigger(const EventCondition* cause) {
  // A failed roll ends here, so it does not count towards the limit of releases.
  if (triggerVO.isRate != 0 && !RollChance()) {
    const int weapon = HeroEntity::instance ? static_cast<int>(HeroEntity::instance->GetCurrentWeaponType()) : 0;
    return Trace(Logger::kWarn, Tag::FUNC_NAME_TRIGGER_TRIGGER_NO_TRIGGER, triggerVO.rateType, weapon);
  }
  if (cause)
    Trace(Logger::kInfo, Tag::FUNC_NAME_TRIGGER_TRIGGER, *cause, triggerVO.skillID, triggerVO.isRate);
  else
    Trace(Logger::kInfo, Tag::FUNC_NAME_TRIGGER_TRIGGER);
  TriggerSkill();
}

bool PassiveTrigger::RollChance() {
  int64_t randomID = triggerVO.id;
  if (IsChancePerWeapon()) {
    // Without a hero there is no current weapon to choose the chance by, so nothing is released.
    if (!HeroEntity::instance) return false;
    randomID = WeaponRandomID(randomID, HeroEntity::instance->GetCurrentWeaponType());
  }
  const auto chance = std::ranges::find(chances_, randomID, &Chance::randomID);
  // A weapon kind that SetUpChances did not register finds no entry and counts as a miss.
  return chance != chances_.end() && chance->hitRandom.IsHit(randomID);
}

void PassiveTrigger::TriggerSkill() {
  // The skill's own events can fire this trigger again before the release has been counted.
  const int limit = triggerVO.maxTimes != 0 ? triggerVO.maxTimes : TriggerVO::kNoLimit;
  // With a limit of 3, two releases counted and one under way, a nested call stops here, as 2 + 1
  // reaches 3. The outermost call is not held back by this check.
  if (releasesUnderWay_ > 0 && triggerCount + releasesUnderWay_ >= limit) return;

  // The copy keeps the values steady during the release: a nested event overwrites eventValues_
  // while the skill still works with the pointer.
  const std::optional<EventValueParam> values = eventValues_;
  ++releasesUnderWay_;
  const bool released = entity->ReleaseSkill(triggerVO.skillID, CLState::CastingSkill, eventUnit_,
                                             values ? &*values : nullptr) != nullptr;
  --releasesUnderWay_;

  // A release that fails is not counted, so the trigger can try again later.
  if (!released) return Trace(Logger::kWarn, Tag::FUNC_NAME_TRIGGER_TRIGGER_FAIL, triggerVO.skillID);
  if (++triggerCount < limit) return;
  Trace(Logger::kWarn, Tag::FUNC_NAME_TRIGGER_TRIGGER_REMOVE, triggerCount, limit);
  if (manager_) manager_->RemoveTrigger(*this);
}

// Picks the unit that matters to the one reacting: the target of an attack, the attacker behind a
// hit or damage, the one healed, or the unit that spawned or died. Other events give null.
Ref<Entity> PassiveTrigger::GetEventTarget(const BaseEvent& evt) {
  if (const auto* attack = evt.As<AttackEvent>()) return attack->target;
  if (const auto* hit = evt.As<HitEvent>()) return hit->attacker;
  if (const auto* damage = evt.As<DamageEvent>()) return damage->attacker;
  if (const auto* damage = evt.As<DamageEvent2>()) return damage->attacker;
  if (const auto* heal = evt.As<HealEvent>()) return heal->defencer;
  if (const auto* skill = evt.As<SkillEvent>()) return skill->source;
  if (const auto* spawn = evt.As<GlobalSpawnEvent>()) return spawn->entity;
  if (const auto* death = evt.As<GlobalDeadEvent>()) return death->entity;
  if (const auto* death = evt.As<GlobalDeadEndEvent>()) return death->entity;
  return nullptr;
}

void PassiveTrigger::AppendEventTarget(Skill& skill, Ref<Entity> unit) {
  // Without this type the target would count as a set of points and the unit would be ignored.
  skill.eventTarget.type = Target::TYPE_ENTITY;
  skill.eventTarget.entities.push_back(unit);
}

std::string PassiveTrigger::ToString() const { return fmt::format("[{}:{}]", KindName(triggerVO.type), triggerVO.id); }

void ConstantTrigger::Active() {
  // The base call comes first, so the trigger is already marked active when its skill is released.
  // Each further activating event releases the skill again, since nothing here asks whether it was
  // active before.
  PassiveTrigger::Active();
  Trigger();
}

void EventTrigger::OnEventWhileActive(const EventCondition& record) {
  // The condition is checked before the window, so that only matching events use up the window's
  // allowance.
  if (!Matches(triggerVO.triggerCondition, record) || !PassesWindow()) return;
  if (triggerVO.count == TriggerVO::kNoLimit) return Trigger(&record);
  // With a count of 3 the first two events return here and the third fires. A matching event from
  // its own skill raises the count to 4, which is not 3, so it does not fire again.
  if (++eventCount_ != triggerVO.count) return;
  Trigger(&record);
  eventCount_ = 0;  // only now, so that the events of its own skill do not count
}

// All events of the step that opens the window pass.
bool EventTrigger::PassesWindow() {
  if (triggerVO.CycleValue == 0) return true;
  ++cyclenum_;
  UtilLog::LogError("-----time-----{}-----cyclenum----{}", time_, cyclenum_);
  timeStart_ = true;
  // CycleValue is the length of the window and CycleTime the number of events it lets through.
  // With a CycleTime of 2, a third event is refused once time has passed in the window. Refused
  // events raise the count too, but do not lengthen the window.
  return time_ == 0 || cyclenum_ <= triggerVO.CycleTime;
}

void EventTrigger::OnUpdate() {
  if (!timeStart_) return;
  time_ += engine::Time::Delta();
  // When the window ends, the next matching event opens a new one with a full allowance.
  if (time_ < triggerVO.CycleValue) return;
  timeStart_ = false;
  time_ = 0;
  cyclenum_ = 0;
}

void EventTrigger::DeActive() {
  PassiveTrigger::DeActive();
  // The next activation starts counting from zero; a window already open runs on.
  eventCount_ = 0;
}

void TimeTrigger::OnEventWhileActive(const EventCondition& record) {
  // Starting wins over suspending when an event matches both.
  if (Matches(triggerVO.timerStartCondition, record, Filter::None))
    Start();
  else if (Matches(triggerVO.timerPauseCondition, record, Filter::None) ||
           Matches(triggerVO.timerStopCondition, record, Filter::None))
    Suspend();
}

void TimeTrigger::OnUpdate() {
  // The clock stands still while the unit is dead and goes on from the same time if it lives
  // again.
  if (!isRunning_ || isHeld_ || entity->isDead()) return;
  time_ += engine::Time::Delta();
  if (time_ < triggerVO.time) return;
  Trigger();
  // Time beyond the interval is dropped: an interval of 2 seconds that fires at 2.1 begins again
  // at 0, not at 0.1.
  time_ = 0;
  // Each elapsed interval counts, even if the chance failed or no skill was released. With
  // TimerTimes 0 the count, which is at least 1 here, does not match and the timer goes on.
  if (++stopCount_ == triggerVO.TimerTimes) Stop();
}

void TimeTrigger::Start() {
  // Elapsed time and count are kept, so a start after Suspend resumes the interval.
  isRunning_ = true;
  Trace(Logger::kInfo, Tag::FUNC_NAME_TRIGGER_TIME_START);
}

void TimeTrigger::Suspend() {
  isRunning_ = false;
  Trace(Logger::kInfo, Tag::FUNC_NAME_TRIGGER_TIME_PAUSE);
}

void TimeTrigger::Pause() {
  // This flag is separate from isRunning_, so a start event does not lift the hold.
  isHeld_ = true;
  Trace(Logger::kInfo, Tag::FUNC_NAME_TRIGGER_TIME_PAUSE);
}

void TimeTrigger::Stop() {
  isRunning_ = false;
  // Unlike Suspend, this forgets the progress, and the next start begins a full interval and a new
  // count.
  time_ = 0;
  stopCount_ = 0;
  Trace(Logger::kInfo, Tag::FUNC_NAME_TRIGGER_TIME_STOP);
}

void TimeTrigger::DeActive() {
  PassiveTrigger::DeActive();
  Stop();
}

}  // namespace Tolvane
