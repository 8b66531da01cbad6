#include "net/requests/ProgressRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterProgressRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
