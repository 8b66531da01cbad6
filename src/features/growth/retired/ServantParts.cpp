#include "features/growth/retired/ServantParts.h"

#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "features/growth/development/DevelopmentViews.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

void VGU_CvPanel::Awake() {
  UIPanelSingle::Awake();
  servantDevelopMainInfoView = Owner()->Get<ServantDevelopMainInfoView>();
  ScreenTools::OnClick(closeButton, {this, [this] { ClosePanel({}); }});
}

void VGU_CvPanel::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) UpdatePanel();
}

void VGU_CvPanel::UpdatePanel() {
  constexpr int64_t kServant = 10010001;
  constexpr int kFavour = 3;
  UIPanelSingle::UpdatePanel();
  soundItems->Create(VGU_CvItemData::ListFor(kServant, kFavour));
}

void VGU_CvPanel::Describe(engine::TypeInfo<VGU_CvPanel>& type) { FIELDS(soundItems, closeButton); }

}  // namespace Tolvane::Mirel::View::Panel
