// Runs the part of the interface that is written in Lua.
#pragma once

#include "scripting/LuaManagerBase.h"

namespace Lunvale {

// It lies alone on an object of the login scene, behind the update and before all screens, and stays from there on.
//
//   if (auto scripts = LuaManager::GetInstance()) scripts->CallFunction("Utils.ShowPageC2L", {1});
class LuaManager : public LuaManagerBase {
 public:
  static engine::Ref<LuaManager> GetInstance() { return instance_; }  // none before it has started

  void Start() override;  // opens the script bundles and runs init.lua
  void OnQuit() override;

 private:
  void InintLua();

  static inline engine::Ref<LuaManager> instance_;
};

}  // namespace Lunvale
