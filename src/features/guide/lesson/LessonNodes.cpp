#include "features/guide/lesson/LessonNodes.h"

#include "engine/types/TypeInfo.h"
#include "features/guide/GuideLessonTree.h"

namespace Tolvane::Mirel::Guide {

using engine::Status;

GLTNode* GLTNode::Next() const { return out.empty() ? nullptr : dynamic_cast<GLTNode*>(out[0]->target); }

GuideLessonTree& GLTNode::GLTree() const { return dynamic_cast<GuideLessonTree&>(*graph); }

Status GuideRoundNode::OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) {
  return round ? round->Execute(agent, board) : Fail("GuideRound is null on GRNode");
}

void GuideRoundNode::OnReset() {
  if (round) round->EndAction({});
}

GLTNode* GuideRoundNode::Jump2Next() {
  if (status == Status::Running) OnReset();
  status = Status::Success;
  return Next();
}

std::vector<GuideTask*> GuideRoundNode::GetTasks() const {
  std::vector<GuideTask*> tasks;
  if (!round) return tasks;
  for (GuideTaskList* list : {&round->b4cmdList, &round->a4cmdList}) {
    for (const auto& task : list->actions) tasks.push_back(task.get());
    tasks.push_back(list);
  }
  return tasks;
}

void GuideRoundNode::Describe(engine::TypeInfo<GuideRoundNode>& type) { FIELDS(round); }

Status ActionNode::OnExecute(Ref<SceneObject> agent, engine::Blackboard& board) {
  return task ? task->Execute(agent, board) : Fail("Action is null on Dialogue Action Node");
}

void ActionNode::OnReset() {
  if (task) task->EndAction({});
}

void ActionNode::OnGraphPaused() {
  if (task) task->Pause();
}

void ActionNode::Describe(engine::TypeInfo<ActionNode>& type) { FIELDS(task); }

Status ContinuePlanNode::OnExecute(Ref<SceneObject>, engine::Blackboard&) { return Fail("不应该被执行的 数据节点"); }

void ContinuePlanNode::Describe(engine::TypeInfo<ContinuePlanNode>& type) { FIELDS(playPlanList); }

}  // namespace Tolvane::Mirel::Guide
