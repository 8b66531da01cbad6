#include "ui/framework/GUtilUISuper.h"

#include <ranges>

#include "assets/AssetsManager.h"
#include "engine/ui/UiRoot.h"

namespace Tolvane {
namespace {

constexpr int LAYER_UI_DEFAULT = 8;

// The newest interface on the screens' layer.
Ref<SceneObject> Root() {
  for (const Ref<engine::UiRoot>& root : engine::UiRoot::All() | std::views::reverse) {
    if (root->Owner()->Layer() == LAYER_UI_DEFAULT) return root->Owner();
  }
  return nullptr;
}

}  // namespace

Ref<SceneObject> GUtilUISuper::MakeObject(const std::string& name) {
  auto made = AssetsManager::LoadAndInstantiate("UI/Prefab/UIPrefab/" + name, AssetsManager::AssetsType::UIPrefab);
  if (!made) made = SceneObject::Create(name);
  if (Ref<SceneObject> root = Root()) made->SetParent(root, false);
  return made;
}

}  // namespace Tolvane
