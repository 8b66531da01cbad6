#include "engine/types/TypeRegistry.h"
#include "features/activities/AwardUtils.h"

namespace Tolvane {

void RegisterActivities(engine::TypeRegistry& types) {
  using namespace Mirel::Common::Utils;
  types.Add<AwardUtils>();
}

}  // namespace Tolvane
