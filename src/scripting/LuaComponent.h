// Passes the life of its object on to a script.
#pragma once

#include <string>
#include <vector>

#include "engine/lua/Lua.h"

namespace Tolvane {

// The script returns a table with those functions that it wants: Awake, OnEnable, Start and OnDisable get the table and
// the object, OnDestroy the table.
class LuaComponent : public engine::Component {
 public:
  std::string m_luaPath;  // below mirel/Patch/, for which mirel/UI/ stands as well
  engine::LuaTable LuaModule;

  void RunLuaFile(const std::string& luaPath);
  void CallLuaFunction(const std::string& funcName, const std::vector<Value>& args = {});  // with two at most

  void Awake() override;
  void OnEnable() override { CallLuaFunction("OnEnable", {LuaModule, Owner()}); }
  void Start() override { CallLuaFunction("Start", {LuaModule, Owner()}); }
  void OnDisable() override { CallLuaFunction("OnDisable", {LuaModule, Owner()}); }
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<LuaComponent>& type);
};

}  // namespace Tolvane
