// Runs the lessons of the tutorial and of stories.
// Incomplete: runs no lessons.
#pragma once

#include <memory>
#include <set>

#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "features/guide/Lesson.h"

namespace Tolvane::Mirel::Guide {

class GuideLessonTree;

class GuideLessonExecutor {
 public:
  static GuideLessonExecutor& GetInstance() { return engine::Services::Get<GuideLessonExecutor>(); }

  bool isRunning() const { return isLessonRunning; }
  bool IsTriggerReady() const { return CurrentLessonTree != nullptr; }           // its step waits for something
  bool IsCurrTriggerAsButtonEx() const { return CurrentLessonTree != nullptr; }  // and that is a button
  bool IsEnableReadSelectedSvCache() const { return !isLessonRunning; }  // the team screen shows the remembered team
  bool IsIgnoreEmptySlotWarning() const { return isLessonRunning; }      // and starts without asking about empty places
  void StartForceGuideLesson(int recID) { UtilLog::Log("GuideLessonExecutor: lesson {}", recID); }
  void TryEndLessonOnInterrupted() {}  // its battle has ended or restarts
  void StopLessonTree() {}             // of the running lesson, when its battle is left

  // There are no lessons for stories yet: it notes those that it was asked for, and they are over at once.
  bool IsStoryExist(int64_t storyID) const { return !missingStories.contains(storyID); }
  void StartStoryLesson(int64_t storyID, Delegate<void(bool)> finish) {
    startedStories.push_back(storyID);
    finish(true);
  }
  std::vector<int64_t> startedStories;
  std::set<int64_t> missingStories;

  bool isLessonRunning = false;
  std::shared_ptr<GuideLessonTree> CurrentLessonTree;  // null between lessons
  std::shared_ptr<Content::Lesson> CurrentLesson;      // none between lessons
};

}  // namespace Tolvane::Mirel::Guide
