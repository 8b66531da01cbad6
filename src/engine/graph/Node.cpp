#include "engine/graph/Node.h"

#include "engine/core/Log.h"
#include "engine/graph/Graph.h"
#include "engine/types/TypeInfo.h"

namespace engine {

Status Node::Execute(Ref<SceneObject> agent, Blackboard& board) {
  if (graph) graph->executed_ = true;
  return status = OnExecute(agent, board);
}

// What rests already has nothing below that was executed since.
void Node::Reset(bool recursive) {
  if (status == Status::Resting) return;
  OnReset();
  status = Status::Resting;
  if (!recursive) return;
  for (Connection* link : out) link->Reset();
}

Status Node::Fail(std::string_view error) {
  Log::Error("graph \"{}\", node {}: {}", graph ? graph->Name() : "", id, error);
  return status = Status::Error;
}

void Node::Describe(TypeInfo<Node>& type) { FIELDS(name); }

Status Connection::Execute(Ref<SceneObject> agent, Blackboard& board) {
  if (disabled) return Status::Optional;
  if (std::exchange(executing_, true)) return target->Fail("its links lead back to it");
  struct Turn {
    bool& executing;
    ~Turn() { executing = false; }
  } turn{executing_};
  return status = target->Execute(agent, board);
}

void Connection::Reset() {
  if (status == Status::Resting) return;
  status = Status::Resting;
  target->Reset();
}

}  // namespace engine
