#include "engine/time/Time.h"

#include <algorithm>
#include <ctime>

#include "engine/time/Clock.h"
#include "engine/types/TypeInfo.h"

namespace engine {

double Time::Now() { return Clock::Instance().now; }
float Time::Delta() { return Clock::Instance().delta; }
double Time::UnscaledNow() { return Clock::Instance().unscaledNow; }
float Time::UnscaledDelta() { return Clock::Instance().unscaledDelta; }
double Time::Real() { return Clock::Instance().Real(); }
int Time::Frame() { return Clock::Instance().frame; }
float Time::FixedDelta() { return 0.02f; }

float Time::Scale() { return Clock::Instance().scale; }

void Time::SetScale(float scale) {
  constexpr float kFastest = 100;  // a frame must get through the fixed steps that fall due in it
  Clock::Instance().scale = scale > 0 ? std::min(scale, kFastest) : 0;
}

int Time::TargetRate() { return Clock::Instance().targetRate; }
void Time::SetTargetRate(int rate) { Clock::Instance().targetRate = rate > 0 ? rate : 60; }

DateTime Time::Utc() { return Clock::Instance().Utc(); }

DateTime Time::ToLocal(DateTime utc) {
  time_t seconds = utc.Unix();
  tm local{};
  tzset();
  return localtime_r(&seconds, &local) ? utc.AddSeconds(static_cast<double>(local.tm_gmtoff)) : utc;
}

void Time::Describe(TypeInfo<Time>& type) {
  type.Property("Now", &Now, nullptr).Property("Delta", &Delta, nullptr).Property("Frame", &Frame, nullptr);
  type.Property("UnscaledNow", &UnscaledNow, nullptr).Property("UnscaledDelta", &UnscaledDelta, nullptr);
  type.Property("Real", &Real, nullptr).Property("Scale", &Scale, &SetScale);
  type.Property("TargetRate", &TargetRate, &SetTargetRate);
}

}  // namespace engine
