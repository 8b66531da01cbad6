// What scripts do over many frames: StartTask(f) runs f to its first Wait, then in the Calls phase of each frame.
#pragma once

#include <cstddef>
#include <vector>

struct lua_State;

namespace engine {

class LuaState;
struct LuaStates : std::vector<LuaState*> {};  // a service: all that are open

class LuaTasks {
 public:
  static void StepAll();  // of all states

  void Open(lua_State* lua);  // StartTask, Wait and WaitFrames
  void Step(lua_State* lua);

 private:
  struct Task {
    lua_State* thread;  // null: ended
    int number;         // keeps it in Lua's registry
    int frame;          // the first in which it may go on
    double until;       // game time
  };
  static int Start(lua_State* lua);
  void Resume(lua_State* lua, size_t index, int arguments);

  std::vector<Task> tasks_;  // in order of starting
};

}  // namespace engine
