// The program itself: command line, window and the loop that drives the world by the clock.
#pragma once

#include <string>

namespace engine {

template <class T>
class TypeInfo;
class TypeRegistry;
class World;

struct App {
  // Returns the process's exit code. `types` registers the game's types; `begin` loads the first scene, again after
  // each restart.
  static int Run(int argc, char** argv, void (*types)(TypeRegistry&), void (*begin)(World&));

  static void Quit(int code = 0);  // after the frame; closing the window does the same. `code` becomes the exit code
  static void Restart();           // between two frames: a new world, without anything of the old one
  static bool IsDeveloper();       // keys and panels that are not for players are open

  static void Fail(const std::string& reason);  // shows the player why the program cannot go on, and quits

  static void Describe(TypeInfo<App>& type);  // for scripts
};

}  // namespace engine
