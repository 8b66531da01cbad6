// The easing of the tutorial's animations.
#pragma once

#include <cmath>

namespace Tolvane::Mirel::Guide {

struct GuideAnimUtil {
  static constexpr float kStep = 0.033f;  // seconds that an animation advances in a frame, however long that is

  // Rises fast, half as a quarter of a circle and half evenly. Takes and returns 0 to 1.
  static float QuickFadeIn4LerpRatio(float lerpT) {
    if (lerpT <= 0 || lerpT >= 1) return lerpT;
    const float left = 1 - lerpT;
    return (std::sqrt(1 - left * left) + lerpT) / 2;
  }
};

}  // namespace Tolvane::Mirel::Guide
