// The older form of lessons: a list of rounds, each of which runs commands by their names.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "features/guide/RecPointPrepareInfo.h"
#include "features/guide/json/LessonSettingData.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::Guide {

namespace Event {
struct BtnUIEvent;
struct ResponsiveEvent;
enum class ResponsiveEvtType;
}  // namespace Event
namespace DataModel {
enum class ActionEvent;
}

namespace Content {

// Nothing in the game starts one. Whoever does makes it the executor's CurrentLesson, and hands it the events of
// buttons and battles:
//
//   executor.CurrentLesson = std::make_shared<Lesson>(recID, "tea");
//   executor.CurrentLesson->BeginRound(0, Lesson::RunningMode::normalMode);
//
// Faults of its file are logged, and end the list of commands in which they stand.
class Lesson : public engine::Object {
 public:
  using ActionEvent = DataModel::ActionEvent;
  enum class RunningMode { unassign, normalMode, continueMode, storyMode, debugStoryMode };
  enum class RoundExecState { unassign, wait4Trigger, runB4CMD, wait4Action, recvAction, runA4CMD };

  Lesson() = default;  // without rounds
  Lesson(int progressRecID, const std::string& suffix);

  void BeginRound(int index, RunningMode mode);
  void BeginRoundFromRecState(int state);  // goes on behind the round that has reached it
  void NextRound();                        // once the conversation stands still
  void EndLesson();                        // waits for nothing any more
  void TryRecoverPreviousBGM();
  void WaitForSecAndExeAfterTriggerCmd(int sec);
  void MarkPassed() const;
  void doInterrupt();
  void cancelInterrupt() { NextRound(); }

  // What it waits for
  bool GetIsWait4SpecifiedAction(ActionEvent action);
  bool IsValidButtonExObj(Ref<ButtonEx> button) const;
  void OnBtnUIEvt(const Event::BtnUIEvent& evt);
  void OnCombatEvt(const Event::ResponsiveEvent& evt);

  // For the button that skips a story
  int FindConversationEndRound() const;  // -1: none
  void TryExecSkipActionOnEndRound(int index) { ExecSkipActions(index); }
  void ExecSkipActions(int index);

  // What the server has not learned yet; null: nothing. It travels with the next request.
  const RecPointPrepareInfo* GetCurrRecPointPrepareInfo() const {
    return recPointPrepareInfo ? &*recPointPrepareInfo : nullptr;
  }
  void ClearCurrRecPointPrepareInfo() { recPointPrepareInfo.reset(); }
  void PushRecPointIfWin(int state) const;  // at once

  int GetCurrRoundNum() const { return currRoundNum_; }
  RunningMode GetRunningMode() const { return currRunningMode_; }
  RoundExecState GetRoundState() const { return currRoundState_; }
  bool GetIsStory() const { return isStory_; }
  static Ref<SceneObject> CurrTrigger();
  static std::string CurrTriggerName();

  DataModel::LessonSettingData data;
  std::optional<RecPointPrepareInfo> recPointPrepareInfo;

 private:
  using Commands = std::vector<DataModel::GuideCMD>;

  void StartMusic();
  const DataModel::RoundInfo* CurrentRound() const;
  void MoveOn();
  void EnterRound(int index);
  void EnterPlannedRound();
  bool RunCommands(const Commands& commands);  // up to the first that fails
  void RunB4Cmd();
  void RunA4Cmd(int round);
  void WaitInteractiveAction();
  void PrepareRecPoint();
  void SendRecPoint();

  static engine::Routine WaitForTrigger(Ref<Lesson> lesson, int round);
  static engine::Routine MoveOnWhenStill(Ref<Lesson> lesson);
  static engine::Routine RunA4CmdLater(Ref<Lesson> lesson, int seconds);

  int recID_ = -1;
  int currRoundNum_ = -1;
  RunningMode currRunningMode_ = RunningMode::unassign;
  RoundExecState currRoundState_ = RoundExecState::unassign;
  ActionEvent waitActionEvnt_{};
  std::map<int, int> playerActionDict_;                       // rounds by the id of the awaited button's object
  std::map<Event::ResponsiveEvtType, int> combatActionDict_;  // and by the awaited event
  std::vector<int> continuePlayPlanList_;                     // the rounds on the way to where a lesson goes on
  size_t continuePlayPlanIndex_ = 0;
  bool isStory_ = false, delayNextRoundTask_ = false;
  int64_t previousBGM_ = 0;
};

}  // namespace Content
}  // namespace Tolvane::Mirel::Guide
