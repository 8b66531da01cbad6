#include "net/requests/RuneRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterRuneRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
