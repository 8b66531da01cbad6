#include "engine/types/TypeRegistry.h"
#include "features/servants/ServantIcons.h"

namespace Tolvane {

void RegisterServants(engine::TypeRegistry& types) {
  types.Add<ServantIconInfo>();
  types.Add<ServantWpIconInfo>();
}

}  // namespace Tolvane
