#include "net/requests/WeaponRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterWeaponRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
