#include "engine/types/TypeRegistry.h"
#include "features/shop/bar/AddActivityVit.h"
#include "features/shop/bar/AddVit.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "features/shop/bar/ResBarViews.h"
#include "features/shop/bar/ResouceItem.h"

namespace Tolvane {

void RegisterResourceBar(engine::TypeRegistry& types) {
  types.Add<ActivityVitItem>();
  types.Add<AddActivityVit>();
  types.Add<AddVit>();
  types.Add<ApResBarView>();
  types.Add<GiftView>();
  types.Add<ResouceItem>();
  types.Add<ResourceBarUseStaminaItemView>();
  types.Add<UseSpStaminaItemView>();
  types.Add<Mirel::View::Panel::ResBarPanelController>();
}

}  // namespace Tolvane
