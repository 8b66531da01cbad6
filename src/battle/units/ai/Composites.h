// The game's own inner nodes of behaviour trees.
#pragma once

#include <memory>
#include <vector>

#include "battle/units/ai/BTNode.h"

namespace Tolvane {

// Executes all its children in every tick, until one decides by the policy or all have finished.
class Parallel2 : public BTNode {
 public:
  enum class ParallelPolicy { FirstFailure, FirstSuccess, FirstSuccessOrFailure };

  int MaxOut() const override { return -1; }
  Status OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) override;
  void OnReset() override { finishedConnections_.clear(); }
  static void Describe(engine::TypeInfo<Parallel2>& type);

  ParallelPolicy policy = ParallelPolicy::FirstFailure;
  bool dynamic = false;  // children that have finished run again

 private:
  bool Decides(Status result) const;
  bool HasFinished(const engine::Connection* child) const;
  Status End(Status result);

  std::vector<const engine::Connection*> finishedConnections_;
};

// Executes its children in order until one fails or is still running.
class Sequencer2 : public BTNode {
 public:
  int MaxOut() const override { return -1; }
  Status OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) override;
  void OnReset() override;
  void OnGraphStarted() override { OnReset(); }
  void OnChildDisconnected(int index) override;
  static void Describe(engine::TypeInfo<Sequencer2>& type);

  bool dynamic = false;  // begins at its first child in every tick, so that an earlier one can interrupt a later
  bool random = false;   // shuffles its children for each run

 private:
  size_t lastRunningNodeIndex_ = 0;
};

// Runs another tree as a part of this one. It makes its own copy of that tree when it first executes.
class SubTree : public BTNode {
 public:
  Status OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) override;
  void OnReset() override;
  void OnGraphStopped() override { TellNodes(&Node::OnGraphStopped); }
  void OnGraphPaused() override { TellNodes(&Node::OnGraphPaused); }
  void ResetProtectingParams() override;

  BehaviourTree* GetInstance() const { return instance_.get(); }  // null until it has executed
  static void Describe(engine::TypeInfo<SubTree>& type);

  Asset<engine::Graph> subTree;

 private:
  bool CheckInstance();
  int Depth() const;
  void TellNodes(void (Node::*hook)());

  std::shared_ptr<BehaviourTree> instance_;
  bool isNeedStart_ = true;
};

}  // namespace Tolvane
