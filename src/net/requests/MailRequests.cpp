#include "net/requests/MailRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterMailRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
