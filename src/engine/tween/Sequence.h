// Tweens, pauses and calls on one line of time.
#pragma once

#include "engine/tween/Tween.h"

namespace engine {

// It owns its parts: they run on its clock, each with its own easing. Paused inside a callback, it holds all that comes
// later until Play.
class Sequence : public Tween {
 public:
  Sequence();
  Sequence& Append(Tween tween);  // behind everything that is there, like the next two
  Sequence& AppendInterval(float seconds);
  Sequence& AppendCallback(Delegate<void()> call);
  Sequence& Insert(float at, Tween tween);
};

}  // namespace engine
