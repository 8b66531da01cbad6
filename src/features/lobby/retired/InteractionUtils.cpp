#include "features/lobby/retired/InteractionUtils.h"

#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiCamera.h"
#include "engine/ui/UiEvents.h"
#include "ui/framework/retired/TimerUtils.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::TimerUtils;

struct SleepState {
  Ref<engine::UiCamera> camera;  // whose input is off
  Ref<TimerUtils> timer;
  bool isSleeping = false;
};

SleepState& State() { return engine::Services::Get<SleepState>(); }

void SetInput(const Ref<engine::UiCamera>& camera, bool on) {
  if (!camera) return;
  camera->SetUseMouse(on);
  camera->SetUseTouch(on);
  camera->SetUseKeys(on);
  camera->SetUseController(on);
}

}  // namespace

bool InteractionUtils::IsSleeping() { return State().isSleeping; }

void InteractionUtils::Sleep(float durtation) {
  SleepState& state = State();
  if (std::exchange(state.isSleeping, true)) return;
  UtilLog::Log("Sleep");
  const Ref<engine::Camera> view = engine::UiEvents::View();
  state.camera = view ? view->Owner()->Get<engine::UiCamera>() : nullptr;
  SetInput(state.camera, false);
  if (!state.timer) state.timer = TimerUtils::GetInstance();
  state.timer->OnComplete = &InteractionUtils::WakeUp;
  state.timer->Start(durtation * 1000.0, 1);
}

void InteractionUtils::WakeUp() {
  SleepState& state = State();
  if (!std::exchange(state.isSleeping, false)) return;
  UtilLog::Log("WakeUp");
  SetInput(state.camera, true);
  if (state.timer) state.timer->Stop();
}

void InteractionUtils::Describe(engine::TypeInfo<InteractionUtils>& type) { STATICS(Sleep, WakeUp); }

}  // namespace Tolvane
