#include "scripting/LuaGUITool.h"

#include "assets/AssetsManager.h"
#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

Ref<SceneObject> LuaGUITool::LoadGUIPrefab(const std::string& path) {
  return AssetsManager::LoadAndInstantiate(path, AssetsManager::AssetsType::UIPrefab);
}

Ref<SceneObject> LuaGUITool::FindRootGUI(const std::string& path) {
  Ref<SceneObject> found = engine::Find(path);
  if (!found) UtilLog::LogError("Can not find target guid: " + path);
  return found;
}

std::optional<LuaGUITool::Components> LuaGUITool::FindComps(Ref<SceneObject> root, const std::string& path,
                                                            const engine::Type& type) {
  if (Ref<SceneObject> found = FindGUI(root, path)) return ComponentsOf(found, type);
  UtilLog::LogError("Can not find target gui item: " + path);
  return std::nullopt;
}

Ref<engine::Component> LuaGUITool::FindComp(Ref<SceneObject> root, const std::string& path, const engine::Type& type) {
  auto found = FindComps(root, path, type);
  if (!found) return nullptr;
  if (found->empty()) {
    UtilLog::LogError("No comp in target item");
    return nullptr;
  }
  return found->front();
}

LuaGUITool::Components LuaGUITool::ComponentsOf(Ref<SceneObject> object, const engine::Type& type) {
  Components all = object ? object->Components() : Components();
  std::erase_if(all, [&](const Ref<engine::Component>& each) {
    const engine::Component& component = *each;
    return !engine::TypeRegistry::Instance().Of(typeid(component))->Is(type);
  });
  return all;
}

}  // namespace Tolvane
