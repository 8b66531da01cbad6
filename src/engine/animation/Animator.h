// Plays the states of a controller on an object and what is below it.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

namespace engine {

class AnimationClip;
class AnimatorController;
class ClipPose;
struct AnimatorState;
struct AnimatorTransition;

// Begins at the start state whenever it is enabled, and runs on scaled time, seen or not. Marks of the clips call the
// methods of that name on all components of its own object.
class Animator : public Component {
 public:
  Animator();
  ~Animator() override;

  const Asset<AnimatorController>& Controller() const { return controller_; }
  void SetController(Asset<AnimatorController> controller);
  float Speed() const { return speed_; }
  void SetSpeed(float speed);  // 0 holds pose and events
  bool FireEvents() const { return fireEvents_; }
  void SetFireEvents(bool fire) { fireEvents_ = fire; }
  bool RootMotion() const { return rootMotion_; }
  void SetRootMotion(bool on) { rootMotion_ = on; }  // kept for its readers only

  void Play(std::string_view state, int layer = 0, float from = 0);                     // from: share of the state's length
  void CrossFade(std::string_view state, float fade, int layer = 0, float from = 0);    // fade: share of the new state's length
  bool HasState(std::string_view state) const;
  const std::string& State() const;
  float Position() const;  // 0..1, goes on above 1 in loops

  int GetInt(std::string_view parameter) const;
  void SetInt(std::string_view parameter, int value);
  bool GetBool(std::string_view parameter) const;
  void SetBool(std::string_view parameter, bool value);

  void Rebind();                // from the start, with default parameters and the parts looked up anew
  void Advance(float seconds);  // shows the pose now; 0 fires nothing
  bool IsReady() const { return ready_; }  // after OnEnable
  Signal<const std::string&> OnState;      // a state was entered

  void OnEnable() override;
  void Start() override;
  void OnDisable() override;
  static void Describe(TypeInfo<Animator>& type);

 private:
  Asset<AnimatorController> controller_;
  float speed_ = 1;
  bool fireEvents_ = true;
  bool rootMotion_ = false;
  bool ready_ = false;
};

}  // namespace engine
