#include "net/requests/MailRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

MailFatchAll::MailFatchAll() : GameRequestBase(30090, NetMsgType::mail) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterMailRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(MailFatchAll);
}

}  // namespace Tolvane
