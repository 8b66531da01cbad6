// The steps of a lesson, and the lists in which they stand.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graph/Task.h"

namespace Tolvane::Mirel::Guide {

class GuideLessonTree;

// One step, such as a line that is spoken. It runs until it calls EndAction(true):
//
//   class T_Wait : public GuideTask {
//    public:
//     float seconds = 1;
//     void OnExecute() override { until_ = engine::Time::Now() + seconds; }
//     void OnUpdate() override {
//       if (engine::Time::Now() >= until_) EndAction(true);
//     }
//     static void Describe(engine::TypeInfo<T_Wait>& type) { FIELDS(seconds); }
//     ...
//
// A task that cannot do its work logs an error and ends with success, so that the lesson goes on. After a failure the
// whole list starts again, and after many of them the lesson ends.
class GuideTask : public engine::ActionTask {
 public:
  GuideLessonTree* lessonTree() const;                     // null in another kind of graph
  virtual bool EndsConversation() const { return false; }  // so that a skipped story goes on here
};

// Runs its tasks one after the other, as many in a step as end at once, or all together.
//   "a4cmdList": { "actions": [ { "type": "EndLesson" } ] }
class GuideTaskList : public GuideTask {
 public:
  enum class ActionsExecutionMode { ActionsRunInSequence, ActionsRunInParallel };

  ActionsExecutionMode executionMode = ActionsExecutionMode::ActionsRunInSequence;
  std::vector<std::unique_ptr<GuideTask>> actions;

  void AddAction(std::unique_ptr<GuideTask> task);  // any but another list
  std::string Info() const override;

  void OnExecute() override;
  void OnUpdate() override;
  void OnStop() override;
  void OnPause() override;
  static void Describe(engine::TypeInfo<GuideTaskList>& type);

 private:
  void RunInSequence();
  void RunInParallel();

  size_t currentActionIndex_ = 0;
  std::vector<bool> finishedIndeces_;
};

}  // namespace Tolvane::Mirel::Guide
