#include "battle/hud/retired/PauseScreen.h"

#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "battle/hud/HudWindow.h"
#include "battle/hud/LogView.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/units/DebugBattleCacheData.h"
#include "battle/units/Hierarchy.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Toggle.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::Audio::AudioManager;

constexpr float kOpenStep = 100;

}  // namespace

// PauseButton

void PauseButton::switchToNext() {
  const bool isRunning = current >= 0 && current < std::ssize(States) && States[current] == "off";
  if (isRunning && PauseScreen::pauseScreen) return;
  if (isRunning) {
    createPauser();
    AudioManager::PauseCurrentBgm();
    return MutiStateController::switchToNext();
  }
  if (PauseScreen::pauseScreen)
    PauseScreen::pauseScreen->ResumeClick();
  else
    MutiStateController::switchToNext();
  AudioManager::ResumeCurrentBgm();
}

void PauseButton::createPauser() const {
  const Ref<SceneObject> source =
      AssetsManager::LoadResources("UI/Prefab/pause_screen", AssetsManager::AssetsType::UIPrefab);
  if (source && Hierarchy::TempUILayer()) engine::AddChild(Hierarchy::TempUILayer(), source);
}

// PauseScreen

void PauseScreen::Awake() {
  pauseScreen = this;
  if (!debugPanel) return;
  UtilLog::Log("Debug.isDebugBuild ={}", engine::App::IsDeveloper() ? "True" : "False");
  debugPanel->SetActive(engine::App::IsDeveloper());
}

void PauseScreen::Start() {
  for (const Ref<SceneObject>& part : anis) posList_.push_back(Hud::PositionOf(part));
  SetAnimaStep(0);
  Pause();
}

void PauseScreen::Update() {
  constexpr float kStepsPerSecond = 250;
  const float step = animaStep_ + state_ * kStepsPerSecond * engine::Time::Delta();
  if (step < 0) return Resume();
  if (step > kOpenStep) state_ = 0;
  SetAnimaStep(std::min(step, kOpenStep));
}

void PauseScreen::SetAnimaStep(float step) {
  constexpr Vec3 kOffsets[] = {{0, 0, 0}, {-100, 0, 0}, {450, 0, 0}, {450, 0, -50}, {450, 0, -100}, {450, 0, -200}};
  constexpr float kBackdropAlpha = 0.66f, kStagger = 0.08f;
  animaStep_ = step;
  const float openness = step / kOpenStep;
  if (!anis.empty() && anis.front())
    Hud::SetAlpha(anis.front()->Get<engine::Sprite>(), std::min(kBackdropAlpha, openness));
  for (size_t i = 0; i < std::min(posList_.size(), std::size(kOffsets)); ++i) {
    const float arrived = std::clamp((openness - kStagger * static_cast<float>(i)) * 2, 0.0f, 1.0f);
    Hud::SetPosition(anis[i], posList_[i] + kOffsets[i] * (1 - arrived));
  }
}

void PauseScreen::Pause() { PausePool::PauseButton(); }

void PauseScreen::Resume() {
  PausePool::ResumeButton();
  pauseScreen = nullptr;
  if (PauseButton::instance) PauseButton::instance->switchToNext();
  engine::Destroy(Owner());
}

void PauseScreen::ResumeClick() {
  constexpr float kLeastStep = 60;
  if (animaStep_ <= kLeastStep) return;
  state_ = -1;
  if (const auto collider = Owner()->Get<engine::Collider>()) collider->SetEnabled(false);
}

void PauseScreen::ClickMusic() {
  isMute_ = !isMute_;
  AudioManager::GetInstance().SetSoundVolume(isMute_ ? 0 : AudioManager::MAX_SOUND_VOL);
  AudioManager::GetInstance().SetMusicVolume(isMute_ ? 0 : AudioManager::MAX_MUSIC_VOL);
  soundIcon->SetSpriteName(isMute_ ? "icon_music1" : "icon_music0");
}

void PauseScreen::ClickReset() {
  if (PauseButton::instance) PauseButton::instance->ResetByRestartBtn();
  UtilLog::LogError("废弃的方法和类");
  engine::Destroy(Owner());
}

void PauseScreen::reallyExit() {
  if (auto* mode = Mirel::Playmode::PlayModeMngr::CurrentMode()) mode->OnCombatRestart();
}

void PauseScreen::OnRuntimeDebugSelectionChanged() {
  const Ref<SceneObject> layer = Hierarchy::TempUILayer();
  if (!engine::Toggle::Current() || !layer) return;
  const bool isOn = engine::Toggle::Current()->Value();
  DebugBattleCacheData::Instance().isShowRuntimeDebugView = isOn;
  UtilLog::Log("RuntimeDebug={}", isOn ? "True" : "False");
  LogView::SetShown(layer, isOn);
}

void PauseScreen::Describe(engine::TypeInfo<PauseScreen>& type) {
  using Self = PauseScreen;
  FIELDS(soundIcon, messageBoxPanel);
  OPTIONALS(debugPanel);
  FIELDS(anis);
  for (const char* name : {"ResumeClick", "ClickPause", "PreRemove"}) type.Method(name, &Self::ResumeClick);
  METHODS(ClickMusic, ClickReset, ClickExit, cancelMessageBox, reallyExit, OnRuntimeDebugSelectionChanged);
}

}  // namespace Tolvane
