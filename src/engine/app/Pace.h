// Tells how many steps are due by the clock.
#pragma once

namespace engine {

class Pace {
 public:
  // A slow machine skips pictures, not steps. Beyond five due steps game time falls behind instead.
  int DueSteps(double now, double step);
  double UntilNext(double now) const { return next_ - now; }

 private:
  double next_ = -1;
};

}  // namespace engine
