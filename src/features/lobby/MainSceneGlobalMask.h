// Covers the first, slow opening of a large screen.
// Incomplete: has no animation, and the lobby scene has none.
#pragma once

#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {

class MainSceneGlobalMask : public engine::Component {
 public:
  static Ref<MainSceneGlobalMask> GetInstance() { return engine::FindFirst<MainSceneGlobalMask>(); }

  engine::Routine TryMaskScene(Mirel::View::UIFrame::UISceneStatePtr sceneState) {
    Mirel::View::UIFrame::UISceneManager::getInstance().GotoDirect(sceneState);
    MngrAntMethod::instance()->SetRun(true);
    co_return;
  }
};

}  // namespace Tolvane
