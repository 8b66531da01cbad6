// A second Lua beside the game's, to try scripts in. It opens no bundles of its own.
#pragma once

#include "scripting/LuaManagerBase.h"

namespace Tolvane {

class LuaContext : public Lunvale::LuaManagerBase {
 public:
  static Ref<LuaContext> Instance();  // the first call runs init.lua, and then its `main`

  void LoadModual(const std::string& name) { CallFunction("loadModual", {name}); }
  static void APISafeCall_LogError(const std::string& text);

 private:
  void InitLuaMain();

  static inline Ref<LuaContext> instance_;
};

// Tries the second Lua.
class LuaTest : public engine::Component {
 public:
  void Start() override;
};

// Tries a script's request, on a fresh Lua of the game's host: it is sent while the space key is held.
class LuaPbMsgTest : public engine::Component {
 public:
  void Start() override;
  void Update() override;

  std::vector<std::string> funcs = {"InitParams", "AddArgumentsBeforeSend", "SendMsg"};
  std::vector<Value> doFiles;  // what its script returned
};

}  // namespace Tolvane
