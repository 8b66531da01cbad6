/*
 * Runs one behaviour-tree node under the protect rules and works out its place in the tree.
 * Execute asks the outermost tree whether a section is open; opening or closing one makes
 * CountOnPath adjust a counter in the nodes above, which isNodeInProtect reads to let that path
 * through. Parent drives this upward walk, while the tool methods walk down the connections within
 * one graph.
 */
#include "battle/units/ai/BTNode.h"

#include "battle/units/ai/BehaviourTree.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

BehaviourTree* BTNode::btGraph() const {
  if (!tree_) tree_ = dynamic_cast<BehaviourTree*>(graph);
  return tree_;
}

BTNode::Status BTNode::Execute(Ref<SceneObject> agent, engine::Blackboard& board) {
  if (!btGraph()) return Node::Execute(agent, board);
  BehaviourTree& root = btGraph()->rootGraph();
  // The monster may have died earlier in this tick, so the nodes still to come are cut off here.
  if (root.IsInPool()) return Status::Failure;

  if (enableProtect)
    root.MarkProtectActive(*this);
  else if (root.isTreeInProtect() && !isNodeInProtect())
    return status = Status::Running;

  const Status result = Node::Execute(agent, board);
  if (enableProtect && result != Status::Running) root.UnmarkProtectActive(*this);

  // The outermost prime is the last to return in a tick, so the reset cannot hit a node below it
  // that is still executing.
  if (this == root.prime && root.isTreeNeedReset() && !root.isTreeInProtect()) {
    if (enableProtect) UtilLog::LogError("根节点 设ep 是配置错误");
    root.ResetTree();
  }
  return result;
}

BTNode* BTNode::Parent() const {
  if (this == graph->prime || in.empty()) return btGraph()->subtreeParentNode();
  if (in.size() == 1) return dynamic_cast<BTNode*>(in.front()->source);
  UtilLog::LogError("行为树 居然不是树形了,{} id={} inConn len={}", name, id, in.size());
  return nullptr;
}

void BTNode::CountOnPath(int change) {
  // For a protected leaf under a sequencer in a sub-tree, the change reaches the sequencer, the
  // SubTree node and the nodes above it, but not the leaf itself.
  for (BTNode* node = Parent(); node; node = node->Parent()) node->protectedBelow_ += change;
}

// --- for tools

// A node has one parent at most, so only a link back to the prime node can lead a walk from there in a circle.
std::vector<BTNode*> BTNode::Children() const {
  std::vector<BTNode*> children;
  for (const engine::Connection* link : out) {
    auto* child = dynamic_cast<BTNode*>(link->target);
    if (child && child != graph->prime) children.push_back(child);
  }
  return children;
}

std::vector<BTNode*> BTNode::GetAllChildNodesRecursively(bool includeThis) {
  std::vector<BTNode*> nodes;
  if (includeThis) nodes.push_back(this);
  for (BTNode* child : Children()) std::ranges::copy(child->GetAllChildNodesRecursively(true), back_inserter(nodes));
  return nodes;
}

std::unordered_map<BTNode*, int> BTNode::GetAllChildNodesWithDepthRecursively(bool includeThis, int startIndex) {
  std::unordered_map<BTNode*, int> depths;
  if (includeThis) depths[this] = startIndex;
  // With startIndex 0, children get 1 and grandchildren 2, whether or not this node is listed.
  for (BTNode* child : Children()) depths.merge(child->GetAllChildNodesWithDepthRecursively(true, startIndex + 1));
  return depths;
}

BTNode* BTNode::Adopt(std::unique_ptr<BTNode> child, int childIndex) {
  // A negative MaxOut means no limit.
  if (MaxOut() >= 0 && std::ssize(out) >= MaxOut()) return nullptr;
  // Ids 0, 3 and 7 in the graph make the new one at least 8.
  for (const auto& node : graph->nodes) child->id = std::max(child->id, node->id + 1);
  BTNode& added = *child;
  graph->nodes.push_back(std::move(child));
  graph->Connect(*this, added, childIndex);
  return &added;
}

void BTNode::Describe(engine::TypeInfo<BTNode>& type) { FIELDS(enableProtect); }

void BTActionNode::ResetProtectingParams() {
  BTNode::ResetProtectingParams();
  if (task) task->ResetOnStop();
}

void BTActionNode::Describe(engine::TypeInfo<BTActionNode>& type) { FIELDS(task); }

}  // namespace Tolvane
