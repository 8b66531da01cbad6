// The base of all behaviour-tree nodes, and the nodes that host a task.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/graph/BasicNodes.h"
#include "engine/graph/Graph.h"

namespace Tolvane {

class BehaviourTree;

class BTNode : public engine::Node {
 public:
  using Status = engine::Status;

  // Also opens and closes protect sections, and carries out the tree's reset request at the end of a tick.
  Status Execute(Ref<SceneObject> agent, engine::Blackboard& board) override;
  int MaxIn() const override { return 1; }
  int MaxOut() const override { return 0; }
  BehaviourTree* btGraph() const;  // null in any other kind of graph

  bool isNodeInProtect() const { return protectedBelow_ > 0; }  // a protected node below it is running
  void NotifyParentNodeInProtectBegin() { CountOnPath(1); }
  void NotifyParentNodeInProtectEnd() { CountOnPath(-1); }
  virtual void ResetProtectingParams() { protectedBelow_ = 0; }  // its tree goes back to the pool

  // For tools.
  std::vector<BTNode*> GetAllChildNodesRecursively(bool includeThis);  // depth first
  std::unordered_map<BTNode*, int> GetAllChildNodesWithDepthRecursively(bool includeThis, int startIndex);
  template <class T>
  T* AddChild(int childIndex = -1) {  // null when it takes no more children
    return static_cast<T*>(Adopt(std::make_unique<T>(), childIndex));
  }

  static void Describe(engine::TypeInfo<BTNode>& type);

  // While it runs, nothing else in the tree does. This suits leaves: a composite would hold its own children back.
  bool enableProtect = false;

 private:
  BTNode* Parent() const;  // across sub-tree borders; null at the root
  std::vector<BTNode*> Children() const;
  void CountOnPath(int change);
  BTNode* Adopt(std::unique_ptr<BTNode> child, int childIndex);

  mutable BehaviourTree* tree_ = nullptr;  // `graph`, once it is known to be a tree
  int protectedBelow_ = 0;
};

class BTActionNode : public engine::ActionNode<BTNode> {
 public:
  void ResetProtectingParams() override;
  static void Describe(engine::TypeInfo<BTActionNode>& type);
};

using BTConditionNode = engine::ConditionNode<BTNode>;

}  // namespace Tolvane
