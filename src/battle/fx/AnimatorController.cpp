#include "battle/fx/AnimatorController.h"

#include <algorithm>

#include "battle/fx/AniEvent.h"
#include "battle/units/MngrData.h"
#include "battle/units/StepOrder.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvViewFI.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/types/TypeInfo.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

constexpr float kFade = 0.06f;  // share of the new state's length
constexpr float kFramesPerSecond = 30;
constexpr float kFrameGrace = 1e-4f;      // sums of steps may fall this short of a frame
constexpr float kMaxFramesPerStep = 300;  // bounds the work at an absurd speed

struct NamedState {
  int code;
  std::string_view name;
};
constexpr NamedState kStates[] = {
#define STATE(constant, code, name) {code, name},
#include "battle/fx/AnimatorStates.inc"
#undef STATE
};

bool CutsIn(std::string_view anima) {
  return MngrDataValue::IsMoveLabel(anima) || anima == AnimatorState::S_STANDBY || anima == AnimatorState::S_FLY_START;
}

// An animator that has not been enabled yet stands in its controller's start state.
bool StandsIn(const engine::Animator& animator, std::string_view state) {
  if (animator.IsReady()) return animator.State() == state;
  return animator.HasState(state) && animator.Controller()->FindState(state) == animator.Controller()->Start();
}

}  // namespace

std::string_view AnimatorStateConverter::AnimaOfState(int state) {
  const auto found = std::ranges::find(kStates, state, &NamedState::code);
  return found == std::end(kStates) ? std::string_view() : found->name;
}

int AnimatorStateConverter::StateOfAnima(std::string_view name) {
  const auto found = std::ranges::find(kStates, name, &NamedState::name);
  return found == std::end(kStates) ? 0 : found->code;
}

// --- Playing

void AnimatorController::FakeStart() {
  if (animator_) return;
  animator_ = Owner()->Get<engine::Animator>();
  if (!animator_) return;
  animator_->SetFireEvents(false);
  aniEvent_ = Owner()->GetOrAdd<AniEvent>();
  aniEvent_->lockAniEvent = true;
  ResetFI(StandsIn(*animator_, AnimatorState::S_SPAWN) ? AnimatorState::S_SPAWN : AnimatorState::S_APPEAR);
}

void AnimatorController::PlayAnima(std::string_view anima, float time) {
  if (!animator_) return;
  if (!anima.empty()) animator_->CrossFade(anima, isFirst_ || CutsIn(anima) ? 0 : kFade, 0, time);
  isFirst_ = false;
  ApplySpeed(anima);
  ResetFI(anima);
}

void AnimatorController::ReplayAnima(std::string_view anima, bool immediately2play) {
  if (immediately2play || animLabel() != anima) return PlayAnima(anima);
  if (animator_) ApplySpeed(anima);
}

void AnimatorController::SetAnimatorState(int state) { ReplayAnima(AnimatorStateConverter::AnimaOfState(state)); }

void AnimatorController::FreePlay() {
  if (animator_) animator_->SetInt(S_STATE, AnimatorState::FREE_PLAY);
}

void AnimatorController::SetSpeedStandard(float rate) {
  animMoveRate = rate;
  Speeds().SetSpeedMoveRate(rate);
}

const std::string& AnimatorController::animLabel() const { return Speeds().animLabel; }
bool AnimatorController::IsPlaying(std::string_view anima) const { return animator_ && StandsIn(*animator_, anima); }
void AnimatorController::SetAnimLabel(std::string_view anima) { Speeds().animLabel = anima; }
MngrDataValue& AnimatorController::Speeds() const { return *MngrData::instance().Item(Owner()); }

void AnimatorController::ApplySpeed(std::string_view anima) {
  const MngrDataValue& speeds = Speeds();
  const bool isMove = MngrDataValue::IsMoveLabel(anima);
  animator_->SetSpeed(isMove ? speeds.speedMoveReal() * speeds.speedMoveRate() : speeds.speedAnimReal());
}

// --- Frame events

void AnimatorController::ResetFI(std::string_view anima) {
  if (!animator_ || !animator_->Controller()) return;
  events_ = GameTables().GetViewFI(animator_->Controller()->Name(), anima);
  frame_ = 1;
  frameShare_ = 0;
  isFrameFired_ = false;
  SetAnimLabel(anima);
}

bool AnimatorController::HasEventsLeft() const {
  return std::ranges::any_of(events_, [this](const TypeCsvViewFI* row) { return row->frame >= frame_; });
}

// A handler may start another animation. That clears `isFrameFired_`, and its first frame fires in the next step.
void AnimatorController::eventFI(float seconds) {
  if (!animator_) return;
  if (!isFrameFired_) doneFI();
  if (!isFrameFired_ || !animator_) return;
  frameShare_ += std::min(animator_->Speed() * seconds * kFramesPerSecond, kMaxFramesPerStep);
  while (frameShare_ >= 1 - kFrameGrace) {
    frameShare_ -= 1;
    ++frame_;
    doneFI();
  }
}

void AnimatorController::doneFI() {
  isFrameFired_ = true;
  const int frame = frame_;
  for (const TypeCsvViewFI* row : std::span(events_)) {
    if (row->frame != frame || !aniEvent_) continue;
    try {
      aniEvent_->OnAniEventFI(row->arg);
    } catch (...) {
      UtilLog::LogCaught();
    }
  }
}

void AnimatorController::Describe(engine::TypeInfo<AnimatorController>& type) {
  type.Order(StepOrder::kAnimationEvents);
  FIELDS(animMoveRate);
}

}  // namespace Tolvane
