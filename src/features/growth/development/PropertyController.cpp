#include "features/growth/development/PropertyController.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantClient.h"
#include "engine/core/Log.h"
#include "features/growth/development/SingleServantEvent.h"
#include "features/growth/development/VGU_CvItem.h"
#include "features/growth/servant/SingleServantViews.h"
#include "model/GameState.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {

using namespace Mirel::View::Panel;
using namespace ScreenTools;

void PropertyController::Awake() {
  PropertyShowView::Awake();
  user = Owner()->Get<SingleServantPropertyView>();
  OnClick(propButton, {this, &PropertyController::OpenPropPanel});
  OnClick(cvButton, {this, &PropertyController::OpenCvPanel});
}

void PropertyController::OnEnable() {
  PropertyShowView::OnEnable();
  SingleServantEvent::GetInstance().OnDataChange += {this, &PropertyController::UpdatePanelDelay};
}

void PropertyController::OnDisable() {
  SingleServantEvent::GetInstance().OnDataChange -= {this, &PropertyController::UpdatePanelDelay};
  PropertyShowView::OnDisable();
}

void PropertyController::OpenPanel(UIDataPtr) {
  PropertyShowView::OpenPanel(nullptr);
  if (!current) current = this;
  OpenPropPanel();
}

void PropertyController::OpenPage(bool isProp) {
  propButton->SetState(isProp ? ButtonEx::Normal : ButtonEx::Disabled, true);
  cvButton->SetState(isProp ? ButtonEx::Disabled : ButtonEx::Normal, true);
  Show(prop, isProp);
  Show(cv, !isProp);
}

void PropertyController::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const SingleServantViewModel& servant = user->Model();
  const int64_t id = servant.ServantCardID;
  if (const auto& property = servant.ServantPropertyComputedProperty.Get()) ShowProperty(*property);
  const TypeCsvServantClient* row = id != 0 ? ServantClientOf(id) : nullptr;
  if (!row) return;
  SetText(text, GameTables().GetName(row->desc));
  ShowStyle(*row);
  SetText(cvNameLabel, "cv." + GameTables().GetName(row->CV));
  ShowVoice(id);
}

void PropertyController::ShowVoice(int64_t servantID) {
  servantInfo = SingleServantEvent::GetInstance().servantInfo;
  weaponInfo = servantInfo->GetWeapon(servantInfo->selectWeaponID);
  for (const auto& row : soundItems->Create(VGU_CvItemData::ListFor(servantID, static_cast<int>(servantInfo->favLv)))) {
    if (const auto line = row.As<VGU_CvItem>()) line->UpdateLayer();
  }
}

void PropertyController::Describe(engine::TypeInfo<PropertyController>& type) {
  FIELDS(text, propButton, cvButton, prop, cv, soundItems, cvNameLabel);
}

}  // namespace Tolvane
