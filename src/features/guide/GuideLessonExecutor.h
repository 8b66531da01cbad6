// Runs the lessons of the tutorial.
#pragma once

#include <memory>

#include "engine/core/Services.h"
#include "features/guide/Lesson.h"

namespace Tolvane::Mirel::Guide {

class GuideLessonExecutor {
 public:
  static GuideLessonExecutor& GetInstance() { return engine::Services::Get<GuideLessonExecutor>(); }

  bool isRunning() const { return isLessonRunning; }

  bool isLessonRunning = false;
  std::shared_ptr<Content::Lesson> CurrentLesson;  // none between lessons
};

}  // namespace Tolvane::Mirel::Guide
