// The frame loop's side of time.
#pragma once

#include "engine/base/DateTime.h"

namespace engine {

// What falls due within it is due: thirty steps of 1/30 s are one second.
inline constexpr double kTimeGrace = 1e-6;

class Clock {
 public:
  static Clock& Instance();

  void Set(DateTime utc, bool ofDevice);  // where the clocks begin; those of the device go on by themselves
  void Advance(double seconds);           // one frame
  bool BeginFixedStep();                  // false: none is due any more, and Delta is the frame's again

  double Real() const;
  DateTime Utc() const;

  int frame = 0;
  double now = 0, unscaledNow = 0;
  float delta = 0, unscaledDelta = 0;
  float scale = 1;
  int targetRate = 30;

 private:
  int64_t fixedSteps_ = 0;
  float frameDelta_ = 0;
  DateTime start_;
  bool ofDevice_ = false;
};

}  // namespace engine
