// Windows for developers, written directly with Dear ImGui. A window adds its handler in OnEnable and removes it in
// OnDisable; without any handler the library is not touched.
#pragma once

#include "engine/base/Signal.h"

union SDL_Event;

namespace engine {

struct DevGui {
  static Signal<>& OnDraw();                 // once for each picture, above the interface
  static bool Take(const SDL_Event& event);  // true if a window wants it: the game must not see it
};

}  // namespace engine
