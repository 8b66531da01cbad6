// How a movement spreads over its time.
#pragma once

namespace engine {

enum class Ease {
  Linear,
  InQuad,
  OutQuad,
  InOutQuad,
  InSine,
  OutSine,
  InOutSine,
  OutCubic,
  OutQuart,
  OutBack,
  OutBounce
};

float Eased(Ease ease, float share);  // share of the time, 0..1, to share of the way; OutBack goes beyond 1

}  // namespace engine
