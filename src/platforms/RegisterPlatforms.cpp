#include "engine/types/TypeRegistry.h"
#include "platforms/IAPStoreHelper.h"

namespace Tolvane {

void RegisterPlatforms(engine::TypeRegistry& types) { types.Add<IAPStoreHelper>(); }

}  // namespace Tolvane
