// Makes a held button repeat a tick that speeds up.
#pragma once

#include <vector>

#include "engine/ui/UiEvents.h"

namespace Tolvane {

class UIButtonLongPressTick : public engine::Component, public engine::UiHandler {
 public:
  // Replaces the tables of speeds. Tables that are empty or of unequal length are logged and ignored.
  void ChangeTickFreq(std::vector<int> tpfsArray, std::vector<int> tickNum2NextArray);
  void ResetTimer();  // back to the first speed
  void OnLongPressDone(int tick) { onTickDone(); }
  void OnLongPressCancel() { onTickDone(); }

  Delegate<void(int)> onTick;   // receives the tick's amount
  Delegate<void()> onTickDone;  // the hold has ended

  void OnPress(bool down) override;
  void OnDragOut(Ref<SceneObject> dragged) override;
  void OnEnable() override;
  void Update() override;

 private:
  void Tick();
  void EndHold();

  // For each speed: n > 0 ticks by 1 every n frames, any other n by -n in every frame. The first must be positive.
  std::vector<int> tpfsArr_{1, 15, 10, 5, 3, 2, 1, -2, -4, -8};
  // For each speed: the ticks until the next one. The last speed stays.
  std::vector<int> nextTpfsNeedTickedNumArr_{1, 2, 3, 6, 8, 10, 30, 30, 30, -1};
  bool longPressStarted_ = false;
  size_t currFreqIdx_ = 0;
  int currTickFrameCounter_ = 0;
  int currTickMaxFrameCounter_ = 0;
  int tickedNum_ = 0;  // at this speed
  int tickSum_ = 0;
};

}  // namespace Tolvane
