// One step of a lesson from the player's view: something is shown, he does something, and something follows.
#pragma once

#include <string>
#include <string_view>

#include "features/guide/lesson/GuideTask.h"
#include "ui/framework/buttons/UIBtnType.h"

namespace Tolvane::Mirel::Guide {

namespace DataModel {

// What a round waits for.
enum class ActionEvent {
  none,
  undef,
  onclick,
  ondragfinish,
  onpressed,
  onwin,
  onfinish,
  onunitcall,
  onbegin,
  onguidedrawfinish,
  oncombatfield
};

}  // namespace DataModel

enum class RoundExecMode {
  onlyCMDList,        // runs both lists
  basedOnEvent,       // runs the first, waits for an event of the battle or the draw, and runs the second
  basedOnUserAction,  // waits until its trigger stands still on the screen, runs the first, waits for the player's
                      // action
  skipUserAction      // runs only the second
};

enum class RoundExecState { unassign, wait4Trigger, runB4CMD, wait4Action, runA4CMD };

// The trigger is the button or object that the round is about. Only one round runs at a time, so all share it.
class GuideRound : public GuideTask {
 public:
  using ActionEvent = DataModel::ActionEvent;

  RoundExecMode execMode = RoundExecMode::basedOnUserAction;
  ActionEvent evtType = ActionEvent::onclick;
  UIBtnType triggerType = UIBtnType::screenmask;  // screenmask: a tap anywhere; respevent: an event
  int64_t triggerTypeKey = -1;  // one of a list of buttons, or a code of the battle field; -2 darkens the screen
  GuideTaskList b4cmdList, a4cmdList;
  int recPoint = -1;  // these two only travel with the file
  int allowTriggerDelay = 0;

  std::string triggerID() const;     // its key in the registry of buttons
  bool IsTriggerAsButtonEx() const;  // it waits for what the player does with a button
  RoundExecState GetExecState() const { return execState_; }
  ActionEvent waitActionEvnt() const { return waitActionEvnt_; }  // none: it waits for nothing now

  void EndWaitAction();              // it has come
  void SetExecModeAsOnlyRunA4Cmd();  // for this run, also in the middle of it
  void CloseRecvPlayerAction() { waitActionEvnt_ = ActionEvent::none; }
  void RoundClear();  // after the lesson

  static Ref<SceneObject> GetCurrTriggerObj();
  static void SetTriggerObjNull();
  static bool IsTriggerObjValid() { return static_cast<bool>(GetCurrTriggerObj()); }
  // What has come over the lesson, such as a reward or a question, is answered first.
  static bool IsOverTriggerObj(const Ref<SceneObject>& control);
  static Vec3 GetCurrTriggerObjRelativeLocalPos();  // in the units of the interface's root
  // Holds the object once it is registered; true from the fourth step on if it has not moved.
  static bool IsCatchStableTriggerObj(const std::string& triggerID);
  static bool IsTriggerObjStable();

  void B4CmdAddAction(std::unique_ptr<GuideTask> task) { b4cmdList.AddAction(std::move(task)); }
  void A4CmdAddAction(std::unique_ptr<GuideTask> task) { a4cmdList.AddAction(std::move(task)); }
  std::string Info() const override;

  void OnExecute() override;
  void OnUpdate() override;
  void OnStop() override;
  static void Describe(engine::TypeInfo<GuideRound>& type);

 private:
  static constexpr int kPatience = 900;  // steps, so half a minute

  GuideLessonTree& Tree() const { return *lessonTree(); }
  void TakeLists();
  bool IsDone(GuideTaskList& list);
  void Search4Trigger();
  void BeginWaitAction();
  void WaitAction();
  std::string BindAction();  // Returns why it cannot wait, or an empty text.
  void BindTriggerObj();
  void RunA4Cmd();
  void WaitForPlayer();
  Ref<SceneObject> Question() const;
  static void StepAsideFor(const Ref<SceneObject>& window);  // null: it comes back
  void WaitForLost(bool isUnderWay, std::string_view what, int patience = kPatience);
  void LogFault(std::string_view fault) const;

  RoundExecMode execRuntimeMode_ = RoundExecMode::basedOnUserAction;
  RoundExecState execState_ = RoundExecState::unassign;
  ActionEvent waitActionEvnt_ = ActionEvent::none;
  std::string triggerID_;
  bool isA4CmdRunning_ = false;
  int failures_ = 0;   // of a list, in a row
  int idleSteps_ = 0;  // in which nothing could bring what it waits for
};

}  // namespace Tolvane::Mirel::Guide
