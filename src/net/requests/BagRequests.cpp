#include "net/requests/BagRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterBagRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
