// What a running lesson leaves to the player, for the buttons, windows and battles below it.
#pragma once

namespace Tolvane {

class ButtonEx;

// GuideLessonExecutor implements it, and puts itself here when it is made.
class RunningLesson {
 public:
  static inline Ref<RunningLesson> executor;
  static RunningLesson* Get() { return executor && executor->isRunning() ? executor.Get() : nullptr; }  // null: none

  virtual bool isRunning() const = 0;
  virtual bool IsEndLessonFinished() const = 0;
  virtual bool IsOverTriggerObj(const Ref<SceneObject>& control) const = 0;  // in a window that has come over it
  virtual bool IsTriggerReady() const = 0;                                   // its round has found what it waits for
  virtual bool IsCurrTriggerAsButtonEx() const = 0;                          // and that is a button
  virtual bool IsValidButtonExObj(Ref<ButtonEx> button) const = 0;           // this one
  virtual bool CompletesText() const = 0;  // A tap on that button first does so. Returns whether it was needed.

  virtual void TryEndLessonOnInterrupted() = 0;  // its battle has ended or restarts, or the whole game does
  virtual void StopLessonTree() = 0;             // its battle is left

 protected:
  ~RunningLesson() = default;
};

}  // namespace Tolvane
