#include "scripting/LuaManagerBase.h"

#include "scripting/LuaConst.h"
#include "scripting/LuaLoader.h"

namespace Lunvale {
namespace {

using Values = LuaManagerBase::Values;

constexpr const char* kChunkName = "text";

// What scripts count on beyond the engine's own. They know the classes that lie in Tolvane itself without it:
// ManagerCsv, GUtilListener.
constexpr std::string_view kCore = R"lua(
lpeg = require "lpeg"
for name, class in pairs(Tolvane) do
  if _G[name] == nil then _G[name] = class end
end

-- A handler is a plain function. The name of its type may stand around it:
--   proxy.ondata = LuaNetProxy.OnDataDelegate(Show)
local function Handler(f) return f end
local NetIO = Tolvane.Mirel.Data.NetIO
LuaNetProxy.OnDataDelegate = Handler
for _, name in ipairs {"Successful", "Failed", "Error", "TimeOut", "InternalError"} do
  NetIO.NetMsgBase[name .. "Delegate"] = Handler
end
NetIO.NetMsgBase.DealResultHandler = Handler
NetIO.NetMsgSeq.FinishStepHandler = Handler
NetIO.NetMsgSeq.FinishSeqHandler = Handler
)lua";

}  // namespace

std::optional<Values> LuaManagerBase::CallFunction(const std::string& funcName, const Values& args) {
  return GetLuaFunction(funcName).Call(args);
}

engine::LuaFunction LuaManagerBase::GetLuaFunction(const std::string& funcName) {
  return lua_ ? lua_->Function(funcName) : engine::LuaFunction();
}

Values LuaManagerBase::DoFile(const std::string& name) { return lua_ ? lua_->DoFile(name) : Values(); }
Values LuaManagerBase::DoString(const std::string& text) { return lua_ ? lua_->DoText(text, kChunkName) : Values(); }

bool LuaManagerBase::DoLuaFile(const std::string& name) { return GetLuaFunction("dofile").Call({name}).has_value(); }

bool LuaManagerBase::DoLuaString(const std::string& text) {
  auto loaded = GetLuaFunction("loadstring").Call({text, kChunkName});  // a function, or none and why
  if (!loaded || loaded->empty()) return false;
  if (!loaded->front().Is<engine::LuaFunction>()) {
    engine::Log::Error("{}", loaded->back().Text());
    return false;
  }
  return loaded->front().Get<engine::LuaFunction>().Call().has_value();
}

void LuaManagerBase::LuaGC() {
  if (lua_) lua_->Collect();
}

// Its life

void LuaManagerBase::Init() {
  InitLuaState();
  InitLuaPath();
}

void LuaManagerBase::InitLuaState() {
  lua_ = std::make_unique<engine::Lua>();
  if (auto current = LuaLoader::Current()) current->Serve(*lua_);
  InitCoreLua();
}

void LuaManagerBase::InitCoreLua() { lua_->DoText(kCore, "core"); }
void LuaManagerBase::InitLuaPath() { lua_->AddFolder(Tolvane::LuaConst::luaDir()); }

void LuaManagerBase::InitLuaBundle() {
  if (!loader) return;
  for (const std::string& name : abs) loader->AddBundle(name);
  if (lua_) loader->Serve(*lua_);
}

void LuaManagerBase::Close() {
  lua_.reset();
  loader.reset();
}

}  // namespace Lunvale
