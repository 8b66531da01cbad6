// Folders and fixed names of the script host.
#pragma once

#include <string>

#include "engine/files/Files.h"

namespace Tolvane {

struct LuaConst {
  static std::string luaDir() { return engine::Files::DataPath() + "/Lua"; }  // has the scripts that no bundle has

  // For a remote debugger.
  static constexpr const char* osDir = "Android";
  static std::string luaResDir() { return engine::Files::PersistentPath() + "/" + osDir + "/Lua"; }
  static std::string zbsDir() { return luaResDir() + "/mobdebug/"; }
  static constexpr bool openLuaDebugger = false;
};

}  // namespace Tolvane

namespace Lunvale {

struct AppConst {
  static std::string FrameworkRoot() { return engine::Files::DataPath() + "/Lunvale"; }
};

struct ManagerName {
  static constexpr const char *Lua = "LuaScriptMgr", *Game = "GameManager", *Timer = "TimeManager",
                              *Sound = "SoundManager", *Panel = "PanelManager", *Network = "NetworkManager",
                              *Resource = "ResourceManager", *Thread = "ThreadManager",
                              *ObjectPool = "ObjectPoolManager";
};

}  // namespace Lunvale
