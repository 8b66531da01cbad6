// Owns one Lua, and lets the program run its scripts and call their functions.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/lua/Lua.h"

namespace Lunvale {

class LuaLoader;

// A script's error is logged with its place, and so is a missing function. Before Init and after Close nothing runs.
class LuaManagerBase : public engine::Component {
 public:
  using Values = std::vector<engine::Value>;

  // Functions go by their global names: "Utils.ShowPageC2L". Returns nullopt if there is none or it failed.
  virtual std::optional<Values> CallFunction(const std::string& funcName, const Values& args = {});
  engine::LuaFunction GetLuaFunction(const std::string& funcName);

  // These return what the chunk returns,
  virtual Values DoFile(const std::string& name);
  virtual Values DoString(const std::string& text);
  // and these whether it ran to its end.
  virtual bool DoLuaFile(const std::string& name);
  virtual bool DoLuaString(const std::string& text);

  virtual void LuaGC();

  void Init();  // a new Lua, with the bundles of the current loader
  void InitLua() { Init(); }
  void InitLuaBundle();  // has `loader` open all of `abs`
  virtual void Close();

  engine::Lua* Lua() const { return lua_.get(); }
  std::shared_ptr<LuaLoader> loader;
  std::vector<std::string> abs = {
      "lua.ab",           "lua_math.ab",         "lua_system.ab",  "lua_system_reflection.ab",
      "lua_corvalith.ab", "lua_common.ab",       "lua_misc.ab",    "lua_protobuf.ab",
      "lua_3rd_cjson.ab", "lua_3rd_luabitop.ab", "lua_3rd_pbc.ab", "lua_3rd_pblua.ab"};

  void OnDestroy() override { Close(); }

 private:
  void InitLuaState();
  void InitCoreLua();
  void InitLuaPath();

  std::unique_ptr<engine::Lua> lua_;
};

}  // namespace Lunvale
