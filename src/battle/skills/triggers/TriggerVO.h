// The record of a passive trigger, as the server configures it.
#pragma once

#include <cstdint>
#include <limits>

namespace Tolvane {

struct TriggerVO {
  static constexpr int TRIGGER_TYPE_CONST = 1, TRIGGER_TYPE_TIMER = 2, TRIGGER_TYPE_EVENT = 3;
  static constexpr int TRIGGER_RATE_TYPE_DIRECT = 1;
  static constexpr int TRIGGER_RATE_TYPE_INDIRECT = 2;  // a hero's chance depends on the kind of its weapon
  static constexpr int kNoLimit = std::numeric_limits<int>::max();

  // The code and arguments of an `EventCondition`; type 0 means none.
  struct Condition {
    int type = 0;
    int64_t arg1 = 0;
    int arg2 = 0, arg3 = 0, arg4 = 0, arg5 = 0;
  };

  int64_t id = 0;
  int type = 0;
  int64_t skillID = 0;
  int maxTimes = kNoLimit;  // releases after which the trigger removes itself

  // Without an activation condition a trigger is active from the start.
  Condition activeCondition, activeCondition1;
  Condition inActiveCondition, inActiveCondition1;
  int targetEventType = 0;  // which units an event must be about: `PassiveTrigger::EVENT_TARGET_TYPE_...`
  int64_t targetEventTypeArg = 0;

  // Event triggers
  Condition triggerCondition;
  int count = kNoLimit;  // matching events for each firing; kNoLimit fires on every one
  float CycleValue = 0;  // a window of so many seconds, if not 0 ...
  int CycleTime = 0;     // ... lets so many events through

  // Timer triggers
  float time = 0;             // the period in seconds
  int TimerTimes = kNoLimit;  // firings after which the timer stops
  Condition timerStartCondition, timerPauseCondition, timerStopCondition;

  // The chance
  int isRate = 0;
  int rateType = 0;
  float rate = 0;            // a key of the random table
  int triggerSureTimes = 0;  // the attempt that succeeds for sure
  int triggerSureTimesTwoHanded = 0, triggerSureTimesSingleHanded = 0, triggerSureTimesDualWield = 0;
};

}  // namespace Tolvane
