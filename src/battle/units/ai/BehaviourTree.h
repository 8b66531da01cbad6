// The graph that decides what a monster does, and the component that runs it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/pools/IResource.h"
#include "engine/graph/Graph.h"
#include "engine/graph/GraphOwner.h"

namespace Tolvane {

class BTNode;

// Trees are pooled: a monster borrows a copy when its spawn ends and returns it at death, and the next borrower finds
// nothing left of that life.
//
// While a node marked `enableProtect` is running, the tree is "in protect": only the nodes on the path to it execute,
// across sub-tree borders too, and all others answer Running untouched.
class BehaviourTree : public engine::Graph, public IResource {
 public:
  using Status = engine::Status;

  std::shared_ptr<BehaviourTree> Preload() const;  // a copy for the pool; null if one of its types cannot be copied
  void OnBorrow() override {}
  void OnReturn() override;

  Status Tick(Ref<SceneObject> agent, engine::Blackboard& board);  // begins anew unless the last tick was Running
  Status rootStatus() const { return rootStatus_; }
  static Signal<BehaviourTree&, Status>& onRootStatusChanged();  // of any tree

  bool isTreeInProtect() const { return !protectedNodes_.empty(); }
  void MarkProtectActive(BTNode& node);
  void UnmarkProtectActive(BTNode& node);

  void MarkTreeNeedReset() { isTreeNeedReset_ = true; }  // carried out at the end of the first tick outside protect
  bool isTreeNeedReset() const { return isTreeNeedReset_; }
  void ResetTree();       // the next tick begins at the root
  void ResetTreeAndBB();  // stops the tree and makes its nodes forget everything

  // A sub-tree is ticked by a node of another tree and shares that tree's blackboard and protect sections.
  void BecomeSubTreeOf(BTNode& parent);
  bool isAsSubTree() const { return subtreeParentNode_ != nullptr; }
  BTNode* subtreeParentNode() const { return subtreeParentNode_; }
  BehaviourTree& rootGraph();  // the outermost tree

  // True from its return until its next start. A monster can die in the middle of its own tick.
  bool IsInPool() const { return isInPool_; }

  // Developer aids: the identities of nodes, in the error log.
  void PrintSubTreeHash() const;
  void PrintNodeHash() const;
  void PrintAllNodeHash() const;

  void OnStarted() override;
  void OnUpdate() override;
  bool NeedsAgent() const override { return true; }
  bool UsesLocalBoard() const override { return !isAsSubTree(); }
  static void Describe(engine::TypeInfo<BehaviourTree>& type);

  bool repeat = true;        // otherwise it stops when its root has finished
  float updateInterval = 0;  // seconds between ticks; 0 ticks in every step

 private:
  void SetRootStatus(Status status);
  void CloseAbandonedSections();
  void Forget();

  std::vector<BTNode*> protectedNodes_;  // running ones, sub-trees included; kept by the outermost tree
  BTNode* subtreeParentNode_ = nullptr;
  Status rootStatus_ = Status::Resting;
  float intervalCounter_ = 0;
  bool isTreeNeedReset_ = false;
  bool isInPool_ = false;
};

// Runs a pooled tree as it is, without cloning it. The tree outlives its owner.
class BehaviourTreeOwner : public engine::GraphOwner {
 public:
  void SetBehaviorTree2(const Ref<BehaviourTree>& tree);  // stops the present tree and starts this one
  void UnSetBehaviorTree() { SetBehaviour(nullptr); }
};

}  // namespace Tolvane
