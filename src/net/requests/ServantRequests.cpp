#include "net/requests/ServantRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterServantRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
