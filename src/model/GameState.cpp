/*
 * Forwards to the two singletons and reaches the player through the user, so callers share and may
 * change the same objects.
 */
#include "model/GameState.h"

#include "config/ManagerCsv.h"
#include "model/UserInfo.h"

namespace Tolvane {

using Mirel::Data::Entity::ObservablePlayer;
using Mirel::Data::Entity::UserInfo;

ManagerCsv& GameTables() { return ManagerCsv::GetInstance(); }
UserInfo& CurrentUser() { return UserInfo::GetInstance(); }
ObservablePlayer& CurrentPlayer() { return CurrentUser().GetPlayer(); }

}  // namespace Tolvane
