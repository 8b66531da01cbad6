#include "ui/framework/panels/CommonScenePanel.h"

#include "core/EnumName.h"
#include "core/GUtilListener.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIConfigItemManager.h"
#include "ui/framework/screens/UIScene.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr const char* kUnloadMark = "___UnloadOnClose";

// For the controls of a template: opens the screen that has another one, or else a window, by its path below
// "UI/Prefab/".
//   "onClick": [ { "target": ".", "method": "OpenScreen", "args": ["Mail/Mail"] } ]
void OpenScreen(CommonScenePanel&, const std::string& path) {
  using UIFrame::UISceneGlobalConstant, UIFrame::UISceneID;
  const UISceneID screen = UISceneGlobalConstant::UISceneOfPrefab(path);
  if (screen != UISceneID::NOT_DEFINE) return ScreenTools::GoTo(screen);
  Ref<CommonScenePanel> window;
  if (ScreenTools::SharedPopup(window, UISceneGlobalConstant::UIPrefabPath + path)) return window->OpenPanel(nullptr);
  engine::Log::Error("no window opens: {} is missing, or has no panel on its root", path);
}

}  // namespace

void CommonScenePanel::OpenPanel(UIDataPtr) {
  TakeBackKey();
  Owner()->SetActive(true);
}

void CommonScenePanel::ClosePanel(Function) {
  LeaveBackKey();
  HideOrDestroy();
}

void CommonScenePanel::TakeBackKey() { UIWindowsManager::GetInstance().Open(this, BackAction()); }
void CommonScenePanel::LeaveBackKey() { UIWindowsManager::GetInstance().Close(*this); }

void CommonScenePanel::InitConfigItemBeforeOpen() {
  using Guide::UIConfigState;
  for (const Ref<ButtonEx>& button : btnList) {
    if (!button) continue;
    const auto state = Guide::UIConfigItemManager::GetInstance().GetUIConfigState(static_cast<int>(button->btnType));
    if (state == UIConfigState::Invisible) button->Owner()->SetActive(false);
    if (state == UIConfigState::Disable) button->SetIsEnabled(false);
  }
}

bool CommonScenePanel::MarkForUnloading(SceneObject& instance, AssetsManager::AssetsType type) {
  if (type < AssetsManager::AssetsType::Temp_1 || !AssetsManager::isMemoryUnloadOnClose()) return false;
  if (instance.Name().ends_with(kUnloadMark)) return false;
  instance.SetName(instance.Name() + "___" + EnumName(type) + kUnloadMark);
  return true;
}

void CommonScenePanel::HideOrDestroy() {
  const std::string name = Owner()->Name();
  if (!name.ends_with(kUnloadMark)) return Owner()->SetActive(false);
  engine::Destroy(Owner());
  GUtilListener::dispatch(name);
}

void CommonScenePanel::Describe(engine::TypeInfo<CommonScenePanel>& type) {
  METHODS(OpenPanel, ClosePanel);
  type.Method("OpenScreen", &OpenScreen);
}

}  // namespace Tolvane::Mirel::View::Panel
