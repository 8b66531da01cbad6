// Finds and loads objects of the interface.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

// Paths lead through all active objects, whatever the root. What is not found is logged.
struct LuaGUITool {
  using Components = std::vector<Ref<engine::Component>>;

  static Ref<SceneObject> LoadGUIPrefab(const std::string& path);  // a copy of the template

  static Ref<SceneObject> FindRootGUI(const std::string& path);
  static Ref<SceneObject> FindGUI(Ref<SceneObject> root, const std::string& path) { return FindRootGUI(path); }
  static std::optional<Components> FindComps(Ref<SceneObject> root, const std::string& path, const engine::Type& type);
  static Ref<engine::Component> FindComp(Ref<SceneObject> root, const std::string& path, const engine::Type& type);
  static Components ComponentsOf(Ref<SceneObject> object, const engine::Type& type);

  static Ref<SceneObject> AddGUI(Ref<SceneObject> gui, const std::string& name, Ref<SceneObject> parent,
                                 Ref<SceneObject> root) {
    return nullptr;  // adds nothing
  }
};

}  // namespace Tolvane
