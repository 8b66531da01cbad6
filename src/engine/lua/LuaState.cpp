/*
 * Runs scripts under limits on memory, instructions and time, and keeps alive the functions and
 * tables of theirs that C++ holds. A call from C++ goes through Protect, where lua_pcall runs
 * RunJob and RunJob the work; the outermost call first resets the limits and lets go of dropped
 * references in Begin. Values cross on Lua's stack through Push and Read, or as a LuaReference
 * numbered in the registry. The constructor must keep AddStack and RunJob before its first
 * Protect, and Close must part the references from the state before Lua ends.
 */
#include "engine/lua/LuaState.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/lua/LuaLimits.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

// What Protect leaves in Lua's registry.
char messageHandler, jobRunner;

// Each thread counts for itself, so a short interval is needed to notice a loop that keeps starting new ones.
constexpr int kInstructionsPerCheck = 200;

// Where the script was, one line a call.
std::string Stack(lua_State* lua, int level) {
  constexpr int kMost = 20;
  std::string text;
  lua_Debug place;
  // The 20 levels include C functions, though these get no line: from level 1 it looks at 1 to 20,
  // and writes dots if there is a level 21.
  for (int end = level + kMost; lua_getstack(lua, level, &place); ++level) {
    if (level == end) return text + "\n  ...";
    lua_getinfo(lua, "Snl", &place);
    if (*place.what == 'C') continue;
    text += std::string("\n  ") + place.short_src + ":" + std::to_string(place.currentline);
    if (place.name) text += std::string(" in ") + place.name;
  }
  return text;
}

std::string Message(lua_State* lua, int index) {
  if (lua_isstring(lua, index)) return lua_tostring(lua, index);
  return std::string("an error that is a ") + luaL_typename(lua, index);
}

int AddStack(lua_State* lua) {
  std::string text = Message(lua, 1) + Stack(lua, 1);
  lua_pushlstring(lua, text.data(), text.size());
  return 1;
}

struct Job {
  void (*work)(lua_State*, void*);
  void* context;
  std::exception_ptr error;
};

int RunJob(lua_State* lua) {
  auto& job = *static_cast<Job*>(lua_touserdata(lua, 1));
  try {
    job.work(lua, job.context);
    return 0;
  } catch (const ScriptError& error) {
    // The text is copied into Lua here, but lua_error waits until after the handlers: its jump
    // would otherwise skip the destruction of the caught exception.
    lua_pushstring(lua, error.what());
  } catch (...) {
    // Other exceptions must not pass through Lua's frames. Kept here, they count as success for
    // lua_pcall, and Protect throws them again.
    job.error = std::current_exception();
    return 0;
  }
  return lua_error(lua);
}

}  // namespace

void PushKept(lua_State* lua, const void* key) {
  lua_pushlightuserdata(lua, const_cast<void*>(key));
  lua_rawget(lua, LUA_REGISTRYINDEX);
}

void Keep(lua_State* lua, const void* key) {
  lua_pushlightuserdata(lua, const_cast<void*>(key));
  lua_insert(lua, -2);
  lua_rawset(lua, LUA_REGISTRYINDEX);
}

void KeepWeakTable(lua_State* lua, const void* key) {
  lua_newtable(lua);
  lua_createtable(lua, 0, 1);
  lua_pushliteral(lua, "v");
  lua_setfield(lua, -2, "__mode");
  lua_setmetatable(lua, -2);
  Keep(lua, key);
}

// --- its life

LuaState::LuaState() {
  // Of finds the state again through this allocator argument, so the object must stay at its
  // address.
  main_ = running_ = lua_newstate(&Allocate, this);
  if (!main_) throw std::bad_alloc();
  lua_pushcfunction(main_, &AddStack);
  Keep(main_, &messageHandler);
  lua_pushcfunction(main_, &RunJob);
  Keep(main_, &jobRunner);
  Protect([](lua_State* lua) {
    OpenLuaLibraries(lua);
    OpenLuaObjects(lua);
    OpenLuaWholes(lua);
    Of(lua).tasks.Open(lua);
  });
  ScriptFunction::find = [](const Value& value) -> std::shared_ptr<ScriptFunction> {
    return value.Is<LuaFunction>() ? value.Get<LuaFunction>().reference_ : nullptr;
  };
  ScriptTable::read = &ReadTable;
  Services::Get<LuaStates>().push_back(this);
}

bool LuaState::ReadTable(const Value& value, ScriptTable::Take take) {
  if (value.Is<Value::List>()) {
    const auto& list = value.Get<Value::List>();
    for (size_t i = 0; i < list.size(); ++i) {
      if (!take(static_cast<int64_t>(i + 1), list[i])) return false;
    }
    return true;
  }
  const LuaTable table = value.As<LuaTable>();
  bool fits = bool(table);
  if (table) {
    table.reference_->state->Protect([&](lua_State* lua) {
      PushReference(lua, table.reference_.get());
      // lua_pop leaves the key for lua_next. When `take` refuses, that key stays behind and
      // Protect's lua_settop clears it.
      for (lua_pushnil(lua); fits && lua_next(lua, -2); lua_pop(lua, 1)) fits = take(Read(lua, -2), Read(lua, -1));
    });
  }
  return fits;
}

LuaState::~LuaState() {
  Close();
  lua_close(main_);
}

void LuaState::Close() {
  if (Services::Has<LuaStates>()) std::erase(Services::Get<LuaStates>(), this);
  for (const auto& [identity, reference] : std::exchange(held_, {})) {
    // The state is cleared while `held` still owns the reference. If that is the last owner, the
    // destructor then returns early and leaves the state's lists alone.
    if (auto held = reference.lock()) held->state = nullptr;
  }
}

LuaState& LuaState::Of(lua_State* lua) {
  void* self = nullptr;
  lua_getallocf(lua, &self);
  return *static_cast<LuaState*>(self);
}

// --- calls from C++

void LuaState::Begin() {
  instructions_ = 0;
  begun_ = std::chrono::steady_clock::now();
  isOverdue_ = false;
  lua_sethook(main_, &CountSteps, LUA_MASKCOUNT, kInstructionsPerCheck);
  // Only the outermost call gets here, when no script of this state is under way, so the registry
  // can be changed.
  for (int number : std::exchange(dropped_, {})) luaL_unref(main_, LUA_REGISTRYINDEX, number);
  int types = TypeRegistry::Instance().State();
  // depth_ is already 1 here, so this inner Protect does not call Begin again.
  if (std::exchange(typesState_, types) != types) Protect(&ShowTypes);
}

bool LuaState::Protect(void (*work)(lua_State*, void*), void* context) {
  lua_State* lua = running_;
  if (depth_++ == 0) Begin();
  int top = lua_gettop(lua);
  Job job{work, context, nullptr};
  PushKept(lua, &messageHandler);
  PushKept(lua, &jobRunner);
  lua_pushlightuserdata(lua, &job);
  // The handler sits at top + 1. lua_pcall calls it before the stack unwinds, so AddStack can
  // still see the failing calls.
  bool isDone = lua_pcall(lua, 1, 0, top + 1) == 0;
  running_ = lua;  // a script's error may have jumped over what sets it back
  --depth_;
  if (!isDone) Log::Error("{}", Message(lua, -1));
  lua_settop(lua, top);
  // Thrown only now that depth, thread and stack are as they were before the call.
  if (job.error) std::rethrow_exception(job.error);
  return isDone;
}

bool LuaState::Resume(lua_State* from, lua_State* task, int arguments) {
  lua_setlevel(from, task);  // tasks that start tasks count towards the limit of nested C calls
  lua_State* outer = running_;
  int status = lua_resume(task, arguments);
  running_ = outer;
  if (status != 0 && status != LUA_YIELD) Log::Error("{}", Message(task, -1) + Stack(task, 0));
  return status == LUA_YIELD;
}

void LuaState::CallTop(lua_State* lua, const std::vector<Value>& args, std::vector<Value>& results) {
  int function = lua_gettop(lua);
  luaL_checkstack(lua, static_cast<int>(args.size()) + 8, "too many arguments");
  for (const Value& each : args) Push(lua, each);
  lua_call(lua, static_cast<int>(args.size()), LUA_MULTRET);
  luaL_checkstack(lua, 8, "too many results");
  // The results take the place of the function: with it at index 3, two results lie at 3 and 4.
  for (int i = function; i <= lua_gettop(lua); ++i) results.push_back(Read(lua, i));
}

void LuaState::Collect() {
  Protect([](lua_State* lua) { lua_gc(lua, LUA_GCCOLLECT, 0); });
}

// --- what C++ holds

std::shared_ptr<LuaReference> LuaState::Hold(lua_State* lua, int index) {
  LuaState& state = Of(lua);
  const void* identity = lua_topointer(lua, index);
  // The registry keeps a held object from being collected, so its address cannot pass to another
  // one meanwhile. Holding the same object again gives the same reference.
  if (auto known = state.held_.find(identity); known != state.held_.end()) {
    if (auto reference = known->second.lock()) return reference;
  }
  lua_pushvalue(lua, index);
  auto reference = std::make_shared<LuaReference>(state, luaL_ref(lua, LUA_REGISTRYINDEX), identity);
  state.held_[identity] = reference;
  return reference;
}

void LuaState::PushReference(lua_State* lua, const LuaReference* reference) {
  if (reference && reference->state == &Of(lua))
    lua_rawgeti(lua, LUA_REGISTRYINDEX, reference->number);
  else
    lua_pushnil(lua);
}

// Lua may be in the middle of something: it lets go with the next call.
LuaReference::~LuaReference() {
  if (!state) return;
  state->held_.erase(identity);
  state->dropped_.push_back(number);
}

Value LuaReference::Run(const std::vector<Value>& args) {
  std::vector<Value> results;
  if (!state) return {};
  state->Protect([&](lua_State* lua) {
    LuaState::PushReference(lua, this);
    LuaState::CallTop(lua, args, results);
  });
  return results.empty() ? Value() : results.front();
}

// --- its limits

void* LuaState::Allocate(void* self, void* block, size_t before, size_t size) {
  size_t& memory = static_cast<LuaState*>(self)->memory_;
  if (size > before && memory + size - before > LuaLimits::memory) return nullptr;
  // Unsigned sums wrap, so shrinking works too: with 100 in use, a block going from 40 to 10
  // leaves 70.
  memory += size - before;
  if (size) return std::realloc(block, size);
  std::free(block);
  return nullptr;
}

// A script may catch the error. Then it comes again with its next instruction.
void LuaState::CountSteps(lua_State* lua, lua_Debug*) {
  LuaState& state = Of(lua);
  state.instructions_ += lua_gethookcount(lua);
  const std::chrono::duration<double> spent = std::chrono::steady_clock::now() - state.begun_;
  state.isOverdue_ = state.instructions_ > LuaLimits::steps * 1'000'000LL || spent.count() > LuaLimits::seconds;
  // A task's thread left at interval 1 by an overdue call returns to 200 at its next check, unless
  // the new call is overdue as well.
  lua_sethook(lua, &CountSteps, LUA_MASKCOUNT, state.IsOverdue() ? 1 : kInstructionsPerCheck);
  if (state.IsOverdue()) luaL_error(lua, "the script runs for too long");
}

}  // namespace engine
