/*
 * Switches a component on and off and ties its routines and delayed calls to its life. The work
 * lies with Life, RoutineRunner and DelayedCalls; hasTasks_ remembers whether the last two may
 * know this component, so that one without tasks need not ask them.
 */
#include "engine/scene/Component.h"

#include "engine/core/Log.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Life.h"
#include "engine/scene/SceneObject.h"
#include "engine/tasks/DelayedCalls.h"
#include "engine/tasks/RoutineRunner.h"
#include "engine/types/TypeInfo.h"

namespace engine {

Component::Component() = default;
Component::~Component() { EndTasks(); }

void Component::SetEnabled(bool enabled) {
  if (enabled == enabled_) return;
  enabled_ = enabled;
  // A component without an object, or with its end behind it, only keeps the flag.
  if (kind_ && Alive()) Life::Instance().Refresh(*this);
}

bool Component::ActiveAndEnabled() const { return enabled_ && kind_ && Alive() && owner_->ActiveInHierarchy(); }

// --- tasks

RoutineHandle Component::StartRoutine(Routine routine, std::string_view name) {
  if (!kind_ || !Alive() || !owner_->ActiveInHierarchy()) {
    Log::Warning("{}: the routine \"{}\" does not start on an inactive object", DescribeComponent(this), name);
    return {};
  }
  // Set before the start, because the routine runs at once up to its first wait and may itself
  // want to stop routines.
  hasTasks_ = true;
  return RoutineRunner::Instance().Start(*this, std::move(routine), name);
}

void Component::StopRoutine(std::string_view name) {
  if (hasTasks_) RoutineRunner::Instance().Stop(*this, name);
}

void Component::StopRoutines() {
  if (hasTasks_) RoutineRunner::Instance().Stop(*this);
}

void Component::CallLater(std::string_view method, float seconds) {
  // Unlike a routine, a delayed call needs no active object, only a living component.
  if (!Alive()) return;
  hasTasks_ = true;
  DelayedCalls::Instance().Add(*this, method, seconds);
}

void Component::CallEvery(std::string_view method, float first, float period) {
  if (!Alive()) return;
  hasTasks_ = true;
  // A negative period counts as 0.
  DelayedCalls::Instance().Add(*this, method, first, std::max(0.0f, period));
}

void Component::CancelCalls(std::string_view method) {
  if (hasTasks_) DelayedCalls::Instance().Cancel(*this, method);
}

void Component::CancelCalls() {
  if (hasTasks_) DelayedCalls::Instance().Cancel(*this);
}

bool Component::HasCall(std::string_view method) const {
  return hasTasks_ && DelayedCalls::Instance().Has(*this, method);
}

void Component::EndTasks() {
  // Clears the flag while reading it, so a second call, such as the destructor's after an earlier
  // end, does nothing.
  if (!std::exchange(hasTasks_, false)) return;
  RoutineRunner::Instance().Stop(*this);
  DelayedCalls::Instance().Cancel(*this);
}

void Component::Describe(TypeInfo<Component>& type) {
  type.Property("enabled", &Component::Enabled, &Component::SetEnabled);
  METHODS(Owner);
}

}  // namespace engine
