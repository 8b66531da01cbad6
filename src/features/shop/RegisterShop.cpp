#include "engine/types/TypeRegistry.h"
#include "features/shop/ResBarPanelController.h"

namespace Tolvane {

void RegisterShop(engine::TypeRegistry& types) { types.Add<Mirel::View::Panel::ResBarPanelController>(); }

}  // namespace Tolvane
