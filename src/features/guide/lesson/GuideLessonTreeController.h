// Runs lessons on the stage.
#pragma once

#include "engine/graph/GraphOwner.h"
#include "features/guide/GuideLessonTree.h"

namespace Tolvane::Mirel::Guide {

// Both return false when the lesson does not start; `finished` is then not called.
class GuideLessonTreeController : public engine::GraphOwner {
 public:
  using RunningMode = GuideLessonTree::RunningMode;
  using Finished = Delegate<void(bool)>;

  bool StartLesson(int recID, const std::string& storyID, RunningMode mode, int startNodeIdx, const Finished& finished);
  bool ContinueLesson(int recID, const std::string& storyID, RunningMode mode, int state, const Finished& finished);

  std::shared_ptr<GuideLessonTree> lessonTree() const;  // null when there is none

 private:
  bool StartGraph(int startNode, const Finished& finished);
};

}  // namespace Tolvane::Mirel::Guide
