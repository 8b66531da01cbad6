#include "engine/lua/Lua.h"

#include "engine/core/Arrivals.h"
#include "engine/core/Log.h"
#include "engine/lua/LuaState.h"

namespace engine {
namespace {

// Puts a global such as "Utils.ShowPage" on the stack, or nil.
void PushGlobal(lua_State* lua, std::string_view dottedName) {
  lua_pushvalue(lua, LUA_GLOBALSINDEX);
  while (!dottedName.empty() && lua_istable(lua, -1)) {
    size_t cut = std::min(dottedName.find('.'), dottedName.size());
    lua_pushlstring(lua, dottedName.data(), cut);
    lua_gettable(lua, -2);
    lua_remove(lua, -2);
    dottedName.remove_prefix(std::min(cut + 1, dottedName.size()));
  }
  if (!dottedName.empty()) lua_pushnil(lua);
}

// `push` puts the function on the stack, or nil. Returns nullopt if there is none or it failed.
template <class Push>
std::optional<std::vector<Value>> CallPushed(LuaState& state, const std::vector<Value>& args, Push push) {
  std::optional<std::vector<Value>> results;
  bool isDone = state.Protect([&](lua_State* lua) {
    push(lua);
    if (lua_isnil(lua, -1)) return;
    results.emplace();
    LuaState::CallTop(lua, args, *results);
  });
  if (!isDone) results.reset();
  return results;
}

}  // namespace

// --- the host

Lua::Lua() : state_(std::make_unique<LuaState>()) {}

Lua::~Lua() {
  if (!state_->IsRunning()) return;
  state_->Close();  // a script has ended its own host: its memory goes when it has come back
  Arrivals::Add([last = std::shared_ptr<LuaState>(std::move(state_))] {});
}

void Lua::AddSource(std::string key, std::shared_ptr<Bundle> bundle) {
  state_->sources.Add(std::move(key), std::move(bundle));
}
void Lua::AddFolder(std::string path) { state_->sources.AddFolder(std::move(path)); }

std::vector<Value> Lua::DoFile(std::string_view file) {
  auto text = state_->sources.Find(file);
  if (!text) {
    Log::Error("there is no script {}", file);
    return std::vector<Value>();
  }
  return DoText(*text, file);
}

std::vector<Value> Lua::DoText(std::string_view text, std::string_view chunkName) {
  std::string name = "@" + std::string(chunkName);
  auto results = CallPushed(*state_, {}, [&](lua_State* lua) {
    if (!LoadLuaText(lua, text, name.c_str())) lua_error(lua);
  });
  return results.value_or(std::vector<Value>());
}

std::optional<std::vector<Value>> Lua::Call(std::string_view dottedName, const std::vector<Value>& args) {
  LuaFunction function = Function(dottedName);
  return function ? function.Call(args) : std::nullopt;
}

LuaFunction Lua::Function(std::string_view dottedName) {
  LuaFunction function;
  state_->Protect([&](lua_State* lua) {
    PushGlobal(lua, dottedName);
    if (lua_isfunction(lua, -1)) function = LuaState::HoldAs<LuaFunction>(lua, -1);
  });
  if (!function) Log::Warning("no script has a function {}", dottedName);
  return function;
}

void Lua::Collect() { state_->Collect(); }

// --- what is held from outside

LuaFunction::operator bool() const { return reference_ && reference_->state; }

std::optional<std::vector<Value>> LuaFunction::Call(const std::vector<Value>& args) const {
  if (!*this) return {};
  auto kept = reference_;  // the call may drop this handle
  return CallPushed(*kept->state, args, [&](lua_State* lua) { LuaState::PushReference(lua, kept.get()); });
}

LuaTable::operator bool() const { return reference_ && reference_->state; }

Value LuaTable::Get(const Value& key) const {
  Value value;
  if (!*this) return value;
  reference_->state->Protect([&](lua_State* lua) {
    LuaState::PushReference(lua, reference_.get());
    LuaState::Push(lua, key);
    lua_gettable(lua, -2);
    value = LuaState::Read(lua, -1);
  });
  return value;
}

void LuaTable::Set(const Value& key, const Value& value) const {
  if (!*this) return;
  reference_->state->Protect([&](lua_State* lua) {
    LuaState::PushReference(lua, reference_.get());
    LuaState::Push(lua, key);
    LuaState::Push(lua, value);
    lua_settable(lua, -3);
  });
}

LuaFunction LuaTable::Function(const Value& key) const {
  Value value = Get(key);
  return value.Is<LuaFunction>() ? value.Get<LuaFunction>() : LuaFunction();
}

std::optional<std::vector<Value>> LuaTable::Call(const Value& key, const std::vector<Value>& args) const {
  LuaFunction function = Function(key);
  return function ? function.Call(args) : std::nullopt;
}

}  // namespace engine
