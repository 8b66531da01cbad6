#include "net/requests/NoticeRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterNoticeRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
