// The shared host of the interface's routines and end-of-frame actions. They go on while the panel that asked is
// hidden.
#pragma once

#include <vector>

#include "core/Function.h"

namespace Tolvane {

class UIEffectControl : public engine::Component {
 public:
  static UIEffectControl& GetInstance();  // created on first use in each scene

  engine::RoutineHandle StartCoroutineEx(engine::Routine routine) { return StartRoutine(std::move(routine)); }
  engine::RoutineHandle StartCoroutineEx(float delay, Function onComplete);  // game time; 0 is the next frame
  void StopCoroutineEx(engine::RoutineHandle routine) { routine.Stop(); }

  void CallEndOfFrameOnce(Function action);  // an action that is queued already is not queued again
  void CancelEndOfFrame(const Function& action);

  static void Describe(engine::TypeInfo<UIEffectControl>& type);

 private:
  static engine::Routine CallStartCoroutine(float delay, Function onComplete);
  engine::Routine RunAtEndOfFrame();

  static Ref<UIEffectControl> current_;
  std::vector<Function> callEndOfFrameList_;
  engine::RoutineHandle endOfFrame_;
};

}  // namespace Tolvane
