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
class Value;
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
  void SetSpeed(float speed);  // 0 freezes the pose and its events
  bool FireEvents() const { return fireEvents_; }
  void SetFireEvents(bool fire) { fireEvents_ = fire; }
  bool RootMotion() const { return rootMotion_; }
  void SetRootMotion(bool on) { rootMotion_ = on; }  // stored, without effect

  // The new state is the present one at once; its pose shows in this frame. An inactive object plays nothing.
  void Play(std::string_view state, int layer = 0, float from = 0);  // from: share of the state's length
  // Fade: share of the new state's length.
  void CrossFade(std::string_view state, float fade, int layer = 0, float from = 0);
  bool HasState(std::string_view state) const;
  const std::string& State() const;
  float Position() const;  // 0..1, goes on above 1 in loops

  int GetInt(std::string_view parameter) const;
  void SetInt(std::string_view parameter, int value);
  bool GetBool(std::string_view parameter) const { return GetInt(parameter) != 0; }
  void SetBool(std::string_view parameter, bool value) { SetInt(parameter, value); }

  void Rebind();                           // from the start, with default parameters and the parts looked up anew
  void Advance(float seconds);             // shows the pose now; 0 fires nothing
  bool IsReady() const { return ready_; }  // after OnEnable
  Signal<const std::string&> OnState;      // a state was entered; raised in the animator's next step

  void OnEnable() override;
  void Start() override;
  void OnDisable() override;
  static void Describe(TypeInfo<Animator>& type);

 private:
  friend class Animators;

  void Step(double seconds);
  void ShowPose();
  void FireMarks();
  void FireEnd();
  void FollowTransitions();
  void TellState();
  void Enter(int state, float from, float fade);
  void Call(const AnimationClip& clip, const std::string& method, const std::vector<Value>& args);
  bool Prepare();  // true when it can play
  const Asset<AnimationClip>& Clip() const;

  Asset<AnimatorController> controller_;
  float speed_ = 1;
  bool fireEvents_ = true;
  bool rootMotion_ = false;
  bool ready_ = false;
  bool started_ = false;
  bool listed_ = false;  // among those that step
  std::vector<int> parameters_;
  std::vector<std::shared_ptr<ClipPose>> poses_;  // by state, made when it is first entered
  std::vector<const std::string*> knownMethods_;  // of marks that have fired

  // The present play.
  int state_ = -1;
  int play_ = 0;     // counts up with every play, so that a loop over marks notices
  double time_ = 0;  // in the clip; goes on in loops
  int pass_ = 0;     // of a loop
  size_t nextMark_ = 0;
  bool endDue_ = false;  // its end methods are still to be called
  double fade_ = 0;      // clip time in which the pose of before gives way
  double faded_ = 0;
  bool poseDue_ = false;
  bool told_ = true;
};

}  // namespace engine
