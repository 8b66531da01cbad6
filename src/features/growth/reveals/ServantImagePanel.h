// Shows the servant of the growth screen alone, in full size.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ServantDevelopMainInfoView;
}

namespace Tolvane::Mirel::View::Panel {

class ServantGiftCloth;
class VGUPhoto;

// Begins with the picture closed each time that it is shown.
class ServantImagePanel : public UIPanelSingle {
 public:
  void SwitchState(bool isOpen);
  Function BackAction() override {
    return {this, [this] { SwitchState(false); }};
  }

  Ref<ButtonEx> openButton, closeButton;
  Ref<SceneObject> container;              // holds the two pictures, of which one shows something
  Ref<ServantGiftCloth> servantGiftCloth;  // for a gift outfit
  Ref<VGUPhoto> photo;                     // for the servant's own
  Ref<ServantDevelopMainInfoView> servantDevelopMainInfoView;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<ServantImagePanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
