#include "features/growth/development/VGUPhoto.h"

#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiTween.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

void VGUPhoto::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  if (!Data()) return;
  skinIndex = UITool::GetServantImageSerial(id, 0);
  image->SetPicture(UITool::GetServantImage(id, true, skinIndex));
}

void VGUPhoto::ClosePanel(Function callback) {
  image->SetPicture(nullptr);
  UITool::UnloadServantImage(id, true, skinIndex);
  UIPanelSingle::ClosePanel(std::move(callback));
}

void VGUPhoto::SetColor(Color color) {
  if (tweenerColor->to == color) return;
  tweenerColor->from = image->Tint();
  tweenerColor->to = color;
  tweenerColor->ResetToBeginning();
  tweenerColor->PlayForward();
}

void VGUPhoto::Describe(engine::TypeInfo<VGUPhoto>& type) { FIELDS(image, tweenerColor); }

}  // namespace Tolvane::Mirel::View::Panel
