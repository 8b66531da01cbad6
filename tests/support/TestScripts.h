// The script host, for tests.
#pragma once

#include "engine/app/World.h"
#include "scripting/LuaManager.h"

namespace Tolvane {

inline Ref<Lunvale::LuaManager> StartScripts(engine::World& world) {
  SceneObject::Create("LuaManager")->Add<Lunvale::LuaManager>();
  world.Step(0);
  return Lunvale::LuaManager::GetInstance();
}

// The text of what a chunk returns first; "" for nothing.
inline std::string RunScript(const std::string& text) {
  auto results = Lunvale::LuaManager::GetInstance()->DoString(text);
  return results.empty() ? "" : results.front().Text();
}

}  // namespace Tolvane
