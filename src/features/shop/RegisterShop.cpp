#include "engine/types/TypeRegistry.h"
#include "features/shop/ActivityBuyView.h"
#include "features/shop/NewShopPanelControl.h"
#include "features/shop/PackagePanelController.h"
#include "features/shop/RecoveryPanelController.h"
#include "features/shop/ResBarPanelController.h"

namespace Tolvane {

void RegisterShop(engine::TypeRegistry& types) {
  types.Add<Mirel::View::Panel::ResBarPanelController>();
  types.Add<ActivityBuyView>();
  types.Add<Mirel::View::Panel::ChangePanel>();
  types.Add<Mirel::View::Panel::NewShopPanelControl>();
  types.Add<Mirel::View::Panel::PackagePanelController>();
  types.Add<RecoveryPanelController>();
}

}  // namespace Tolvane
