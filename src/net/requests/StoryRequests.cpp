#include "net/requests/StoryRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterStoryRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
