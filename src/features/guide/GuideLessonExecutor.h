// Starts and ends lessons, and tells the rest of the game what the player may do meanwhile.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "features/guide/GuideLessonTree.h"
#include "ui/framework/RunningLesson.h"

namespace Tolvane::Mirel::Guide {

namespace Content {
class Lesson;
}
namespace DataModel {
class LessonTrigger;
}

// While a lesson runs, every button but the awaited one is dead. So each lesson ends, whatever happens to it: executor
// and tree end together, no layer is waited for without limit, and `finish` is called exactly once.
//
// A start waits until an earlier lesson has ended. Of several that wait the newest is carried out.
class GuideLessonExecutor : public engine::Component, public RunningLesson {
 public:
  // What follows a lesson, with its arguments
  enum class ExtraAction {
    Empty,
    FireGuideEvent,             // the name of a UIEvtType
    BeginGuideCombatBackGuide,  // a level, and perhaps its team: GuideStoryMode::ParseCardsSetting
    BeginGuideCombatBackMain,
    StartTargetLesson,  // a record id
    Back2MainScene
  };
  using Args = std::vector<std::string>;
  using RunningMode = GuideLessonTree::RunningMode;
  using Finish = Delegate<void(bool)>;  // false: it did not start, or was broken off

  static GuideLessonExecutor& GetInstance();  // kept across scenes

  void StartForceGuideLesson(int recID);
  void ContinueForceGuideLesson(const DataModel::LessonTrigger& trigger);
  void StartStoryLesson(int64_t storyID, const Finish& finish);
  void StartGuideTaskLesson(const std::string& suffix);
  void StartDebugStoryLesson(const std::string& suffix);
  bool TestLoadAndStartLesson(const std::string& suffix);  // only in the scene for tests; always true
  void LoadAndStartLesson(const std::string& suffix, RunningMode mode, int recID, const std::string& storyID,
                          const Finish& finish);
  void LoadAndContinueLesson(const std::string& suffix, RunningMode mode, int state, int recID,
                             const std::string& storyID);
  bool IsStoryExist(int64_t storyID) const;  // the story has a lesson

  void EndAndClear(ExtraAction action, const Args& args);  // by the lesson itself
  bool IsEndLessonFinished() const override { return !isStartEndLesson_; }
  void TryEndLessonOnInterrupted() override;
  void StopLessonTree() override;
  void TryExtraSwitch(const Args& args);  // goes from the main screen to the choice of a team: a level, and its cards

  bool isRunning() const override { return isLessonRunning; }
  bool IsOverTriggerObj(const Ref<SceneObject>& control) const override;
  bool IsTriggerReady() const override;
  bool IsCurrTriggerAsButtonEx() const override;
  bool IsValidButtonExObj(Ref<ButtonEx> button) const override;
  bool CompletesText() const override;
  bool IsEnableReadSelectedSvCache() const;  // the team screen shows the remembered team
  bool IsIgnoreEmptySlotWarning() const;     // and starts without asking about empty places

  bool isLessonRunning = false;
  std::shared_ptr<GuideLessonTree> CurrentLessonTree;  // null between lessons
  std::shared_ptr<Content::Lesson> CurrentLesson;      // of the JSON lessons

 private:
  struct Start {
    std::string suffix;
    RunningMode mode;
    int recID;
    std::string storyID;
    int state;  // of its trigger, from which it goes on; or kFromTheStart
    Finish finish;
  };

  void Request(Start start);
  void StartWaiting();
  bool Begin(const Start& start);
  void Refuse(const Finish& finish);
  void Interrupt(bool success);
  void OnTreeStopped(bool success);
  void Tell(bool success);
  void DoExtraAction(ExtraAction action, const Args& args);

  engine::Routine End(ExtraAction action, Args args);
  void Close();
  void CleanUp(const std::shared_ptr<GuideLessonTree>& tree);

  std::optional<Start> waiting_;
  Finish finish_;
  bool isStartEndLesson_ = false;     // from the request to the tree's end
  bool isCanStartNextLesson_ = true;  // from the end of all that follows
  bool isInterrupted_ = false;        // so that it comes again
  bool hasSucceeded_ = true;
};

}  // namespace Tolvane::Mirel::Guide
