#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/animation/Animators.h"
#include "engine/animation/ClipPose.h"
#include "engine/core/Log.h"
#include "engine/core/LogOnce.h"
#include "engine/core/Services.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

constexpr double kGrace = 1e-6;  // sums of frames may fall this short of a mark

bool Holds(const AnimatorCondition& condition, const std::vector<int>& parameters) {
  int present = parameters[condition.index];
  switch (condition.test) {
    case AnimatorCondition::Equal:
      return present == condition.value;
    case AnimatorCondition::NotEqual:
      return present != condition.value;
    case AnimatorCondition::Less:
      return present < condition.value;
    case AnimatorCondition::Greater:
      return present > condition.value;
  }
  return false;
}

bool HasMethod(const SceneObject& object, const std::string& method) {
  return std::ranges::any_of(object.Components(), [&](const Ref<Component>& component) {
    const Type* type = TypeRegistry::Instance().Of(typeid(*component));
    const TypeMember* member = type ? type->Find(method) : nullptr;
    return member && member->IsMethod();
  });
}

}  // namespace

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::SetController(Asset<AnimatorController> controller) {
  controller_ = std::move(controller);
  Rebind();
}

void Animator::SetSpeed(float speed) { speed_ = speed > 0 ? speed : 0; }

void Animator::Play(std::string_view state, int layer, float from) { CrossFade(state, 0, layer, from); }

void Animator::CrossFade(std::string_view state, float fade, int layer, float from) {
  if (!Prepare()) return;
  int index = controller_->FindState(state);
  if (index < 0) return LogOnce("animator {}: unknown state \"{}\"", controller_->Name(), state);
  Enter(index, from, fade);
}

bool Animator::HasState(std::string_view state) const { return controller_ && controller_->FindState(state) >= 0; }

const std::string& Animator::State() const {
  static const std::string none;
  return state_ < 0 ? none : controller_->States()[state_].name;
}

float Animator::Position() const {
  if (state_ < 0) return 0;
  double length = Clip() ? Clip()->Length() : 0;
  return length > 0 ? static_cast<float>(time_ / length) : 1;
}

int Animator::GetInt(std::string_view parameter) const {
  int index = controller_ ? controller_->FindParameter(parameter) : -1;
  return index < 0 ? 0 : parameters_[index];
}

void Animator::SetInt(std::string_view parameter, int value) {
  if (!controller_) return;
  int index = controller_->FindParameter(parameter);
  if (index < 0) return LogOnce("animator {}: unknown parameter \"{}\"", controller_->Name(), parameter);
  parameters_[index] = value;
}

void Animator::Rebind() {
  parameters_.clear();
  poses_.clear();
  knownMethods_.clear();
  if (controller_) {
    for (const AnimatorParameter& parameter : controller_->Parameters()) parameters_.push_back(parameter.value);
    poses_.resize(controller_->States().size());
  }
  Enter(ready_ && controller_ ? controller_->Start() : -1, 0, 0);
}

void Animator::Advance(float seconds) {
  if (!Prepare()) return;
  if (seconds > 0)
    Step(seconds);
  else
    ShowPose();
}

void Animator::OnEnable() {
  Prepare();
  if (started_) Services::Get<Animators>().Add(*this);
}

void Animator::Start() {
  started_ = true;
  Services::Get<Animators>().Add(*this);
}

void Animator::OnDisable() {
  ready_ = false;
  if (Owner() && !Owner()->ActiveInHierarchy()) FireEnd();
}

// Others may play a state before OnEnable has come here, or when the object is hidden and OnDisable has not.
bool Animator::Prepare() {
  if (!ActiveAndEnabled()) return false;
  if (!ready_) {
    ready_ = true;
    Enter(controller_ ? controller_->Start() : -1, 0, 0);
  }
  return controller_ != nullptr;
}

void Animator::Enter(int state, float from, float fade) {
  ++play_;
  state_ = state;
  told_ = state < 0;
  poseDue_ = state >= 0;
  endDue_ = false;
  if (state < 0) return;

  std::shared_ptr<ClipPose>& pose = poses_[state];
  if (!pose && Clip()) pose = std::make_shared<ClipPose>(Clip(), Owner());
  if (pose) pose->Begin();

  double length = Clip() ? Clip()->Length() : 0;
  time_ = std::clamp(from, 0.0f, 1.0f) * length;
  fade_ = std::max(fade, 0.0f) * length;
  faded_ = 0;
  pass_ = 0;
  nextMark_ = 0;
  if (!Clip()) return;
  while (nextMark_ < Clip()->Events().size() && Clip()->Events()[nextMark_].time < time_ - kGrace) ++nextMark_;
  endDue_ = !Clip()->Looping() && !Clip()->EndMethods().empty();
}

// The pose, the marks, then the ways to other states.
void Animator::Step(double seconds) {
  TellState();
  if (!ready_ || state_ < 0) return;

  double moved = seconds * speed_ * controller_->States()[state_].speed;
  double length = Clip() ? Clip()->Length() : 0;
  constexpr double kMostPasses = 100;  // of a loop in one frame, whatever its speed
  if (length > 0 && Clip()->Looping()) moved = std::min(moved, kMostPasses * length);
  double before = time_;
  if (moved > 0) {
    time_ += moved;
    faded_ += moved;
    if (!(Clip() && Clip()->Looping()) && time_ + kGrace >= length) time_ = length;
  }
  int play = play_;
  if (poseDue_ || time_ != before || (fade_ > 0 && moved > 0)) ShowPose();  // at rest it leaves its parts alone
  if (moved > 0 && play == play_ && ready_) FireMarks();
  if (play == play_ && ready_) FollowTransitions();
  TellState();
}

void Animator::ShowPose() {
  poseDue_ = false;
  if (state_ < 0 || !poses_[state_]) return;
  double length = Clip()->Length();
  double share = fade_ > 0 ? faded_ / fade_ : 1;
  if (share >= 1) fade_ = 0;
  auto pose = poses_[state_];  // setters may run anything
  pose->Show(static_cast<float>(Clip()->Looping() ? std::fmod(time_, length) : time_), static_cast<float>(share));
}

void Animator::FireMarks() {
  Asset<AnimationClip> clip = Clip();
  if (!clip) return;
  int play = play_;
  while (true) {
    double passed = pass_ * static_cast<double>(clip->Length());
    double within = time_ - passed + kGrace;
    while (nextMark_ < clip->Events().size() && clip->Events()[nextMark_].time <= within) {
      size_t mark = nextMark_++;
      if (!fireEvents_) continue;
      Call(*clip, clip->Events()[mark].method, clip->Arguments(mark));
      if (play != play_ || !ready_) return;
      if (speed_ > 0) continue;
      time_ = passed + clip->Events()[mark].time;  // held here: what is behind it waits
      return ShowPose();
    }
    if (within < clip->Length()) return;
    if (!clip->Looping()) return FireEnd();
    ++pass_;
    nextMark_ = 0;
  }
}

void Animator::FireEnd() {
  if (!endDue_) return;
  endDue_ = false;
  if (!fireEvents_) return;
  Asset<AnimationClip> clip = Clip();
  for (const std::string& method : clip->EndMethods()) Call(*clip, method, {});
}

void Animator::FollowTransitions() {
  double length = Clip() ? Clip()->Length() : 0;
  auto open = [&](const AnimatorTransition& way) {
    bool reached = length <= 0 || time_ + kGrace >= way.after * length;
    return reached &&
           std::ranges::all_of(way.when, [&](const auto& condition) { return Holds(condition, parameters_); });
  };
  for (const AnimatorTransition& way : controller_->States()[state_].next) {
    if (open(way)) return Enter(way.state, 0, way.fade);
  }
  for (const AnimatorTransition& way : controller_->FromAny()) {
    if (way.state != state_ && open(way)) return Enter(way.state, 0, way.fade);
  }
}

void Animator::TellState() {
  if (told_) return;
  told_ = true;
  std::string name = State();
  OnState.CallGuarded(name);
}

void Animator::Call(const AnimationClip& clip, const std::string& method, const std::vector<Value>& args) {
  Ref<SceneObject> owner = Owner();
  if (!owner) return;
  if (std::ranges::find(knownMethods_, &method) == knownMethods_.end()) {
    knownMethods_.push_back(&method);
    if (!HasMethod(*owner, method))
      LogOnce("animation clip {}: {} has no method \"{}\"", clip.Name(), owner->Name(), method);
  }
  try {
    owner->SendMessage(method, args);
  } catch (...) {
    Log::Caught();
  }
}

const Asset<AnimationClip>& Animator::Clip() const { return controller_->States()[state_].clip; }

void Animator::Describe(TypeInfo<Animator>& type) {
  type.Property("controller", &Animator::Controller, &Animator::SetController)
      .Property("speed", &Animator::Speed, &Animator::SetSpeed);
  type.Property("fireEvents", &Animator::FireEvents, &Animator::SetFireEvents);
  type.Property("rootMotion", &Animator::RootMotion, &Animator::SetRootMotion);
}

}  // namespace engine
