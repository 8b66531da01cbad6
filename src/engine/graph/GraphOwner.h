// Runs a graph for the object that it sits on.
#pragma once

#include <string_view>

#include "engine/graph/Graph.h"

namespace engine {

// Runs the very graph that code gives it, which lives on in its pool when this goes. One that came with a template or a
// copy is cloned first.
class GraphOwner : public Component {
 public:
  const Asset<Graph>& Behaviour() const { return behaviour_; }
  void SetBehaviour(Asset<Graph> behaviour);
  Ref<Blackboard> board;  // empty: the object's, or the graph's own

  void StartBehaviour();
  void StopBehaviour();
  void SendEvent(std::string_view name);
  static Signal<GraphOwner&>& OnStateChanged();  // started or stopped

  void Awake() override;
  void OnDestroy() override;
  static void Describe(TypeInfo<GraphOwner>& type);

 private:
  void End(bool success);
  void TakeTemplate(Asset<Graph> behaviour);  // what content and copies bring

  Asset<Graph> behaviour_;
  bool isTemplate_ = false;  // not its own yet
};

}  // namespace engine
