#include "engine/tween/Ease.h"

#include <cmath>
#include <numbers>

namespace engine {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

float Power(float base, int exponent) { return exponent == 0 ? 1 : base * Power(base, exponent - 1); }
float Out(float share, int exponent) { return 1 - Power(1 - share, exponent); }

float OutBack(float share) {
  constexpr float overshoot = 1.70158f;
  float left = share - 1;
  return left * left * ((overshoot + 1) * left + overshoot) + 1;
}

// Four parabolas, each a quarter as high as the one before.
float OutBounce(float share) {
  constexpr float steepness = 7.5625f;
  constexpr struct {
    float end, middle, height;
  } bounces[] = {{1 / 2.75f, 0, 0},
                 {2 / 2.75f, 1.5f / 2.75f, 0.75f},
                 {2.5f / 2.75f, 2.25f / 2.75f, 0.9375f},
                 {2, 2.625f / 2.75f, 0.984375f}};
  for (const auto& bounce : bounces) {
    if (share >= bounce.end) continue;
    float away = share - bounce.middle;
    return steepness * away * away + bounce.height;
  }
  return 1;
}

}  // namespace

float Eased(Ease ease, float share) {
  if (share <= 0) return 0;
  if (share >= 1) return 1;
  switch (ease) {
    case Ease::Linear:
      return share;
    case Ease::InQuad:
      return share * share;
    case Ease::OutQuad:
      return Out(share, 2);
    case Ease::InOutQuad:
      return share < 0.5f ? 2 * share * share : 1 - 2 * Power(1 - share, 2);
    case Ease::InSine:
      return 1 - std::cos(share * kPi / 2);
    case Ease::OutSine:
      return std::sin(share * kPi / 2);
    case Ease::InOutSine:
      return (1 - std::cos(share * kPi)) / 2;
    case Ease::OutCubic:
      return Out(share, 3);
    case Ease::OutQuart:
      return Out(share, 4);
    case Ease::OutBack:
      return OutBack(share);
    case Ease::OutBounce:
      return OutBounce(share);
  }
  return share;
}

}  // namespace engine
