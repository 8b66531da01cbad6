// The nodes of a lesson.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graph/Node.h"
#include "features/guide/lesson/GuideRound.h"

namespace Tolvane::Mirel::Guide {

class GuideLessonTree;

class GLTNode : public engine::Node {
 public:
  int MaxOut() const override { return 1; }
  GLTNode* Next() const;  // null at the end of the chain
  GuideLessonTree& GLTree() const;
};

// Runs one round. It is executed once a frame until the round has ended.
//   { "id": 1, "type": "GuideRoundNode", "out": [2], "round": { "type": "GuideRound", "triggerType": "root_draw" } }
class GuideRoundNode : public GLTNode {
 public:
  std::unique_ptr<GuideRound> round;

  GLTNode* Jump2Next();  // ends the round, and returns what follows
  std::vector<GuideTask*> GetTasks() const;

  engine::Status OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) override;
  void OnReset() override;
  static void Describe(engine::TypeInfo<GuideRoundNode>& type);
};

// Runs a single task.
class ActionNode : public GLTNode {
 public:
  std::unique_ptr<engine::ActionTask> task;

  engine::Status OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) override;
  void OnReset() override;
  void OnGraphPaused() override;
  static void Describe(engine::TypeInfo<ActionNode>& type);
};

// The last node: tells at which nodes a lesson goes on that was broken off, a plan for each state of its trigger.
//   { "id": 8, "type": "ContinuePlanNode", "playPlanList": ["3, 5, 7", "7"] }
class ContinuePlanNode : public GLTNode {
 public:
  std::vector<std::string> playPlanList;

  engine::Status OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) override;
  static void Describe(engine::TypeInfo<ContinuePlanNode>& type);
};

}  // namespace Tolvane::Mirel::Guide
