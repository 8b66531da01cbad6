// One running Lua, and the rules by which C++ and scripts call each other.
//
// Lua reports errors by jumping over C++ frames. So the host calls scripts only inside Protect, and what scripts call
// is wrapped in Bound, where errors are exceptions. Neither keeps anything that needs a destructor across a call that
// may jump; only a script that runs out of memory may leak a little of it.
#pragma once

#include <chrono>
#include <lua.hpp>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Random.h"
#include "engine/lua/Lua.h"
#include "engine/lua/LuaLimits.h"
#include "engine/lua/LuaSources.h"
#include "engine/lua/LuaTasks.h"
#include "engine/types/ScriptFunction.h"

namespace engine {

class Type;

// A mistake of the script that is running.
struct ScriptError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Counts what is copied out of the tables of one value.
class ItemCount {
 public:
  void Add() {
    if (++count_ > LuaLimits::items) throw ScriptError("the table has too many items");
  }
  void AddText(size_t length) {
    if ((text_ += length) > LuaLimits::text) throw ScriptError("the table has too much text");
  }

 private:
  int count_ = 0;
  size_t text_ = 0;
};

// A function or table of a script that C++ holds.
struct LuaReference final : ScriptFunction {
  LuaReference(LuaState& state, int number, const void* identity) : state(&state), number(number), identity(identity) {}
  ~LuaReference() override;
  Value Run(const std::vector<Value>& args) override;

  LuaState* state;   // null: it has closed
  const int number;  // in Lua's registry
  const void* const identity;
};

class LuaState {
 public:
  LuaState();
  ~LuaState();
  LuaState(const LuaState&) = delete;
  static LuaState& Of(lua_State* lua);
  bool IsOverdue() const { return isOverdue_; }  // the running call has used up its instructions or its time

  // Runs work(lua). A script's error ends it and is logged with the stack; then it returns false.
  template <class Work>
  bool Protect(Work work) {
    return Protect([](lua_State* lua, void* job) { (*static_cast<Work*>(job))(lua); }, &work);
  }
  // Calls the function on top of the stack, inside Protect.
  static void CallTop(lua_State* lua, const std::vector<Value>& args, std::vector<Value>& results);

  static void Push(lua_State* lua, const Value& value);
  enum class Empty { Table, List };  // what a table without entries is taken for
  static Value Read(lua_State* lua, int index, Empty empty = Empty::Table);
  static void PushWhole(lua_State* lua, int64_t number);  // a number where it is exact
  static void PushReference(lua_State* lua, const LuaReference* reference);
  static std::shared_ptr<LuaReference> Hold(lua_State* lua, int index);
  template <class Handle>
  static Handle HoldAs(lua_State* lua, int index) {
    return Handle(Hold(lua, index));
  }
  static const std::shared_ptr<LuaReference>& ReferenceOf(const LuaFunction& function) { return function.reference_; }
  static const std::shared_ptr<LuaReference>& ReferenceOf(const LuaTable& table) { return table.reference_; }

  bool Resume(lua_State* from, lua_State* task, int arguments);  // false: it has ended
  void Collect();
  bool IsRunning() const { return depth_ > 0; }
  void Close();  // empties what C++ holds

  LuaSources sources;
  LuaTasks tasks;
  Random random{1};  // of the scripts alone

 private:
  friend struct LuaReference;
  template <int (*function)(lua_State*)>
  friend int Bound(lua_State* lua);

  static Value Read(lua_State* lua, int index, Empty empty, int depth, ItemCount& items);
  static bool ReadTable(const Value& value, ScriptTable::Take take);
  bool Protect(void (*work)(lua_State*, void*), void* context);
  void Begin();  // a call from outside
  static void* Allocate(void* self, void* block, size_t before, size_t size);
  static void CountSteps(lua_State* lua, lua_Debug*);

  lua_State* main_ = nullptr;
  lua_State* running_ = nullptr;  // the main one, or a task's
  int depth_ = 0;                 // calls from C++ under way
  int64_t instructions_ = 0;      // of the running call, in all its threads
  std::chrono::steady_clock::time_point begun_;
  bool isOverdue_ = false;
  size_t memory_ = 0;
  int typesState_ = -1;  // of the registry, when its types were shown to the scripts
  std::unordered_map<const void*, std::weak_ptr<LuaReference>> held_;  // by identity
  std::vector<int> dropped_;                                           // references that nobody holds any more
};

// What scripts call: `function` throws where Lua would jump.
template <int (*function)(lua_State*)>
int Bound(lua_State* lua) {
  LuaState& state = LuaState::Of(lua);
  lua_State* outer = std::exchange(state.running_, lua);
  int results = -1;
  try {
    results = function(lua);
  } catch (const std::exception& error) {
    luaL_where(lua, 1);
    lua_pushstring(lua, error.what());
  } catch (...) {
    lua_pushliteral(lua, "an unknown exception");
    lua_pushliteral(lua, "");
  }
  state.running_ = outer;
  if (results >= 0) return results;
  lua_concat(lua, 2);
  return lua_error(lua);
}

// What the host keeps in Lua's registry, each under the address of a variable.
void PushKept(lua_State* lua, const void* key);
void Keep(lua_State* lua, const void* key);           // takes the value off the stack
void KeepWeakTable(lua_State* lua, const void* key);  // a new one, whose values may be collected

// The parts of a new state.
void OpenLuaLibraries(lua_State* lua);
void OpenLuaObjects(lua_State* lua);
void OpenLuaWholes(lua_State* lua);
int OpenLuaJson(lua_State* lua);  // leaves the library's table on the stack
void ShowTypes(lua_State* lua);   // as global tables; again for those that came since

bool LoadLuaText(lua_State* lua, std::string_view text, const char* name);  // puts a chunk on the stack, or a message
void PushClass(lua_State* lua, const Type& type);
bool IsLuaList(lua_State* lua, int index);                    // has the keys 1 to its length and no others
std::optional<int64_t> ReadWhole(lua_State* lua, int index);  // one beyond the numbers

}  // namespace engine
