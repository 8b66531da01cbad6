// What a node does or asks.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/base/Ref.h"
#include "engine/graph/Status.h"

namespace engine {

class Blackboard;
class Graph;
class Node;
class SceneObject;
template <class T>
class TypeInfo;

class Task : public Object {
 public:
  bool enabled = true;
  Node* node = nullptr;
  Graph* owner = nullptr;
  Ref<SceneObject> agent;  // these two as last executed
  Blackboard* board = nullptr;

  virtual std::string OnInit() { return {}; }  // for each new agent; a non-empty text is an error and fails the task
  virtual std::string Info() const;            // a summary; its type's name
  std::unique_ptr<Task> Duplicate(Graph& forOwner) const;

  // Tells the tasks in the described fields of `holder`, and all within them, whose they are.
  static void Adopt(const Object& holder, Graph* owner, Node* node);
  static void Describe(TypeInfo<Task>& type);

 protected:
  bool Prepare(Ref<SceneObject> forAgent, Blackboard& onBoard);  // false: it cannot work for this agent

 private:
  int preparedFor_ = -1;  // the agent's id
  bool failed_ = false;   // OnInit did
};

// Runs until it calls EndAction.
class ActionTask : public Task {
 public:
  // Starts the task when it is not running, else updates it. A success between two calls is returned once before the
  // task starts anew.
  Status Execute(Ref<SceneObject> agent, Blackboard& board);
  void EndAction(std::optional<bool> success);  // without a result it counts as failed, and the next call starts anew
  void Pause();                                 // until it is executed again
  Status State() const { return state_; }
  bool IsPaused() const { return paused_; }
  void SetLatch(bool latch) { latch_ = latch; }  // whether a success is still to be returned

  virtual void ResetOnStop() {}
  virtual void OnExecute() {}
  virtual void OnUpdate() {}  // each time, the first included
  virtual void OnStop() {}
  virtual void OnPause() {}

 private:
  Status state_ = Status::Resting;
  bool latch_ = false;
  bool paused_ = false;
};

class ConditionTask : public Task {
 public:
  bool Check(Ref<SceneObject> agent, Blackboard& board);
  virtual bool OnCheck() { return true; }
};

// True for one check in the update after the event was sent to the graph.
class EventCondition : public ConditionTask {
 public:
  std::string eventName;  // in any letter case

  bool OnCheck() override;
  static void Describe(TypeInfo<EventCondition>& type);

 private:
  int64_t used_ = 0;  // the latest event that it has reacted to
};

}  // namespace engine
