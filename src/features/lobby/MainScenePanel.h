// The root panel of the main screen.
// Incomplete: no template carries it; only what the activity scripts and the player's head view call.
#pragma once

#include "core/UtilLog.h"

namespace Tolvane::Mirel::View::Panel {

class MainScenePanel : public engine::Component {
 public:
  static inline Ref<MainScenePanel> current;

  void OpenDrag() { canDrag = true; }
  void CloseDrag() { canDrag = false; }
  void ActivityRemind(bool isShown) { UtilLog::Log("the activity reminder is {}", isShown ? "on" : "off"); }
  void SetHeroHeadInfo() { UtilLog::Log("the player's head is redrawn"); }
  void PhoneRemind(bool isPlay) { UtilLog::Log("the phone reminder is {}", isPlay ? "on" : "off"); }

  Ref<SceneObject> run;  // the entry of the activities; carries a PositionSync
  Ref<SceneObject> special1ShopBtn;
  Ref<SceneObject> special2ShopBtn;
  bool canDrag = true;

  void Awake() override { current = this; }
};

}  // namespace Tolvane::Mirel::View::Panel
