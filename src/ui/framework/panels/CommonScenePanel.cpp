#include "ui/framework/panels/CommonScenePanel.h"

#include "core/EnumName.h"
#include "core/GUtilListener.h"

namespace Tolvane::Mirel::View::Panel {

void CommonScenePanel::OpenPanel(UIDataPtr) { Owner()->SetActive(true); }
void CommonScenePanel::ClosePanel(Function) { HideOrDestroy(); }

bool CommonScenePanel::MarkForUnloading(SceneObject& instance, AssetsManager::AssetsType type) {
  if (type < AssetsManager::AssetsType::Temp_1 || !AssetsManager::isMemoryUnloadOnClose()) return false;
  instance.SetName(instance.Name() + "___" + EnumName(type) + "___UnloadOnClose");
  return true;
}

void CommonScenePanel::HideOrDestroy() {
  const std::string name = Owner()->Name();
  if (name.find("__UnloadOnClose") == name.npos) return Owner()->SetActive(false);
  engine::Destroy(Owner());
  GUtilListener::dispatch(name);
}

void CommonScenePanel::Describe(engine::TypeInfo<CommonScenePanel>& type) {
  type.Method("OpenPanel", &CommonScenePanel::OpenPanel).Method("ClosePanel", &CommonScenePanel::ClosePanel);
}

}  // namespace Tolvane::Mirel::View::Panel
