#include "engine/graph/Task.h"

#include "engine/base/TypeNames.h"
#include "engine/core/Log.h"
#include "engine/graph/Graph.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

std::string Task::Info() const {
  const Type* type = TypeRegistry::Instance().Of(typeid(*this));
  return type ? type->Name().substr(type->Name().rfind('.') + 1) : ReadableTypeName(typeid(*this).name());
}

std::unique_ptr<Task> Task::Duplicate(Graph& forOwner) const {
  const Type* type = TypeRegistry::Instance().Of(typeid(*this));
  auto copy = type ? type->Make() : nullptr;
  if (!copy) {
    Log::Error("a task cannot be copied: its type was never added");
    return nullptr;
  }
  type->Copy(copy.get(), this);
  std::unique_ptr<Task> task(static_cast<Task*>(copy.release()));
  task->owner = &forOwner;
  Adopt(*task, &forOwner, nullptr);
  return task;
}

namespace {

template <class F>
void ForEachTask(const Value& value, F&& visit) {
  if (value.Is<Value::List>()) {
    for (const Value& each : value.Get<Value::List>()) ForEachTask(each, visit);
  } else if (auto task = value.As<Ref<Task>>()) {
    visit(*task);
  }
}

}  // namespace

void Task::Adopt(const Object& holder, Graph* owner, Node* node) {
  const Type* type = TypeRegistry::Instance().Of(typeid(holder));
  if (!type) return;
  for (const TypeMember& member : type->Members()) {
    auto value = member.IsField() ? member.Get(&holder) : std::nullopt;
    if (!value) continue;
    ForEachTask(*value, [&](Task& task) {
      task.owner = owner;
      task.node = node;
      Adopt(task, owner, node);
    });
  }
}

bool Task::Prepare(Ref<SceneObject> forAgent, Blackboard& onBoard) {
  agent = forAgent;
  board = &onBoard;
  if (std::exchange(preparedFor_, agent.Id()) == agent.Id()) return !failed_;
  failed_ = true;  // should it throw
  std::string error = OnInit();
  if (!error.empty()) Log::Error("graph \"{}\", {}: {}", owner ? owner->Name() : "", Info(), error);
  return !(failed_ = !error.empty());
}

void Task::Describe(TypeInfo<Task>& type) { FIELDS(enabled); }

Status ActionTask::Execute(Ref<SceneObject> agent, Blackboard& board) {
  if (!enabled) return Status::Optional;
  paused_ = false;
  if (state_ != Status::Running && std::exchange(latch_, false)) return state_;
  try {
    if (state_ != Status::Running) {
      if (!Prepare(agent, board)) return state_ = Status::Failure;
      state_ = Status::Running;
      OnExecute();
    }
    if (state_ == Status::Running) OnUpdate();
  } catch (...) {
    Log::Caught();
    EndAction(false);
  }
  latch_ = false;
  return state_;
}

void ActionTask::EndAction(std::optional<bool> success) {
  if (!success) latch_ = false;
  if (state_ != Status::Running) return;
  state_ = success == true ? Status::Success : Status::Failure;
  latch_ = success == true;
  paused_ = false;
  OnStop();
}

void ActionTask::Pause() {
  if (state_ != Status::Running || std::exchange(paused_, true)) return;
  OnPause();
}

bool ConditionTask::Check(Ref<SceneObject> agent, Blackboard& board) {
  try {
    return Prepare(agent, board) && OnCheck();
  } catch (...) {
    Log::Caught();
    return false;
  }
}

bool EventCondition::OnCheck() {
  Graph* hearing = Graph::Updating() ? Graph::Updating() : owner;  // a part run by a node hears what the whole hears
  int64_t latest = hearing ? hearing->LatestEvent(eventName) : 0;
  if (latest <= used_) return false;
  used_ = latest;
  return true;
}

void EventCondition::Describe(TypeInfo<EventCondition>& type) { FIELDS(eventName); }

}  // namespace engine
