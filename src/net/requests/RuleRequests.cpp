#include "net/requests/RuleRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane {

void RegisterRuleRequests(engine::TypeRegistry&) {}

}  // namespace Tolvane
