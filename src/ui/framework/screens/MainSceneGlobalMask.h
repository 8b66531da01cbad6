// Covers the first, slow opening of a large screen.
#pragma once

#include "engine/tasks/Routine.h"
#include "ui/framework/screens/UISceneState.h"

namespace Tolvane {

class TransitionMaskAnimCtrl;

class MainSceneGlobalMask : public engine::Component {
 public:
  static inline Ref<MainSceneGlobalMask> current;  // the latest one

  // Closes the wipe, changes to the screen manager's next screen behind it, and opens it again. Its object must be
  // active. A second call during a run only names another screen.
  engine::Routine TryMaskScene(Mirel::View::UIFrame::UISceneStatePtr sceneState);

  void Awake() override;

 private:
  Mirel::View::UIFrame::UISceneStatePtr target_;  // that is still to be shown
  bool isRunning_ = false;
  engine::RoutineHandle opening_;
};

}  // namespace Tolvane
