/*
 * Carries tweens through delay, passes and callbacks, and keeps the list that Step walks. Advance
 * spends the time it is given, and Finish hands it unlimited time to reach the end of the present
 * pass. A callback may pause, kill or restart the very tween being advanced, so Advance notes run_
 * at its start and asks GoesOn after onStart and onUpdate. Ended tweens leave the list in
 * DropEnded, after the walk.
 */
#include "engine/tween/TweenRecord.h"

#include <algorithm>
#include <limits>

#include "engine/base/Signal.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

constexpr double kGrace = 1e-6;  // sums of frames may fall this short of a duration

template <class... A>
void Tell(const Delegate<void(A...)>& handler, A... args) {
  try {
    handler(args...);
  } catch (...) {
    LogHandlerError(handler);
  }
}

}  // namespace

double TweenRecord::Advance(double seconds) {
  int run = run_;
  // With a delay of 0.5, of which 0.4 has been waited, a step of 0.3 puts 0.1 into the delay and
  // 0.2 into the first pass.
  double wait = std::min(seconds, delay - waited_);
  if (wait > 0) {
    waited_ += wait;
    seconds -= wait;
  }
  if (waited_ + kGrace < delay) return 0;

  if (!begun_) {
    begun_ = true;
    BeginPass();
    Tell(onStart);
    if (!GoesOn(run)) return seconds;
  }
  while (true) {
    double length = PassSeconds();
    double goal = time_ + seconds + kGrace < length ? time_ + seconds : length;
    double reached = RunTo(time_, goal);
    if (run != run_) return 0;
    seconds -= std::min(seconds, reached - time_);
    time_ = reached;
    if (!GoesOn(run)) return seconds;
    Tell(onUpdate, length > 0 ? static_cast<float>(reached / length) : 1.0f);
    if (!GoesOn(run)) return seconds;
    if (reached < length) return 0;

    ++passes_;
    if (finishing_ || (loops >= 0 && passes_ >= loops)) {
      End();
      return 0;
    }
    time_ = 0;
    BeginPass();
    // Passes without length use up no time, so endless ones would never leave this loop.
    if (length <= 0 && loops < 0) return 0;  // once a step
  }
}

void TweenRecord::End() {
  // The state is settled before the callback, so that a Restart from onComplete is not
  // overwritten.
  if (keep)
    state = Complete;
  else
    Kill();
  Tell(onComplete);
}

bool TweenRecord::GoesOn(int run) const {
  return run == run_ && state == Playing && !Orphaned() && (!whole || whole->state == Playing);
}

void TweenRecord::Finish() {
  if (finishing_) return;
  state = Playing;
  waited_ = delay;
  finishing_ = true;
  // With infinite time the goal is the pass's length, and finishing_ ends the tween there whatever
  // loops says.
  Advance(std::numeric_limits<double>::infinity());
  finishing_ = false;
}

void TweenRecord::Restart(bool withDelay) {
  state = Playing;
  waited_ = withDelay ? 0 : delay;
  begun_ = false;
  Rewind();
}

bool TweenRecord::Moves(Ref<SceneObject> object) const { return hasOwner && owner.Id() == object.Id(); }

void TweenRecord::KillAll(Ref<SceneObject> object) {
  if (Moves(object)) Kill();
}

Tweens::~Tweens() {
  for (auto& tween : tweens_) tween->Kill();
  DropEnded();
}

void Tweens::Step() {
  for (size_t i = 0, count = tweens_.size(); i < count; ++i) {  // those made meanwhile wait for the next step
    // A callback may Add a tween and move the vector's storage, so a copy holds the record.
    auto tween = tweens_[i];
    double seconds = tween->unscaled ? Time::UnscaledDelta() : Time::Delta();
    bool due = tween->state == TweenRecord::Playing && !tween->whole && !tween->Orphaned();
    if (due && seconds > 0) tween->Advance(seconds);
  }
  DropEnded();
}

void Tweens::DropEnded() {
  size_t kept = 0;
  for (auto& tween : tweens_) {
    bool forgotten = tween->state != TweenRecord::Playing && tween.use_count() == 1;  // nobody can start it again
    if (tween->whole || !tween->Alive() || forgotten)
      ended_.push_back(std::move(tween));
    else
      tweens_[kept++].swap(tween);
  }
  tweens_.resize(kept);
  for (auto& tween : ended_) {  // what their callbacks hold may make new tweens on its way out
    if (!tween->whole) tween->DropCallbacks();
  }
  ended_.clear();
}

}  // namespace engine
