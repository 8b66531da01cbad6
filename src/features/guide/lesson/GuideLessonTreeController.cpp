#include "features/guide/lesson/GuideLessonTreeController.h"

#include "core/UtilLog.h"

namespace Tolvane::Mirel::Guide {

std::shared_ptr<GuideLessonTree> GuideLessonTreeController::lessonTree() const {
  return std::dynamic_pointer_cast<GuideLessonTree>(Behaviour());
}

bool GuideLessonTreeController::StartLesson(int recID, const std::string& storyID, RunningMode mode, int startNodeIdx,
                                            const Finished& finished) {
  const auto tree = lessonTree();
  if (!tree) return false;
  tree->Init(recID, storyID, mode);
  return StartGraph(startNodeIdx, finished);
}

bool GuideLessonTreeController::ContinueLesson(int recID, const std::string& storyID, RunningMode mode, int state,
                                               const Finished& finished) {
  const auto tree = lessonTree();
  if (!tree) return false;
  tree->Init(recID, storyID, mode);
  const int first = tree->TryInitContinuePlan(state);
  if (first >= 1) return StartGraph(first, finished);
  UtilLog::LogError("尝试加载 continuePlan 但出现了错误");
  return false;
}

bool GuideLessonTreeController::StartGraph(int startNode, const Finished& finished) {
  UtilLog::Log("StartGraph2");
  const auto graph = Behaviour();  // the lesson may end in here
  const bool started = graph->Start(Owner(), board.Get(), true, finished, startNode);
  OnStateChanged().CallGuarded(*this);
  return started;
}

}  // namespace Tolvane::Mirel::Guide
