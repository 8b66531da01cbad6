/*
 * Runs several children as one node, in parallel or in sequence, or a whole other tree in a node's
 * place. Each kind carries its progress from tick to tick: the finished connections, the index of
 * the running child, or a private copy of the tree. A reset sends the sequence back to its first
 * child and the copy back to its root, without discarding the copy.
 */
#include "battle/units/ai/Composites.h"

#include "battle/units/ai/BehaviourTree.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

constexpr int kMaxSubTreeDepth = 16;  // trees that contain each other would never end

}  // namespace

// --- Parallel2

BTNode::Status Parallel2::OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) {
  // Resting stands for undecided. Later children still run after a decision, but the first
  // deciding result in child order counts.
  Status decided = Status::Resting;
  for (engine::Connection* child : out) {
    const bool hadFinished = HasFinished(child);
    if (hadFinished && !dynamic) continue;
    // With dynamic set, a finished child runs again, yet is not reset while its new run is under
    // way.
    if (hadFinished && child->status != Status::Running) child->Reset();

    const Status result = child->Execute(agent, board);
    if (decided == Status::Resting && Decides(result)) {
      UtilLog::LogError("parallel status ...");
      decided = result;
    }
    if (result != Status::Running && !hadFinished) finishedConnections_.push_back(child);
  }

  if (decided != Status::Resting) {
    UtilLog::LogError(".......................{}", decided == Status::Success ? "Success" : "Failure");
    return End(decided);
  }
  if (finishedConnections_.size() < out.size()) return Status::Running;
  if (policy == ParallelPolicy::FirstSuccessOrFailure) return End(Status::Running);
  // All children have finished and none decided: no Failure under FirstFailure makes a Success, no
  // Success under FirstSuccess a Failure.
  return End(policy == ParallelPolicy::FirstFailure ? Status::Success : Status::Failure);
}

bool Parallel2::Decides(Status result) const {
  return (result == Status::Failure && policy != ParallelPolicy::FirstSuccess) ||
         (result == Status::Success && policy != ParallelPolicy::FirstFailure);
}

bool Parallel2::HasFinished(const engine::Connection* child) const {
  return std::ranges::count(finishedConnections_, child) > 0;
}

BTNode::Status Parallel2::End(Status result) {
  for (engine::Connection* child : out) {
    if (child->status == Status::Running) child->Reset();
  }
  return result;
}

void Parallel2::Describe(engine::TypeInfo<Parallel2>& type) { FIELDS(policy, dynamic); }

// --- Sequencer2

BTNode::Status Sequencer2::OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) {
  // Children that a protect section holds back answer Running, which would interrupt the protected one.
  const bool startsOver = dynamic && !isNodeInProtect();
  for (size_t i = startsOver ? 0 : lastRunningNodeIndex_; i < out.size(); ++i) {
    const Status result = out[i]->Execute(agent, board);
    if (result != Status::Failure && result != Status::Running) continue;
    // If child 2 was running and child 0 now fails or runs, child 2 is interrupted and reset. This
    // must come before the index is overwritten.
    if (i < lastRunningNodeIndex_ && lastRunningNodeIndex_ < out.size()) out[lastRunningNodeIndex_]->Reset();
    if (result == Status::Running) lastRunningNodeIndex_ = i;
    return result;
  }
  return Status::Success;
}

void Sequencer2::OnReset() {
  lastRunningNodeIndex_ = 0;
  // Shuffled only on a reset, with the index at 0; in the middle of a run the index would come to
  // point at another child.
  if (!random) return;
  for (int i = static_cast<int>(out.size()) - 1; i > 0; --i)
    std::swap(out[i], out[engine::Random::Shared().Int(0, i + 1)]);
}

void Sequencer2::OnChildDisconnected(int index) {
  if (index != 0 && static_cast<size_t>(index) == lastRunningNodeIndex_) --lastRunningNodeIndex_;
}

void Sequencer2::Describe(engine::TypeInfo<Sequencer2>& type) { FIELDS(dynamic, random); }

// --- SubTree

BTNode::Status SubTree::OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) {
  if (!CheckInstance()) return Status::Failure;
  // A pooled tree serves one monster after another, so the copy is bound again when the agent
  // changes.
  if (instance_->Agent() != agent) instance_->Bind(agent, &board);
  if (std::exchange(isNeedStart_, false)) TellNodes(&Node::OnGraphStarted);
  return instance_->Tick(agent, board);
}

bool SubTree::CheckInstance() {
  if (instance_) return true;
  const auto* source = dynamic_cast<const BehaviourTree*>(subTree.get());
  if (!source || !source->prime || !btGraph() || Depth() >= kMaxSubTreeDepth) return false;
  instance_ = source->Preload();
  // The link must exist before the first tick, as Parent and rootGraph cross the border through
  // it.
  if (instance_) instance_->BecomeSubTreeOf(*this);
  return instance_ != nullptr;
}

int SubTree::Depth() const {
  int depth = 0;
  // Counts the SubTree nodes above this one: 0 in the outermost tree, 2 in a tree nested twice.
  // CheckInstance lets 0 to 15 pass.
  for (BTNode* above = btGraph()->subtreeParentNode(); above; above = above->btGraph()->subtreeParentNode()) ++depth;
  return depth;
}

void SubTree::TellNodes(void (Node::*hook)()) {
  if (!instance_) return;
  for (const auto& node : instance_->nodes) (node.get()->*hook)();
}

void SubTree::OnReset() {
  if (instance_) instance_->ResetTree();
  isNeedStart_ = true;
}

void SubTree::ResetProtectingParams() {
  BTNode::ResetProtectingParams();
  if (!subTree) UtilLog::LogError("No such subtree ..");
  // The copy's nodes are not in the outer tree's own list, so the wipe has to be passed on here.
  if (instance_) instance_->ResetTreeAndBB();
}

void SubTree::Describe(engine::TypeInfo<SubTree>& type) { FIELDS(subTree); }

}  // namespace Tolvane
