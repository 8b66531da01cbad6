#include "core/PausePool.h"

#include <utility>
#include <vector>

#include "core/GameApp.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

using Framework::Event::EventEngine;

struct Registration {
  PauseType type = PauseType::None;
  bool isPaused = false;
};

struct Pauses {
  OrderedMap<Ref<IPausedComponent>, Registration> components;
  int skills = 0;
  bool button = false;
};
Pauses& State() { return engine::Services::Get<Pauses>(); }

bool IsCovered(PauseType type) { return State().button || (type == PauseType::SkillAndButton && State().skills > 0); }

// Notifies the component if the pauses in force differ from what it last heard.
void Reconcile(Ref<IPausedComponent> component) {
  Registration* registration = State().components.Find(component);
  if (!registration) return;
  if (!component) return PausePool::removeKey(component);
  const bool pause = IsCovered(registration->type);
  if (std::exchange(registration->isPaused, pause) == pause) return;
  if (pause)
    component->Pause();
  else
    component->Resume();
}

void ReconcileAll() {
  std::vector<Ref<IPausedComponent>> snapshot;  // they may register and remove others
  for (const auto& [component, registration] : State().components) snapshot.push_back(component);
  for (const Ref<IPausedComponent>& component : snapshot) Reconcile(component);
}

void ReconcileClockAndTrees() {
  if (PausePool::DemiPaused()) {
    GameApp::Pause();
    PausePool::PauseBTTree();
  } else {
    GameApp::Resume();
    PausePool::ResumeBTTree();
  }
}

void SetButtonPause(bool paused) {
  State().button = paused;
  engine::AudioMixer::Instance().SetListenerPaused(paused);
}

}  // namespace

void PausePool::AddKey(Ref<IPausedComponent> ip, PauseType pauseType) {
  if (pauseType == PauseType::None) return removeKey(ip);
  State().components[ip].type = pauseType;
  Reconcile(ip);
}

void PausePool::removeKey(Ref<IPausedComponent> ip) { State().components.Erase(ip); }

void PausePool::PauseSkill() {
  if (++State().skills > 1) return;
  ReconcileAll();
  ReconcileClockAndTrees();
  EventEngine::FireEvent(PauseEvent(true, true));
}

void PausePool::ResumeSkill() {
  if (--State().skills > 0) return;
  State().skills = 0;
  ReconcileAll();
  ReconcileClockAndTrees();
  EventEngine::FireEvent(PauseEvent(false, true));
}

void PausePool::PauseButton() {
  SetButtonPause(true);
  ReconcileAll();
  ReconcileClockAndTrees();
  EventEngine::FireEvent(PauseEvent(true, false));
}

void PausePool::ResumeButton() {
  SetButtonPause(false);
  ReconcileAll();
  ReconcileClockAndTrees();
  if (!SkillPaused()) EventEngine::FireEvent(PauseEvent(false, false));
}

void PausePool::Reset() {
  State().components.Clear();
  State().skills = 0;
  if (AllPaused()) SetButtonPause(false);
  ReconcileClockAndTrees();
}

int PausePool::pauseStatus() {
  return (SkillPaused() ? static_cast<int>(PauseType::SkillAndButton) : 0) |
         (AllPaused() ? static_cast<int>(PauseType::OnlyPauseButton) : 0);
}

bool PausePool::DemiPaused() { return SkillPaused() || AllPaused(); }
bool PausePool::AllPaused() { return State().button; }
bool PausePool::SkillPaused() { return State().skills > 0; }

}  // namespace Tolvane
