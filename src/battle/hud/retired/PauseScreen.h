// The first HUD's pause button and the screen that it slides in.
#pragma once

#include "battle/hud/retired/HudToggles.h"

namespace Tolvane {

// Its state "off" is the running battle.
class PauseButton : public MutiStateController {
 public:
  static inline Ref<PauseButton> instance;

  void switchToNext() override;
  void createPauser() const;
  void ResetByRestartBtn() { MutiStateController::switchToNext(); }
  void Show() { Owner()->SetActive(true); }
  void Hide() { Owner()->SetActive(false); }

  void Awake() override { instance = this; }
};

// Pauses the battle when it starts, and resumes it when it has slid out.
class PauseScreen : public engine::Component {
 public:
  static inline Ref<PauseScreen> pauseScreen;  // the open one

  float animaStep() const { return animaStep_; }  // 0 is closed, 100 open
  void SetAnimaStep(float step);
  void Pause();
  void Resume();

  void ResumeClick();  // starts closing, once it is open far enough
  void ClickMusic();   // mutes music and sound without storing the volumes
  void ClickReset();   // retired: closes the screen and leaves the battle paused
  void ClickExit() { messageBoxPanel->SetActive(true); }
  void cancelMessageBox() { messageBoxPanel->SetActive(false); }
  void reallyExit();  // restarts the level
  void OnRuntimeDebugSelectionChanged();

  Ref<engine::Sprite> soundIcon;
  Ref<SceneObject> messageBoxPanel, debugPanel;
  std::vector<Ref<SceneObject>> anis;  // the backdrop, then the parts that slide

  void Awake() override;
  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<PauseScreen>& type);

 private:
  bool isMute_ = false;
  float animaStep_ = 0;
  float state_ = 1;  // 1 opening, 0 still, -1 closing
  std::vector<Vec3> posList_;
};

}  // namespace Tolvane
