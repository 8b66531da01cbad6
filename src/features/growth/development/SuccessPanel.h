// The base of the panels that celebrate what a servant or weapon has gained, with light and sound.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class SuccessPanel : public UIPanelSingle {
 public:
  void ClosePanel(Function callback) override;  // also runs the callback of the opening, once
  Function BackAction() override { return {this, &SuccessPanel::Close}; }

  Ref<ButtonEx> closeButton;
  Ref<SceneObject> effSource, eff;  // the light's template, and its copy in this panel
  Function onCloseEvent;

  void Awake() override;
  static void Describe(engine::TypeInfo<SuccessPanel>& type);

 protected:
  void Celebrate(Function onClose);  // opens it, once its values are set

 private:
  void Close();
};

}  // namespace Tolvane::Mirel::View::Panel
