// The picture's side of the developer windows.
#pragma once

namespace engine {

struct DevGuiSystem {
  static void Run();    // the handlers; headless too
  static void Paint();  // what they left, into what is drawn at the moment
};

}  // namespace engine
