#include "scripting/LuaManager.h"

#include "core/UtilLog.h"
#include "scripting/LuaLoader.h"

namespace Lunvale {
namespace {

using Tolvane::UtilLog;

constexpr const char* kBundles[] = {
    "lua/lua.ab",
    "lua/lua_system.ab",
    "lua/lua_system_reflection.ab",
    "lua/lua_corvalith.ab",
    "lua/lua_misc.ab",
    "lua/lua_protobuf.ab",
    "lua/lua_3rd_cjson.ab",
    "lua/lua_3rd_luabitop.ab",
    "lua/lua_3rd_pbc.ab",
    "lua/lua_3rd_pblua.ab",
    "lua/lua_3rd_sproto.ab",
    "lua/lua_mirel_ui.ab",
    "lua/lua_mirel_model.ab",
    "lua/lua_mirel_patch.ab",
};

}  // namespace

void LuaManager::Start() {
  if (instance_) return engine::Destroy(Owner());  // the login scene has come again
  instance_ = this;
  Owner()->KeepAcrossScenes();
  InintLua();
}

void LuaManager::InintLua() {
  UtilLog::Log("初始化LuaAB");
  auto bundles = LuaLoader::Create();
  for (const char* name : kBundles) bundles->AddBundle(name);
  UtilLog::Log("luaManager.Init");
  Init();
  UtilLog::Log("DoFile(init.lua)");
  DoFile("init.lua");
}

void LuaManager::OnQuit() {
  Close();
  UtilLog::Log("~GameManager was destroyed");
}

}  // namespace Lunvale
