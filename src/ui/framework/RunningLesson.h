// What a running lesson leaves to the player, for the buttons, windows and battles below it.
#pragma once

namespace Tolvane {

class ButtonEx;

// GuideLessonExecutor implements it, and puts itself here when it is made.
class RunningLesson {
 public:
  static inline Ref<RunningLesson> executor;  // null before the first lesson
  // Returns null while no lesson runs.
  static RunningLesson* Get() { return executor && executor->isRunning() ? executor.Get() : nullptr; }

  virtual bool isRunning() const = 0;
  virtual bool IsEndLessonFinished() const = 0;  // false while one is being closed

  // What the player may touch
  virtual bool IsTriggerReady() const = 0;                          // the awaited control has been found
  virtual bool IsCurrTriggerAsButtonEx() const = 0;                 // the awaited control is a button
  virtual bool IsValidButtonExObj(Ref<ButtonEx> button) const = 0;  // it is this one
  // The control lies in a window that has opened over the lesson, such as a question. That is answered first.
  virtual bool IsOverTriggerObj(const Ref<SceneObject>& control) const = 0;
  // A tap on the awaited button first completes the text that is being written. Returns whether there was any.
  virtual bool CompletesText() const = 0;

  // The end
  virtual void TryEndLessonOnInterrupted() = 0;  // its battle has ended or restarts, or the whole game does
  virtual void StopLessonTree() = 0;             // its battle is left

 protected:
  ~RunningLesson() = default;
};

}  // namespace Tolvane
