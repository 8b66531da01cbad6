// The picture's side of the developer windows.
#pragma once

namespace engine {

struct DevGuiSystem {
  static void Run();    // the handlers; headless too
  static void Paint();  // draws their output into the current render target
};

}  // namespace engine
