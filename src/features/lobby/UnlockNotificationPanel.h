// The short banner which says that a feature or chapter has opened.
#pragma once

#include "model/player/UnlockNotificationPanelData.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// Closes by itself.
class UnlockNotificationPanel : public UIPanelSingle {
 public:
  static constexpr const char* perfabPath = "UI/Prefab/UnlockNotificationPanel";
  static inline Ref<UnlockNotificationPanel> s_Current;
  static Ref<UnlockNotificationPanel> GetInstance();  // null if its template is missing

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const UnlockNotificationPanelData& data, Function onOpenEvent, Function onCloseEvent);
  void ClosePanel(Function action) override;
  void ClosePanelDelay() { ClosePanel({}); }

  Ref<SceneObject> effectContainer;  // its children are named by the colours
  Ref<engine::Label> contentLabel;
  float duration = 1;  // seconds

  void Awake() override;
  static void Describe(engine::TypeInfo<UnlockNotificationPanel>& type);

 private:
  Function onCloseEvent_;
};

}  // namespace Tolvane::Mirel::View::Panel
