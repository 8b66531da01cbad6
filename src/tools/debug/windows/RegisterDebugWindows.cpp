#include "engine/types/TypeRegistry.h"
#include "tools/debug/retired/DebugUtil.h"
#include "tools/debug/server/DeveloperMenu.h"
#include "tools/debug/windows/DebugActivity.h"
#include "tools/debug/windows/DebugScene.h"
#include "tools/debug/windows/DebugTools.h"

namespace Tolvane {
namespace {

// The window's only copy, which stays for all scenes.
template <class Window>
Ref<Window> Kept(const char* name) {
  if (const Ref<Window> window = engine::FindFirst<Window>()) return window;
  const Ref<SceneObject> object = SceneObject::Create(name);
  object->KeepAcrossScenes();
  return object->Add<Window>();
}

}  // namespace

void RegisterDebugWindows(engine::TypeRegistry& types) {
  types.Add<CommonDebugTools>();
  types.Add<DebugActivity>();
  types.Add<DebugScene>();
  types.Add<DebugTools>();
  types.Add<DebugUtil>();
}

void InstallDebugWindows() {
  DeveloperMenu::AddTool("Monsters", [] { Kept<DebugTools>("DebugTools")->ToggleDebugUI(); });
  DeveloperMenu::AddTool("Festival", [] {
    const Ref<DebugActivity> window = engine::FindFirst<DebugActivity>();
    if (window && !DebugActivity::debugData()) engine::Destroy(window->Owner());  // a festival may have begun since
    Kept<DebugActivity>("DebugActivity");
    DebugActivity::ToggleDebug();
  });
  DeveloperMenu::AddTool("Scene", [] { Kept<DebugScene>("DebugScene"); });
}

}  // namespace Tolvane
