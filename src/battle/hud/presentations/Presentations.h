// The short presentations that are laid over a battle: its start, a boss's entrance, and its end.
#pragma once

#include "core/Function.h"
#include "engine/ui/EventList.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

// Names the level's objective. Its clip ends with FinishAnimation.
class GameBeginAnimPanel : public engine::Component {
 public:
  void ShowTask();
  void FinishAnimation() { engine::Destroy(Owner()); }

  Ref<engine::Label> infoLabel;

  void Start() override { ShowTask(); }
  static void Describe(engine::TypeInfo<GameBeginAnimPanel>& type);
};

// The warning banner, which is the same for every boss.
class BossEnter : public Mirel::View::Panel::UIPanelSingle {
 public:
  using UIPanelSingle::ClosePanel;
  using UIPanelSingle::OpenPanel;

  void OpenPanel(int64_t bossID, Function onCloseEvent);  // closes by itself, and then runs the callback
  void ClosePanel() { UIPanelSingle::ClosePanel({}); }

  Ref<SceneObject> effectSourc;  // a template

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<BossEnter>& type);

 private:
  Ref<SceneObject> effect_;
  Function onCloseEvent_;
};

// The victory (child 0) and the defeat (child 1). The play mode waits until this object is gone, so a presentation
// whose clip has not ended it after three seconds ends by itself.
class GameOver : public engine::Component {
 public:
  void ShowClear();
  void ShowFail() { Show(false); }
  void Disactive() { engine::Destroy(Owner()); }

  bool isSuccess = true;

  void Awake() override;
  static void Describe(engine::TypeInfo<GameOver>& type);

 private:
  void Show(bool success);
  void EndOverdue();

  Ref<SceneObject> clearAnimation_, failAnimation_;
};

// Sits beside an animator of GameOver's and receives the end call of its clip.
class FinishGameOver : public engine::Component {
 public:
  void FinishAnimation();

  Ref<Tolvane::GameOver> GameOver;

  static void Describe(engine::TypeInfo<FinishGameOver>& type);
};

// Passes two clip events on to the listed callbacks.
class FlipFinish : public engine::Component {
 public:
  void OnFlipFinishEvent() { onFlipFinish.Execute(); }
  void OnFlipBackFinishEvent() { onFlipBackFinish.Execute(); }

  engine::EventList onFlipFinish, onFlipBackFinish;

  static void Describe(engine::TypeInfo<FlipFinish>& type);
};

}  // namespace Tolvane
