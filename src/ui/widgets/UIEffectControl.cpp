#include "ui/widgets/UIEffectControl.h"

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

Ref<UIEffectControl> UIEffectControl::current_;

UIEffectControl& UIEffectControl::GetInstance() {
  if (!current_) current_ = SceneObject::Create("[UIEffectControl]")->Add<UIEffectControl>();
  return *current_;
}

engine::RoutineHandle UIEffectControl::StartCoroutineEx(float delay, Function onComplete) {
  return StartRoutine(CallStartCoroutine(delay, std::move(onComplete)));
}

engine::Routine UIEffectControl::CallStartCoroutine(float delay, Function onComplete) {
  co_await engine::Seconds(delay);
  onComplete();
}

void UIEffectControl::CallEndOfFrameOnce(Function action) {
  if (std::ranges::find(callEndOfFrameList_, action) != callEndOfFrameList_.end()) return;
  callEndOfFrameList_.push_back(std::move(action));
  if (!endOfFrame_) endOfFrame_ = StartRoutine(RunAtEndOfFrame());
}

// Emptied in place: the list may be being walked.
void UIEffectControl::CancelEndOfFrame(const Function& action) {
  std::ranges::replace(callEndOfFrameList_, action, Function());
}

// Actions stay listed until all have run, so that each runs once a frame, also one that another has queued.
engine::Routine UIEffectControl::RunAtEndOfFrame() {
  co_await engine::EndOfFrame();
  for (size_t i = 0; i < callEndOfFrameList_.size(); ++i) {
    const Function action = callEndOfFrameList_[i];
    try {
      action();
    } catch (...) {
      UtilLog::LogCaught();
    }
  }
  callEndOfFrameList_.clear();
}

void UIEffectControl::Describe(engine::TypeInfo<UIEffectControl>& type) {
  using Self = UIEffectControl;
  type.Static("GetInstance", +[] { return Ref<Self>(&GetInstance()); });
  METHODS(CallEndOfFrameOnce, CancelEndOfFrame);
}

}  // namespace Tolvane
