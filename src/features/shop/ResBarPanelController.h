// The bar above the lobby's screens, with the way back and the player's resources.
// Incomplete: one layout for all screens, and nothing can be bought.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane::Mirel::View::Panel {

class ResBarPanelController : public UIPanelBase {
 public:
  Ref<SceneObject> resources;
  Ref<SceneObject> backButton;
  Ref<SceneObject> homeButton;
  Ref<SceneObject> phone;
  Ref<engine::Label> stamina;
  Ref<engine::Label> gold;
  Ref<engine::Label> diamonds;
  Ref<engine::Animator> NewRemind;  // the red dot of the phone button

  void UpdatePanel() override;
  void GoBack();
  void GoHome();
  void OpenPhone();
  void PhoneRemind(bool _isPlay);
  void MainSceneSetResouce() {}   // stamina, gold and diamonds
  void HeroPanelSetRessouce() {}  // the currencies of outfits

  void Update() override;
  static void Describe(engine::TypeInfo<ResBarPanelController>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
