// Draws again and again until a servant drops.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class DrawSystemManagerView;
}

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// Developers open it from the level detail with the space key.
class QuickDrawPanel : public UIPanelSingle {
 public:
  enum class State {
    Gold = 1,
    Gold10 = 2,
    Activity = 8,
    Activity10 = 9,
    Diamond = 3,
    Diamond10 = 4
  };  // types of draws

  static Ref<QuickDrawPanel> GetInstance();

  using UIPanelSingle::ClosePanel;
  void OpenPanel(UIDataPtr mData) override;
  void ClosePanel(Function action) override;
  Function BackAction() override {
    return {this, [this] { ClosePanel({}); }};
  }

  void OnChange();
  void Draw();
  void DrawLoop();
  void OnDrawFinished();  // from the draw view; a refused draw ends the loop
  void Stop();

  Ref<engine::PopupList> popupList;
  State state{};
  Ref<ButtonEx> drawButton, stopButton, closeButton;
  Ref<UIPanelSingleContainer> lootContainer;
  Ref<DrawSystemManagerView> drawView;

  void Start() override;
  static void Describe(engine::TypeInfo<QuickDrawPanel>& type);

 private:
  static inline Ref<QuickDrawPanel> current_;
};

}  // namespace Tolvane::Mirel::View::Panel
