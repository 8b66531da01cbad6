#include "features/guide/lesson/GuideTask.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "features/guide/GuideLessonTree.h"

namespace Tolvane::Mirel::Guide {

using engine::Status;

GuideLessonTree* GuideTask::lessonTree() const { return dynamic_cast<GuideLessonTree*>(owner); }

void GuideTaskList::AddAction(std::unique_ptr<GuideTask> task) {
  if (dynamic_cast<GuideTaskList*>(task.get()))
    return UtilLog::LogWarning("Adding an GuideTaskList within another ActionList is not allowed for clarity");
  task->owner = owner;
  task->node = node;
  actions.push_back(std::move(task));
}

std::string GuideTaskList::Info() const {
  if (actions.empty()) return "No Actions";
  std::vector<std::string> lines;
  for (const auto& task : actions) {
    if (!task->enabled) continue;
    const char* mark = task->IsPaused() ? "<b>||</b> " : task->State() == Status::Running ? "► " : "";
    lines.push_back(mark + task->Info());
  }
  return engine::Text::Join(lines, "\n");
}

void GuideTaskList::OnExecute() {
  currentActionIndex_ = 0;
  finishedIndeces_.assign(actions.size(), false);
}

void GuideTaskList::OnUpdate() {
  if (executionMode == ActionsExecutionMode::ActionsRunInSequence)
    RunInSequence();
  else
    RunInParallel();
}

void GuideTaskList::RunInSequence() {
  for (; currentActionIndex_ < actions.size(); ++currentActionIndex_) {
    GuideTask& task = *actions[currentActionIndex_];
    const Status status = task.Execute(agent, *board);
    if (State() != Status::Running || status == Status::Running) return;  // the task may have ended the lesson
    if (status == Status::Failure) return EndAction(false);
  }
  EndAction(true);
}

void GuideTaskList::RunInParallel() {
  for (size_t i = 0; i < actions.size(); ++i) {
    if (finishedIndeces_[i]) continue;
    const Status status = actions[i]->Execute(agent, *board);
    if (State() != Status::Running) return;
    if (status == Status::Failure) return EndAction(false);
    finishedIndeces_[i] = status != Status::Running;
  }
  if (std::ranges::count(finishedIndeces_, false) == 0) EndAction(true);
}

void GuideTaskList::OnStop() {
  for (const auto& task : actions) task->EndAction({});
}

void GuideTaskList::OnPause() {
  for (const auto& task : actions) task->Pause();
}

void GuideTaskList::Describe(engine::TypeInfo<GuideTaskList>& type) { FIELDS(executionMode, actions); }

}  // namespace Tolvane::Mirel::Guide
