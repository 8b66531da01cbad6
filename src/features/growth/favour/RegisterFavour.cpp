#include "engine/types/TypeRegistry.h"
#include "features/growth/favour/ExpProps.h"
#include "features/growth/favour/FavorPanelControl.h"
#include "features/growth/favour/GetSVPieceWayPanel.h"
#include "features/growth/favour/StarUpSuccPanel.h"

namespace Tolvane {

void RegisterFavour(engine::TypeRegistry& types) {
  types.Add<ServantStarSweepView>();

  using namespace Mirel::View::Panel;
  types.Add<ExpProps>();
  types.Add<FavorHead>();
  types.Add<FavorPanelControl>();
  types.Add<GetSVPieceWayPanel>();
  types.Add<StarUpSuccPanel>();
}

}  // namespace Tolvane
