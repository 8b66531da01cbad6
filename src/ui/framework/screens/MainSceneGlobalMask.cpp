#include "ui/framework/screens/MainSceneGlobalMask.h"

#include "engine/ui/Widget.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/screens/TransitionMaskAnimCtrl.h"

namespace Tolvane {

using Mirel::View::UIFrame::UISceneManager;
using Mirel::View::UIFrame::UISceneStatePtr;

void MainSceneGlobalMask::Awake() {
  current = this;
  for (const char* bar : {"TopBlackGound", "ButtomBlackGound"}) {
    const Ref<SceneObject> object = Owner()->FindChild(bar);
    if (object && object->Get<engine::Widget>()) object->Get<engine::Widget>()->SetAlpha(0);
  }
}

engine::Routine MainSceneGlobalMask::TryMaskScene(UISceneStatePtr sceneState) {
  constexpr int kWipe = 2;  // its place among the children
  constexpr float kSettling = 0.2f;
  MngrAntMethod::instance()->SetRun(false);
  target_ = std::move(sceneState);
  if (std::exchange(isRunning_, true)) co_return;
  const auto wipe = Owner()->Child(kWipe)->Get<TransitionMaskAnimCtrl>();
  opening_.Stop();
  co_await wipe->ShowAnim();
  auto& screens = UISceneManager::getInstance();
  while (const UISceneStatePtr target = std::exchange(target_, nullptr)) {
    if (screens.NextUISceneState() == target) screens.GotoDirect(target);  // else a later change was made past the wipe
    co_await engine::Until([&] { return !screens.NextUISceneState() || target_; });
    co_await engine::Seconds(kSettling);
  }
  isRunning_ = false;
  opening_ = wipe->StartRoutine(wipe->HideAnim());
}

}  // namespace Tolvane
