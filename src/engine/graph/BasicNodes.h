// Nodes that most graphs need, over the graph's own node class: ActionNode<BTNode>.
#pragma once

#include <memory>
#include <utility>

#include "engine/graph/Node.h"
#include "engine/graph/Task.h"

namespace engine {

template <class Base>
class ActionNode : public Base {
 public:
  std::unique_ptr<ActionTask> task;

  int MaxOut() const override { return 0; }
  Status OnExecute(Ref<SceneObject> agent, Blackboard& board) override {
    return task ? task->Execute(agent, board) : Status::Optional;
  }
  void OnReset() override {
    if (task) task->EndAction({});
  }
  void OnGraphPaused() override {
    if (task) task->Pause();
  }
  static void Describe(TypeInfo<ActionNode>& type) { FIELDS(task); }
};

template <class Base>
class ConditionNode : public Base {
 public:
  std::unique_ptr<ConditionTask> task;

  int MaxOut() const override { return 0; }
  Status OnExecute(Ref<SceneObject> agent, Blackboard& board) override {
    if (!task || !task->enabled) return Status::Optional;
    return task->Check(agent, board) ? Status::Success : Status::Failure;
  }
  static void Describe(TypeInfo<ConditionNode>& type) { FIELDS(task); }
};

// Executes its children in order, beginning with the one that runs.
template <class Base>
class Composite : public Base {
 public:
  int MaxOut() const override { return -1; }
  void OnReset() override { running_ = 0; }
  void OnChildDisconnected(int index) override {
    if (index < running_) --running_;
  }

 protected:
  // Returns the status of the first child that is running or whose status `ends` the round.
  template <class F>
  Status ExecuteChildren(Ref<SceneObject> agent, Blackboard& board, F ends, Status whenNoneDoes) {
    for (size_t i = std::exchange(running_, 0); i < this->out.size(); ++i) {
      Status status = this->out[i]->Execute(agent, board);
      if (status == Status::Running) running_ = static_cast<int>(i);
      if (status == Status::Running || ends(status)) return status;
    }
    return whenNoneDoes;
  }

 private:
  int running_ = 0;
};

// Executes its children until one succeeds.
template <class Base>
class Selector : public Composite<Base> {
 public:
  Status OnExecute(Ref<SceneObject> agent, Blackboard& board) override {
    auto ends = [](Status status) { return status == Status::Success; };
    return this->ExecuteChildren(agent, board, ends, Status::Failure);
  }
};

// Executes all children until one fails.
template <class Base>
class Sequencer : public Composite<Base> {
 public:
  Status OnExecute(Ref<SceneObject> agent, Blackboard& board) override {
    auto ends = [](Status status) { return status == Status::Failure || status == Status::Error; };
    return this->ExecuteChildren(agent, board, ends, Status::Success);
  }
};

// Runs its child again and again, one round in an update.
template <class Base>
class Repeater : public Base {
 public:
  int MaxOut() const override { return 1; }
  Status OnExecute(Ref<SceneObject> agent, Blackboard& board) override {
    if (this->out.empty()) return Status::Optional;
    Connection& child = *this->out[0];
    if (child.status != Status::Running) child.Reset();
    Status status = child.Execute(agent, board);
    return status == Status::Optional || status == Status::Error ? status : Status::Running;
  }
};

// Turns success into failure and failure into success.
template <class Base>
class Inverter : public Base {
 public:
  int MaxOut() const override { return 1; }
  Status OnExecute(Ref<SceneObject> agent, Blackboard& board) override {
    if (this->out.empty()) return Status::Optional;
    Status status = this->out[0]->Execute(agent, board);
    if (status == Status::Success) return Status::Failure;
    return status == Status::Failure ? Status::Success : status;
  }
};

}  // namespace engine
