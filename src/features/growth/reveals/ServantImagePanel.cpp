#include "features/growth/reveals/ServantImagePanel.h"

#include "features/growth/development/DevelopmentViews.h"
#include "features/growth/development/VGUPhoto.h"
#include "features/growth/reveals/ServantGiftCloth.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void ServantImagePanel::Awake() {
  UIPanelSingle::Awake();
  servantDevelopMainInfoView = Owner()->Get<ServantDevelopMainInfoView>();
  OnClick(openButton, {this, [this] { SwitchState(true); }});
  OnClick(closeButton, {this, [this] { SwitchState(false); }});
}

void ServantImagePanel::OnEnable() {
  UIPanelSingle::OnEnable();
  SwitchState(false);
}

void ServantImagePanel::OnDisable() {
  LeaveBackKey();
  UIPanelSingle::OnDisable();
}

void ServantImagePanel::SwitchState(bool isOpen) {
  Show(container, isOpen);
  if (!isOpen) return LeaveBackKey();
  TakeBackKey();
  const SingleServantViewModel& servant = servantDevelopMainInfoView->Model();
  photo->SetData(std::make_shared<UIDataBase>(servant.ServantCardID));
  servantGiftCloth->SetData(std::make_shared<ServantGiftClothData>(servant.ServantCardID, servant.CurrentImange));
}

void ServantImagePanel::Describe(engine::TypeInfo<ServantImagePanel>& type) {
  FIELDS(openButton, closeButton, container, servantGiftCloth, photo);
}

}  // namespace Tolvane::Mirel::View::Panel
