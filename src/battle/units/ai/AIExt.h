// A monster's handle on the behaviour tree that it has borrowed.
#pragma once

#include <string>
#include <string_view>

namespace Tolvane {

class BehaviourTree;
class BehaviourTreeOwner;

class AIExt {
 public:
  void StartBehaviorTree(const Ref<SceneObject>& unit);  // the first tick runs inside this call
  void SendEvent(std::string_view name);                 // for the tree's event conditions
  void Stop();
  void UnSetBehaviourTree();

  Ref<BehaviourTree> bt;  // owned by its pool
  std::string path;       // of the tree's asset
  std::string bb_path;
  Ref<BehaviourTreeOwner> owner;
};

}  // namespace Tolvane
