// Where this run finds and keeps its files. Set by the program's start or by a test, before anything else runs.
#pragma once

#include <string>

namespace engine {

struct Folders {
  std::string data;        // empty: `data` beside the program
  std::string persistent;  // empty: a folder of the program's name among the user's data
  std::string temporary;   // empty: `temporary` in the persistent folder

  static void Set(const Folders& folders);  // holds until the next Set, also over a restart
  // What writes left behind that a crash or a kill ended, in the persistent and temporary folders. Spares what is
  // younger than an hour: another run may still be writing it.
  static void RemoveHalfWritten();
};

}  // namespace engine
