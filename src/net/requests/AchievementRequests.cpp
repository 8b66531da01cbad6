#include "net/requests/AchievementRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterAchievementRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
