#include "ui/widgets/touch/UIButtonLongPressTick.h"

#include "core/UtilLog.h"

namespace Tolvane {

void UIButtonLongPressTick::ChangeTickFreq(std::vector<int> tpfsArray, std::vector<int> tickNum2NextArray) {
  if (tpfsArray.empty() || tpfsArray.size() != tickNum2NextArray.size()) {
    UtilLog::LogError("调用的 配置 频度有误");
    return;
  }
  tpfsArr = std::move(tpfsArray);
  nextTpfsNeedTickedNumArr = std::move(tickNum2NextArray);
  ResetTimer();
}

void UIButtonLongPressTick::ResetTimer() {
  currFreqIdx = 0;
  tickedNum = tickSum = currTickFrameCounter = 0;
  currTickMaxFrameCounter = tpfsArr.front();
}

void UIButtonLongPressTick::OnPress(bool down) {
  if (down)
    mLongPressStarted = true;
  else
    EndHold();
}

void UIButtonLongPressTick::OnDragOut(Ref<SceneObject>) {
  UtilLog::Log(">> OnMyDragOut ......");
  EndHold();
}

void UIButtonLongPressTick::EndHold() {
  if (!std::exchange(mLongPressStarted, false)) return;
  onTickDone();
  ResetTimer();
}

void UIButtonLongPressTick::OnEnable() {
  mLongPressStarted = false;  // a button that was hidden while it was held has missed its release
  ResetTimer();
}

void UIButtonLongPressTick::Update() {
  if (mLongPressStarted && ++currTickFrameCounter == currTickMaxFrameCounter) Tick();
}

void UIButtonLongPressTick::Tick() {
  const int speed = tpfsArr[currFreqIdx];
  const int amount = speed > 0 ? 1 : -speed;
  tickSum += amount;
  UtilLog::Log("触发>> {} currTickMaxFrameCounter={} currTickFrameCounter={}", tickSum, currTickMaxFrameCounter,
               currTickFrameCounter);
  onTick(amount);

  currTickFrameCounter = 0;
  if (++tickedNum != nextTpfsNeedTickedNumArr[currFreqIdx]) return;
  tickedNum = 0;
  if (currFreqIdx + 1 < tpfsArr.size()) currTickMaxFrameCounter = std::max(tpfsArr[++currFreqIdx], 1);
}

}  // namespace Tolvane
