// What the handles of tweens and sequences stand for.
#pragma once

#include <memory>
#include <vector>

#include "engine/math/Curve.h"
#include "engine/tween/Tween.h"

namespace engine {

using TweenValue = glm::dvec4;  // numbers and vectors fill it from the front

// The course of a tween: delay, passes, callbacks. What moves is up to those that derive from it.
struct TweenRecord {
  enum State { Playing, Paused, Complete, Gone };  // Complete: kept, and may be restarted

  explicit TweenRecord(double seconds) : duration(seconds > 0 ? seconds : 0) {}
  virtual ~TweenRecord() = default;

  State state = Playing;
  TweenRecord* whole = nullptr;  // the sequence that drives it
  bool unscaled = false;
  bool keep = false;
  double duration;
  double delay = 0;
  int loops = 1;  // -1: for ever
  bool hasOwner = false;
  Ref<Object> owner;
  Delegate<void()> onStart, onComplete;
  Delegate<void(float)> onUpdate;

  // Lets time pass. Returns what is left of it if a callback has paused the tween.
  double Advance(double seconds);
  void Finish();  // the rest of this pass now, and no further one
  void Restart(bool withDelay);
  virtual void Kill() {
    state = Gone;
    ++run_;
  }
  virtual void DropCallbacks() {  // they may hold its own handle
    onStart = onComplete = nullptr;
    onUpdate = nullptr;
  }

  bool Alive() const { return state != Gone && !Orphaned(); }
  bool Orphaned() const { return (hasOwner && !owner) || !Lives(); }
  virtual double PassSeconds() const { return duration; }
  // As a part it cannot go on for ever.
  double TotalSeconds() const { return delay + PassSeconds() * (loops > 0 ? loops : 1); }

  virtual void By(Ease) {}  // a sequence has none: its parts have their own
  virtual void By(Curve) {}
  virtual void ChangeEnd(TweenValue, double) {}
  virtual bool Moves(Ref<SceneObject> object) const;
  virtual void KillAll(Ref<SceneObject> object);

 protected:
  virtual bool Lives() const { return true; }  // false once what it moves is destroyed
  virtual void BeginPass() = 0;
  virtual double RunTo(double from, double to) = 0;  // within a pass; returns how far it came

  bool GoesOn(int run) const;  // no callback has held, ended or restarted it since
  int Run() const { return run_; }
  void Rewind() {
    time_ = 0;
    passes_ = 0;
    ++run_;
  }

 private:
  void End();

  int run_ = 0;        // counts up when the course changes, so that whoever is walking it stops
  double waited_ = 0;  // of the delay
  double time_ = 0;    // within the present pass
  int passes_ = 0;
  bool begun_ = false;
  bool finishing_ = false;
};

// All tweens that run or may run again.
class Tweens {
 public:
  ~Tweens();
  void Add(std::shared_ptr<TweenRecord> tween) { tweens_.push_back(std::move(tween)); }
  void Step();
  const std::vector<std::shared_ptr<TweenRecord>>& All() const { return tweens_; }

 private:
  void DropEnded();
  std::vector<std::shared_ptr<TweenRecord>> tweens_, ended_;
};

}  // namespace engine
