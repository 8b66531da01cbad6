// The manager of the interface's root.
// Incomplete: only the screen's size; no root, cameras, ids or template loading.
#pragma once

#include <cmath>

#include "engine/input/Screen.h"

namespace Tolvane {

class MngrUI {
 public:
  // In interface units: the design size, widened or heightened to the screen's aspect.
  static float screenWidth() { return std::max(kDesignWidth, std::ceil(kDesignHeight * Aspect())); }
  static float screenHeight() { return std::max(kDesignHeight, std::ceil(kDesignWidth / Aspect())); }

 private:
  static constexpr float kDesignWidth = 1334, kDesignHeight = 750;
  static float Aspect() { return static_cast<float>(engine::Screen::Width()) / engine::Screen::Height(); }
};

}  // namespace Tolvane
