// The development panel of the lead character, which opens over her close-up in the lobby.
// Incomplete: has her outfits only.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;

// Opens with nothing, or with a ClothUIData that names the outfit to show at once.
class HeroDevPanel : public UIPanelSingle {
 public:
  static inline Ref<HeroDevPanel> current;

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function callback) override;
  Function BackAction() override { return {this, &HeroDevPanel::Leave}; }
  void Leave();
  void OpenOutfits() { ShowOutfits(nullptr); }

  Ref<LoadUIPanelSingle> outfits;

  static void Describe(engine::TypeInfo<HeroDevPanel>& type);

 private:
  void ShowOutfits(UIDataPtr data);
};

// The board on which the lobby shows a servant.
// Incomplete: has no window; the camera returns at once.
struct ServantDisplayGesturePanel {
  static void Open(Function onClose) { onClose(); }
};

}  // namespace Tolvane::Mirel::View::Panel
