#include "ui/widgets/touch/UIButtonLongPressTick.h"

#include "core/UtilLog.h"

namespace Tolvane {

void UIButtonLongPressTick::ChangeTickFreq(std::vector<int> tpfsArray, std::vector<int> tickNum2NextArray) {
  if (tpfsArray.empty() || tpfsArray.size() != tickNum2NextArray.size()) {
    UtilLog::LogError("调用的 配置 频度有误");
    return;
  }
  tpfsArr_ = std::move(tpfsArray);
  nextTpfsNeedTickedNumArr_ = std::move(tickNum2NextArray);
  ResetTimer();
}

void UIButtonLongPressTick::ResetTimer() {
  currFreqIdx_ = 0;
  tickedNum_ = tickSum_ = currTickFrameCounter_ = 0;
  currTickMaxFrameCounter_ = tpfsArr_.front();
}

void UIButtonLongPressTick::OnPress(bool down) {
  if (down)
    longPressStarted_ = true;
  else
    EndHold();
}

void UIButtonLongPressTick::OnDragOut(Ref<SceneObject>) {
  UtilLog::Log(">> OnMyDragOut ......");
  EndHold();
}

void UIButtonLongPressTick::EndHold() {
  if (!std::exchange(longPressStarted_, false)) return;
  onTickDone();
  ResetTimer();
}

void UIButtonLongPressTick::OnEnable() {
  longPressStarted_ = false;  // a button that was hidden while it was held has missed its release
  ResetTimer();
}

void UIButtonLongPressTick::Update() {
  if (longPressStarted_ && ++currTickFrameCounter_ == currTickMaxFrameCounter_) Tick();
}

void UIButtonLongPressTick::Tick() {
  const int speed = tpfsArr_[currFreqIdx_];
  const int amount = speed > 0 ? 1 : -speed;
  tickSum_ += amount;
  UtilLog::Log("触发>> {} currTickMaxFrameCounter={} currTickFrameCounter={}", tickSum_, currTickMaxFrameCounter_,
               currTickFrameCounter_);
  onTick(amount);

  currTickFrameCounter_ = 0;
  if (++tickedNum_ != nextTpfsNeedTickedNumArr_[currFreqIdx_]) return;
  tickedNum_ = 0;
  if (currFreqIdx_ + 1 < tpfsArr_.size()) currTickMaxFrameCounter_ = std::max(tpfsArr_[++currFreqIdx_], 1);
}

}  // namespace Tolvane
