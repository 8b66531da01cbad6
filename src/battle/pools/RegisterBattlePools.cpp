#include "battle/pools/ObjectPool.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattlePools(engine::TypeRegistry& types) { types.Add<ObjectPool>(); }

}  // namespace Tolvane
