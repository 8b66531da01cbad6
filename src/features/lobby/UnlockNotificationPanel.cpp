#include "features/lobby/UnlockNotificationPanel.h"

#include "config/ManagerCsv.h"
#include "engine/ui/Label.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

Ref<UnlockNotificationPanel> UnlockNotificationPanel::GetInstance() {
  using namespace ScreenTools;
  return SharedPopup(s_Current, perfabPath, AssetsType::Temp_UnlockNotificationPanel);
}

void UnlockNotificationPanel::Awake() {
  UIPanelSingle::Awake();
  s_Current = this;
}

void UnlockNotificationPanel::OpenPanel(const UnlockNotificationPanelData& data, Function onOpenEvent,
                                        Function onCloseEvent) {
  constexpr const char* kColors[] = {"Yellow", "Blue", "Purple"};
  onCloseEvent_ = std::move(onCloseEvent);
  contentLabel->SetText(GameTables().GetNameStatic(data.context));
  for (const Ref<SceneObject>& effect : effectContainer->Children())
    effect->SetActive(effect->Name() == kColors[static_cast<int>(data.effectColor)]);
  UIPanelSingle::OpenPanel(nullptr);
  CancelCalls();
  CallLater("ClosePanelDelay", duration);
  onOpenEvent();
}

void UnlockNotificationPanel::ClosePanel(Function action) {
  UIPanelSingle::ClosePanel(std::move(action));
  std::exchange(onCloseEvent_, {})();
}

void UnlockNotificationPanel::Describe(engine::TypeInfo<UnlockNotificationPanel>& type) {
  FIELDS(effectContainer, contentLabel, duration);
  METHODS(ClosePanelDelay);
}

}  // namespace Tolvane::Mirel::View::Panel
