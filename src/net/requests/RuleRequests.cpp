#include "net/requests/RuleRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

GetRule1Data::GetRule1Data() : GameRequestBase(35006, NetMsgType::activePlay) {}
GetRule3Data::GetRule3Data() : GameRequestBase(35008, NetMsgType::activePlay) {}
GetRule4Data::GetRule4Data() : GameRequestBase(35023, NetMsgType::activePlay) {}
GetRule5Data::GetRule5Data() : GameRequestBase(35025, NetMsgType::activePlay) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterRuleRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(GetRule1Data);
  REQUEST(GetRule3Data);
  REQUEST(GetRule4Data);
  REQUEST(GetRule5Data);
}

}  // namespace Tolvane
