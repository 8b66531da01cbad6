#include "net/requests/ExpeditionPathRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterExpeditionPathRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
