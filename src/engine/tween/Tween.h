// Moves values over time from code.
#pragma once

#include <memory>
#include <type_traits>

#include "engine/base/Delegate.h"
#include "engine/base/Ref.h"
#include "engine/math/Math.h"
#include "engine/tween/Ease.h"

namespace engine {

class SceneObject;
class UiRect;
struct Curve;
struct TweenRecord;

// A copyable handle; after the end its calls do nothing. A tween takes part from the next tween step on, so its maker
// can still set it up. It runs in scaled time along OutQuad, and ends without callbacks with its object or owner.
class Tween {
 public:
  Tween() = default;  // moves nothing
  template <class T>  // numbers, vectors, Color; whole numbers are rounded
  static Tween Of(T from, T to, float seconds, Delegate<void(std::type_identity_t<T>)> set);
  static Tween Move(Ref<SceneObject> object, Vec3 to, float seconds);
  static Tween LocalMove(Ref<SceneObject> object, Vec3 to, float seconds);
  static Tween Rotate(Ref<SceneObject> object, Vec3 euler, float seconds);  // turns take the shorter way
  static Tween LocalRotate(Ref<SceneObject> object, Vec3 euler, float seconds);
  static Tween Scale(Ref<SceneObject> object, Vec3 to, float seconds);
  static Tween Fade(Ref<UiRect> rect, float to, float seconds);

  Tween& Owner(Ref<Object> owner);
  Tween& By(Ease ease);
  Tween& By(Curve curve);       // share of the way over share of the time
  Tween& Delay(float seconds);  // the start value is read behind it
  Tween& Loops(int count);      // each pass from the start value; -1: for ever
  Tween& Unscaled();
  Tween& Keep();  // may be restarted after its end
  Tween& Held();  // waits for Play

  Tween& OnStart(Delegate<void()> call);
  Tween& OnUpdate(Delegate<void(float)> call);  // with the elapsed share
  Tween& OnComplete(Delegate<void()> call);

  void Play();
  void Pause();
  void Restart(bool withDelay = true);
  void Complete();  // end value and callbacks now
  void Kill();      // neither
  template <class T>
  void ChangeEnd(T to, float seconds = 0);  // from the present value on; 0: as long as before
  bool IsPlaying() const;
  bool IsAlive() const;

  static bool IsMoving(Ref<SceneObject> object);
  static void KillAll(Ref<SceneObject> object);

 protected:
  explicit Tween(std::shared_ptr<TweenRecord> record);
  static const std::shared_ptr<TweenRecord>& RecordOf(const Tween& tween) { return tween.record_; }

 private:
  std::shared_ptr<TweenRecord> record_;
};

}  // namespace engine
