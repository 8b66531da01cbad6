#include "net/requests/CombatRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterCombatRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
