#include "engine/app/Pace.h"

namespace engine {

constexpr int kMostSteps = 5;

int Pace::DueSteps(double now, double step) {
  if (next_ < 0) next_ = now;
  int due = 0;
  for (; next_ <= now && due < kMostSteps; ++due) next_ += step;
  if (next_ <= now) next_ = now + step;
  return due;
}

}  // namespace engine
