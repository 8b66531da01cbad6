#include "net/requests/GuildRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterGuildRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
