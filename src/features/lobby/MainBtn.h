// A button of the main menu: it brightens and swells while it is pressed.
#pragma once

#include "ui/framework/buttons/PressButtons.h"

namespace Tolvane {

class MainBtn : public HoldableButton {
 public:
  void SetState(State state, bool instant) override;
  // Both remove the colour tween that has just finished.
  void pressOn();
  void pressOff() { pressOn(); }

  Ref<engine::Sprite> background;

  static void Describe(engine::TypeInfo<MainBtn>& type);

 private:
  void TweenTo(Color color, float scale, float seconds, void (MainBtn::*finished)());
};

}  // namespace Tolvane
