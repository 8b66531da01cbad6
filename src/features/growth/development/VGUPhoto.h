// The portrait of a servant on its isle.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// Its record is a UIDataBase with the servant's id. It stays empty while the servant wears another outfit than its own,
// which a ServantGiftCloth shows.
class VGUPhoto : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void ClosePanel(Function callback) override;
  void SetColor(Color color);  // fades to that tint

  Ref<engine::TextureWidget> image;
  Ref<engine::TweenColor> tweenerColor;
  int skinIndex = 0;  // the serial of the outfit that the servant wears

  static void Describe(engine::TypeInfo<VGUPhoto>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
