#include "engine/time/Clock.h"

#include <time.h>

#include <algorithm>
#include <chrono>

#include "engine/core/Services.h"
#include "engine/time/Time.h"

namespace engine {

// Unlike std::chrono::steady_clock it goes on while the computer sleeps.
static double SinceBoot() {
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

const double kBegan = SinceBoot();  // of the process: a restart does not set it back

Clock& Clock::Instance() { return Services::Get<Clock>(); }

void Clock::Set(DateTime utc, bool ofDevice) {
  start_ = utc;
  ofDevice_ = ofDevice;
}

void Clock::Advance(double seconds) {
  ++frame;
  unscaledDelta = static_cast<float>(seconds);
  delta = frameDelta_ = static_cast<float>(seconds * scale);
  unscaledNow += seconds;
  now += seconds * scale;
}

bool Clock::BeginFixedStep() {
  bool due = static_cast<double>(fixedSteps_ + 1) / 50 <= now + kTimeGrace;
  if (due) ++fixedSteps_;
  delta = due ? Time::FixedDelta() : frameDelta_;
  return due;
}

double Clock::Real() const {
  if (!ofDevice_) return unscaledNow;
  return SinceBoot() - kBegan;
}

DateTime Clock::Utc() const {
  if (!ofDevice_) return start_.AddSeconds(unscaledNow);
  auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
  int64_t ticks =
      std::chrono::duration_cast<std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>>(sinceEpoch).count();
  return {DateTime::FromUnix(0).ticks + ticks};
}

}  // namespace engine
