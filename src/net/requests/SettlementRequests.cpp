#include "net/requests/SettlementRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterSettlementRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
