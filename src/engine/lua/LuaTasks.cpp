/*
 * Runs script functions as coroutines that pause themselves with Wait or WaitFrames. A wait yields
 * a mark and a number; Resume reads both from the thread's stack and turns them into the frame and
 * the game time from which Step may go on with the task. Ended tasks stay in the list with a null
 * thread until Step removes them after its loop.
 */
#include "engine/lua/LuaTasks.h"

#include <algorithm>
#include <limits>

#include "engine/core/Services.h"
#include "engine/lua/LuaState.h"
#include "engine/math/Math.h"
#include "engine/time/Clock.h"

namespace engine {
namespace {

char secondsMark, framesMark;  // tell our waits from what else a script yields

template <char* mark>
int Wait(lua_State* lua) {
  double count = luaL_checknumber(lua, 1);
  lua_pushlightuserdata(lua, mark);
  lua_pushnumber(lua, count);
  return lua_yield(lua, 2);
}

}  // namespace

void LuaTasks::Open(lua_State* lua) {
  lua_register(lua, "StartTask", &Bound<&LuaTasks::Start>);
  lua_register(lua, "Wait", &Wait<&secondsMark>);
  lua_register(lua, "WaitFrames", &Wait<&framesMark>);
}

int LuaTasks::Start(lua_State* lua) {
  if (!lua_isfunction(lua, 1)) throw ScriptError("StartTask needs a function");
  int count = lua_gettop(lua);
  lua_State* thread = lua_newthread(lua);
  // Puts the thread below the function and its arguments, which then move over together:
  // StartTask(f, 5) moves 2 values, and the thread is left on top for luaL_ref.
  lua_insert(lua, 1);
  lua_xmove(lua, thread, count);
  LuaTasks& all = LuaState::Of(lua).tasks;
  all.tasks_.push_back({thread, luaL_ref(lua, LUA_REGISTRYINDEX), std::numeric_limits<int>::max(), 0});
  all.Resume(lua, all.tasks_.size() - 1, count - 1);
  return 0;
}

void LuaTasks::StepAll() {
  if (!Services::Has<LuaStates>()) return;
  const auto& states = Services::Get<LuaStates>();
  for (size_t i = 0; i < states.size(); ++i) {
    LuaTasks& tasks = states[i]->tasks;
    if (!tasks.tasks_.empty()) states[i]->Protect([&](lua_State* lua) { tasks.Step(lua); });
  }
}

void LuaTasks::Step(lua_State* lua) {
  const Clock& clock = Clock::Instance();
  auto isDue = [&](const Task& task) { return task.frame <= clock.frame && task.until <= clock.now + kTimeGrace; };
  // Tasks started meanwhile lie beyond `count` and have had their first run in Start.
  for (size_t i = 0, count = tasks_.size(); i < count; ++i) {
    if (isDue(tasks_[i])) Resume(lua, i, 0);
  }
  std::erase_if(tasks_, [](const Task& each) { return !each.thread; });
}

void LuaTasks::Resume(lua_State* lua, size_t index, int arguments) {
  lua_State* thread = tasks_[index].thread;
  bool waits = LuaState::Of(lua).Resume(lua, thread, arguments);
  Task& task = tasks_[index];  // others may have been added
  if (!waits) {
    luaL_unref(lua, LUA_REGISTRYINDEX, task.number);
    task.thread = nullptr;
    return;
  }
  const Clock& clock = Clock::Instance();
  const void* mark = lua_touserdata(thread, 1);
  double count = lua_tonumber(thread, 2);
  // At least one frame passes: WaitFrames(0) in frame 10 goes on in 11, WaitFrames(3) in 13.
  task.frame = clock.frame + (mark == &framesMark ? std::clamp(Truncate(count), 1, 1000000000) : 1);
  task.until = mark == &secondsMark ? clock.now + count : 0;
  lua_settop(thread, 0);
}

}  // namespace engine
