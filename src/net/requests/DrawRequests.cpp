#include "net/requests/DrawRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterDrawRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
