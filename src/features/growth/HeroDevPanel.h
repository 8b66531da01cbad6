// The development panel of the lead character, which opens over his close-up in the lobby.
// Incomplete: shows nothing of him; it only leads back.
#pragma once

#include "features/lobby/MainScenePanel.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane::Mirel::View::Panel {

class HeroDevPanel : public UIPanelSingle {
 public:
  static inline Ref<HeroDevPanel> current;

  void OpenPanel(UIDataPtr data) override {
    current = this;
    if (!isOpen) UIWindowsManager::GetInstance().AddCloseAction({this, &HeroDevPanel::Leave});
    UIPanelSingle::OpenPanel(std::move(data));
  }
  void ClosePanel(Function callback) override {
    if (isOpen) UIWindowsManager::GetInstance().RemoveAction();
    UIPanelSingle::ClosePanel(std::move(callback));
  }
  void Leave() {
    if (isOpen && MainScenePanel::current) MainScenePanel::current->ComeBackMain();
  }

  static void Describe(engine::TypeInfo<HeroDevPanel>& type) { type.Method("Leave", &HeroDevPanel::Leave); }
};

// The board on which the lobby shows a servant.
// Incomplete: has no window; the camera returns at once.
struct ServantDisplayGesturePanel {
  static void Open(Function onClose) { onClose(); }
};

}  // namespace Tolvane::Mirel::View::Panel
