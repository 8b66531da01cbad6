#include "net/requests/AccountRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterAccountRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
