#include "engine/types/TypeRegistry.h"
#include "platforms/IAPStoreHelper.h"
#include "platforms/YijieHelper.h"

namespace Tolvane {

void RegisterPlatforms(engine::TypeRegistry& types) {
  types.Add<IAPStoreHelper>();
  types.Add<YijieHelper>();
}

}  // namespace Tolvane
