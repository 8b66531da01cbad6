// Plays a unit's animations at the unit's speeds, and fires their frame events from the table ViewFI.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "battle/fx/AnimatorState.h"
#include "config/RowTypes.h"

namespace Tolvane {

class AniEvent;
class MngrDataValue;

// Frame events count 30 frames a second of animation time, from the last play. They drive casts, so they depend neither
// on the clips nor on drawing; the clips' own events are switched off. Without an animator nothing happens.
class AnimatorController : public engine::Component {
 public:
  static constexpr std::string_view S_STATE = "state";  // the animator's integer parameter

  void Awake() override { FakeStart(); }
  void Start() override { FakeStart(); }
  void Update() override { eventFI(engine::Time::Delta()); }
  void FakeStart();  // sets the model up, once it has an animator

  void PlayAnima(std::string_view anima, float time = 0);                   // from that share of its length
  void ReplayAnima(std::string_view anima, bool immediately2play = false);  // false: a running one only gets its speed
  void SetAnimatorState(int state);                                         // a code of AnimatorState
  void FreePlay();                    // leaves the animator to its own transitions
  void SetSpeedStandard(float rate);  // of the move animations

  const std::string& animLabel() const;  // the animation that was started last
  bool IsPlaying(std::string_view anima) const;
  void SetAnimLabel(std::string_view anima);
  void ResetFI(std::string_view anima);  // counts the frames of that animation from 1
  bool HasEventsLeft() const;            // of the running animation

  static void Describe(engine::TypeInfo<AnimatorController>& type);

  float animMoveRate = 1;

 private:
  MngrDataValue& Speeds() const;
  void ApplySpeed(std::string_view anima);
  void eventFI(float seconds);
  void doneFI();

  Ref<engine::Animator> animator_;
  Ref<AniEvent> aniEvent_;
  bool isFirst_ = true;  // nothing has been played: the first state appears without blending

  std::span<const TypeCsvViewFI* const> events_;  // of the running animation
  int frame_ = 1;
  float frameShare_ = 0;  // how much of that frame has passed
  bool isFrameFired_ = false;
};

}  // namespace Tolvane
