// Points the player at one control: darkness with a hole around it, a pointer and a tip.
// Incomplete: points at nothing.
#pragma once

#include <string>

#include "features/guide/Stage.h"

namespace Tolvane::Mirel::Guide::Content {

// Positions are in the units of the interface's root; offsets move only the pointer and the tip.
class FocusLayer : public engine::Component {
 public:
  struct Region {  // its top left corner and size
    float x = 0, y = 0, w = 0, h = 0;
  };

  void FocusOnUIWidget(Ref<SceneObject> widgetObj, Stage::FocusStyle style, int focusOffsetX, int focusOffsetY) {}
  void FocusOnCollider(Ref<SceneObject> colliderObj, Stage::FocusStyle style, int focusOffsetX, int focusOffsetY) {}
  void ShowTip(const std::string& word, int focusOffsetX, int focusOffsetY) {}
  void Reset() {}

  void SetFocusOnLottery(bool val) { isFocusOnLotteryScene_ = val; }  // targets are seen by the draw scene's camera
  bool GetFocusOnLottery() const { return isFocusOnLotteryScene_; }
  Region ReCaculateWidget(Ref<SceneObject> widgetObj) const { return {}; }

 private:
  bool isFocusOnLotteryScene_ = false;
};

}  // namespace Tolvane::Mirel::Guide::Content
