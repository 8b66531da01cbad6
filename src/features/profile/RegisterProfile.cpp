#include "engine/types/TypeRegistry.h"
#include "features/profile/TitleItem.h"

namespace Tolvane {

void RegisterProfile(engine::TypeRegistry& types) { types.Add<TitleItem>(); }

}  // namespace Tolvane
