/*
 * Drives a monster's behaviour tree: OnUpdate decides when to tick, Tick runs the prime node, and
 * a change of the root status goes to one signal shared by all trees. The outermost tree also
 * lists the running protected nodes, and each entry must match one count in the nodes above it.
 * Returning a tree to the pool wipes nodes, sections and board numbers through Forget, and may
 * happen in the middle of a tick.
 */
#include "battle/units/ai/BehaviourTree.h"

#include "battle/units/ai/Composites.h"
#include "core/UtilLog.h"
#include "engine/base/TypeNames.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

struct TreeEvents {
  Signal<BehaviourTree&, engine::Status> rootStatusChanged;
};

const SubTree* AsSubTree(const engine::Node& node) { return dynamic_cast<const SubTree*>(&node); }

std::string ListNodes(const BehaviourTree& tree) {
  std::string list;
  for (const auto& each : tree.nodes) {
    const engine::Node& node = *each;
    const std::string label =
        fmt::format("{}_{}_{}", node.name, node.id, engine::ReadableTypeName(typeid(node).name()));
    // A SubTree that has not run yet has no instance and shows an empty list.
    if (const SubTree* sub = AsSubTree(node))
      list += fmt::format("{{{}->{}:{}}}", label, node.Id(), sub->GetInstance() ? ListNodes(*sub->GetInstance()) : "");
    else
      list += fmt::format("{}:{}, ", label, node.Id());
  }
  return list;
}

void PrintIds(const BehaviourTree& tree, bool onlySubTrees) {
  std::string line = "hash ";
  for (const auto& node : tree.nodes) {
    if (!onlySubTrees || AsSubTree(*node)) line += fmt::format("{} ", node->Id());
  }
  UtilLog::LogError(line);
}

}  // namespace

// --- ticking

void BehaviourTree::OnStarted() {
  // Until this is cleared, BTNode::Execute answers Failure.
  isInPool_ = false;
  intervalCounter_ = updateInterval;  // the first update ticks
  SetRootStatus(prime->status);
}

void BehaviourTree::OnUpdate() {
  // With an interval of 0.5 and steps of 0.2 the counter reads 0.2, 0.4 and 0.6 after a tick, so
  // updates 1, 4 and 7 tick; the excess 0.1 is dropped.
  if (intervalCounter_ >= updateInterval) {
    intervalCounter_ = 0;
    const Status result = Tick(Agent(), Board());
    if (isInPool_) return Forget();  // whatever its nodes did after their monster died
    if (result != Status::Running && !repeat) Stop(result == Status::Success);
  }
  if (updateInterval > 0) intervalCounter_ += engine::Time::Delta();
}

BehaviourTree::Status BehaviourTree::Tick(Ref<SceneObject> agent, engine::Blackboard& board) {
  if (!prime) return Status::Failure;
  if (rootStatus_ != Status::Running) prime->Reset();
  // Comes after the reset, so that sections it cut short are closed before Execute asks about
  // them.
  CloseAbandonedSections();
  SetRootStatus(prime->Execute(agent, board));
  return rootStatus_;
}

void BehaviourTree::SetRootStatus(Status status) {
  if (std::exchange(rootStatus_, status) != status) onRootStatusChanged().CallGuarded(*this, status);
}

Signal<BehaviourTree&, engine::Status>& BehaviourTree::onRootStatusChanged() {
  return engine::Services::Get<TreeEvents>().rootStatusChanged;
}

// --- protect sections

void BehaviourTree::MarkProtectActive(BTNode& node) {
  // Execute calls this in every tick of a running protected node, but the nodes above must count
  // it once.
  if (std::ranges::count(protectedNodes_, &node) > 0) return;
  protectedNodes_.push_back(&node);
  node.NotifyParentNodeInProtectBegin();
}

void BehaviourTree::UnmarkProtectActive(BTNode& node) {
  if (std::erase(protectedNodes_, &node) > 0) node.NotifyParentNodeInProtectEnd();
}

// A protected node that was reset or stopped never finishes, and would hold the whole tree back for good.
void BehaviourTree::CloseAbandonedSections() {
  // Goes backwards because unmarking erases the entry.
  for (size_t i = protectedNodes_.size(); i-- > 0;) {
    if (protectedNodes_[i]->status != Status::Running) UnmarkProtectActive(*protectedNodes_[i]);
  }
}

// --- sub-trees

void BehaviourTree::BecomeSubTreeOf(BTNode& parent) { subtreeParentNode_ = &parent; }

BehaviourTree& BehaviourTree::rootGraph() { return isAsSubTree() ? subtreeParentNode_->btGraph()->rootGraph() : *this; }

// --- resets and the pool

void BehaviourTree::ResetTree() {
  if (prime) prime->Reset();
  isTreeNeedReset_ = false;
}

void BehaviourTree::ResetTreeAndBB() {
  Stop();
  isTreeNeedReset_ = false;
  // The counts in the nodes above are not taken back one by one; ResetProtectingParams zeroes them
  // below.
  protectedNodes_.clear();
  for (const auto& node : nodes) {
    node->Reset(false);
    if (auto* own = dynamic_cast<BTNode*>(node.get())) own->ResetProtectingParams();
  }
}

std::shared_ptr<BehaviourTree> BehaviourTree::Preload() const {
  return std::static_pointer_cast<BehaviourTree>(Clone());
}

void BehaviourTree::OnReturn() {
  // Matters to a tick of this tree that is still on the stack: its remaining nodes fail, and
  // OnUpdate calls Forget once more.
  isInPool_ = true;
  Forget();
}

void BehaviourTree::Forget() {
  ResetTreeAndBB();
  Board().ResetNumbers();
}

// --- developer aids

void BehaviourTree::PrintSubTreeHash() const { PrintIds(*this, true); }
void BehaviourTree::PrintNodeHash() const { PrintIds(*this, false); }
void BehaviourTree::PrintAllNodeHash() const { UtilLog::LogError("hash {}", ListNodes(*this)); }

void BehaviourTree::Describe(engine::TypeInfo<BehaviourTree>& type) { FIELDS(repeat, updateInterval); }

void BehaviourTreeOwner::SetBehaviorTree2(const Ref<BehaviourTree>& tree) {
  StopBehaviour();
  // The owner shares the given tree itself, which must already be held by a shared_ptr for
  // shared_from_this to work.
  SetBehaviour(tree ? tree->shared_from_this() : nullptr);
  StartBehaviour();
}

}  // namespace Tolvane
