#include "engine/tasks/RoutineRunner.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/scene/Guard.h"
#include "engine/time/Clock.h"

namespace engine {
namespace {

bool IsOver(const RoutineWait& wait) {
  if (wait.kind == RoutineWait::GameTime) return Clock::Instance().now + kTimeGrace >= wait.until;
  if (wait.kind == RoutineWait::Condition) return wait.holds(wait.condition);
  return true;
}

}  // namespace

RoutineRunner& RoutineRunner::Instance() { return Services::Get<RoutineRunner>(); }

RoutineHandle RoutineRunner::Start(const Component& host, Routine routine, std::string_view name) {
  int id = ++lastId_;
  auto& root = routine.coroutine_.promise();
  root.innermost = routine.coroutine_;
  auto& place = places_.emplace_back(id, std::make_unique<Task>(id, host, std::move(routine), std::string(name)));
  Run(*place.task);
  return RoutineHandle(id);
}

int RoutineRunner::Count() const {
  return static_cast<int>(std::ranges::count_if(places_, [](const Place& place) { return place.task != nullptr; }));
}

bool RoutineRunner::IsRunning(int id) const {
  const Place* place = const_cast<RoutineRunner*>(this)->Find(id);
  return place && !place->task->isStopped;
}

void RoutineRunner::Stop(int id) {
  if (Place* place = Find(id)) Stop(*place);
}

void RoutineRunner::Stop(const Component& host) {
  for (size_t i = 0; i < places_.size(); ++i) {
    if (places_[i].task && &places_[i].task->host == &host) Stop(places_[i]);
  }
}

void RoutineRunner::Stop(const Component& host, std::string_view name) {
  for (size_t i = 0; i < places_.size(); ++i) {
    if (places_[i].task && &places_[i].task->host == &host && places_[i].task->name == name) Stop(places_[i]);
  }
}

// Its locals go at once, or at its next wait when it stops itself. They may start and stop others meanwhile.
void RoutineRunner::Stop(Place& place) {
  if (place.task->isRunning)
    place.task->isStopped = true;
  else
    std::exchange(place.task, nullptr).reset();
}

RoutineRunner::Place* RoutineRunner::Find(int id) {
  auto place = std::ranges::lower_bound(places_, id, {}, &Place::id);
  return place != places_.end() && place->id == id && place->task ? &*place : nullptr;
}

// --- the frame

void RoutineRunner::Step() {
  std::erase_if(places_, [](const Place& each) { return !each.task; });
  int frame = Clock::Instance().frame;
  for (size_t i = 0, count = places_.size(); i < count; ++i) {
    Task* task = places_[i].task.get();
    if (!task || task->since == frame || task->Wait().kind == RoutineWait::FrameEnd) continue;
    Run(*task);
  }
}

void RoutineRunner::EndFrame() {
  for (Place& each : places_) {
    if (each.task) each.task->isDue = each.task->Wait().kind == RoutineWait::FrameEnd;
  }
  for (size_t i = 0, count = places_.size(); i < count; ++i) {
    if (places_[i].task && places_[i].task->isDue) Run(*places_[i].task);
  }
}

void RoutineRunner::Run(Task& task) {
  Log::Running running("routine", &task, &Describe);
  task.isRunning = true;
  try {
    auto& root = task.routine.coroutine_.promise();
    if (IsOver(root.wait) && !task.isStopped) {
      root.innermost.resume();
      task.since = Clock::Instance().frame;
    }
    if (root.error) std::rethrow_exception(root.error);
  } catch (...) {
    Log::Caught();
    task.isStopped = true;
  }
  task.isRunning = false;
  if (task.isStopped || task.routine.coroutine_.done()) Stop(task.id);
}

std::string RoutineRunner::Describe(const void* subject) {
  const Task& task = *static_cast<const Task*>(subject);
  return DescribeComponent(&task.host) + " " + task.name;
}

}  // namespace engine
