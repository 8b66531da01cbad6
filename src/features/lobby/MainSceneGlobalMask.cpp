#include "features/lobby/MainSceneGlobalMask.h"

#include "engine/time/Time.h"
#include "engine/ui/Widget.h"
#include "features/lobby/TransitionMaskAnimCtrl.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/UISceneManager.h"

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
  const bool isRunning = bool(target_);
  target_ = std::move(sceneState);
  origin_ = UISceneManager::getInstance().GetCurrentUISceneState();
  isStarted_ = false;
  if (isRunning) co_return;
  const auto wipe = Owner()->Child(kWipe)->Get<TransitionMaskAnimCtrl>();
  opening_.Stop();
  co_await wipe->ShowAnim();
  for (UISceneStatePtr reached; reached != target_;) {
    reached = target_;
    co_await ChangeScreen();
    co_await engine::Seconds(kSettling);
  }
  target_ = nullptr;
  opening_ = wipe->StartRoutine(wipe->HideAnim());
}

engine::Routine MainSceneGlobalMask::ChangeScreen() {
  constexpr double kPatience = 10;
  auto& screens = UISceneManager::getInstance();
  const double end = engine::Time::UnscaledNow() + kPatience;
  // A change that was made past the wipe holds, since it is the later one.
  const auto isOvertaken = [&] {
    const UISceneStatePtr shown = screens.GetCurrentUISceneState();
    return shown != origin_ && shown != target_;
  };
  while (!isOvertaken() && !screens.CheckSceneIsShow(target_->SceneID)) {
    const bool isRefused = !isStarted_ && !screens.GotoDirect(target_);
    isStarted_ = true;
    if (isRefused || engine::Time::UnscaledNow() > end) {
      engine::Log::Error("the screen {} did not open behind the wipe", static_cast<int>(target_->SceneID));
      co_return screens.ReturnTo(origin_);
    }
    co_await engine::NextFrame();
  }
}

}  // namespace Tolvane
