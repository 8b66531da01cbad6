// The nodes of a graph and what connects them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/graph/Status.h"

namespace engine {

class Blackboard;
class Connection;
class Graph;
class SceneObject;
template <class T>
class TypeInfo;

class Node : public Object {
 public:
  int id = 0;  // unique in the graph, from 1
  std::string name;
  Graph* graph = nullptr;
  Status status = Status::Resting;
  std::vector<Connection*> in, out;  // in the order of the file

  virtual Status Execute(Ref<SceneObject> agent, Blackboard& board);  // runs OnExecute and stores its result as status
  void Reset(bool recursive = true);                                  // back to rest, with all that was executed below
  Status Fail(std::string_view error);                                // logs it; OnExecute returns the result

  virtual int MaxIn() const { return -1; }  // -1: any number
  virtual int MaxOut() const { return -1; }
  virtual bool CanBePrime() const { return true; }

  virtual Status OnExecute(Ref<SceneObject> agent, Blackboard& board) { return Status::Success; }
  virtual void OnReset() {}
  virtual void OnChildDisconnected(int index) {}
  virtual void OnGraphStarted() {}
  virtual void OnGraphStopped() {}
  virtual void OnGraphPaused() {}
  virtual void OnGraphResumed() {}

  static void Describe(TypeInfo<Node>& type);
};

class Connection {
 public:
  Node* source = nullptr;
  Node* target = nullptr;
  bool disabled = false;
  Status status = Status::Resting;

  Status Execute(Ref<SceneObject> agent, Blackboard& board);  // the target, unless disabled
  void Reset();

 private:
  friend class Graph;
  bool executing_ = false;
};

}  // namespace engine
