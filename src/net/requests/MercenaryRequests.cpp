#include "net/requests/MercenaryRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterMercenaryRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
