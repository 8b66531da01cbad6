#include "engine/types/TypeRegistry.h"
#include "features/chat/UIChat.h"

namespace Tolvane {

void RegisterChat(engine::TypeRegistry& types) { types.Add<UIChat>(); }

}  // namespace Tolvane
