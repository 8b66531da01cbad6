#include "engine/types/TypeRegistry.h"
#include "features/growth/favour/GetSVPieceWayPanel.h"
#include "features/growth/favour/StarUpSuccPanel.h"

namespace Tolvane {

void RegisterFavour(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<StarUpSuccPanel>();
}

}  // namespace Tolvane
