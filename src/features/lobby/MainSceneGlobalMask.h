// Covers the first, slow opening of a large screen.
#pragma once

#include "engine/tasks/Routine.h"
#include "ui/framework/screens/UISceneState.h"

namespace Tolvane {

class TransitionMaskAnimCtrl;

class MainSceneGlobalMask : public engine::Component {
 public:
  static inline Ref<MainSceneGlobalMask> current;  // the latest one

  // Closes the wipe, changes to the screen behind it, and opens it again. Its object must be active. A second call
  // during a run only names another screen. If the screen cannot be shown, the player is back where he was.
  engine::Routine TryMaskScene(Mirel::View::UIFrame::UISceneStatePtr sceneState);

  void Awake() override;

 private:
  engine::Routine ChangeScreen();

  Mirel::View::UIFrame::UISceneStatePtr target_;  // while a run goes on
  Mirel::View::UIFrame::UISceneStatePtr origin_;  // on which the target was asked for
  bool isStarted_ = false;                        // the change to the target has been requested
  engine::RoutineHandle opening_;
};

}  // namespace Tolvane
