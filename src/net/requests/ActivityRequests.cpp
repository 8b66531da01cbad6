#include "net/requests/ActivityRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterActivityRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
