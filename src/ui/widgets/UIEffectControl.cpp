#include "ui/widgets/UIEffectControl.h"

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

Ref<UIEffectControl> UIEffectControl::current;

UIEffectControl& UIEffectControl::GetInstance() {
  if (!current) current = SceneObject::Create("[UIEffectControl]")->Add<UIEffectControl>();
  return *current;
}

engine::RoutineHandle UIEffectControl::StartCoroutineEx(float delay, Function onComplete) {
  return StartRoutine(CallStartCoroutine(delay, std::move(onComplete)));
}

engine::Routine UIEffectControl::CallStartCoroutine(float delay, Function onComplete) {
  co_await engine::Seconds(delay);
  onComplete();
}

void UIEffectControl::CallEndOfFrameOnce(Function action) {
  if (std::ranges::find(callEndOfFrameList, action) != callEndOfFrameList.end()) return;
  callEndOfFrameList.push_back(std::move(action));
  if (!endOfFrame_) endOfFrame_ = StartRoutine(RunAtEndOfFrame());
}

// Emptied in place: the list may be being walked.
void UIEffectControl::CancelEndOfFrame(const Function& action) {
  std::ranges::replace(callEndOfFrameList, action, Function());
}

// Actions stay listed until all have run, so that each runs once a frame, also one that another has queued.
engine::Routine UIEffectControl::RunAtEndOfFrame() {
  co_await engine::EndOfFrame();
  for (size_t i = 0; i < callEndOfFrameList.size(); ++i) {
    const Function action = callEndOfFrameList[i];
    try {
      action();
    } catch (...) {
      UtilLog::LogCaught();
    }
  }
  callEndOfFrameList.clear();
}

void UIEffectControl::Describe(engine::TypeInfo<UIEffectControl>& type) {
  using Self = UIEffectControl;
  type.Static("GetInstance", +[] { return Ref<Self>(&GetInstance()); });
  METHODS(CallEndOfFrameOnce, CancelEndOfFrame);
}

}  // namespace Tolvane
