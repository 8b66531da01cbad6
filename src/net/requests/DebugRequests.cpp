#include "net/requests/DebugRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterDebugRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
