/*
 * Builds the waits for routines and lets a handle reach its routine in the runner by id, where 0
 * means none.
 */
#include "engine/tasks/Routine.h"

#include "engine/tasks/RoutineRunner.h"
#include "engine/time/Time.h"

namespace engine {

RoutineHandle::operator bool() const { return id_ != 0 && RoutineRunner::Instance().IsRunning(id_); }
void RoutineHandle::Stop() { RoutineRunner::Instance().Stop(id_); }

RoutineAwaiter NextFrame() { return {}; }
RoutineAwaiter Seconds(float seconds) {
  // Written this way round so that NaN, like zero and negatives, waits one frame.
  if (!(seconds > 0)) return NextFrame();
  return {{.kind = RoutineWait::GameTime, .until = Time::Now() + seconds}};
}
RoutineAwaiter EndOfFrame() { return {{.kind = RoutineWait::FrameEnd}}; }

}  // namespace engine
