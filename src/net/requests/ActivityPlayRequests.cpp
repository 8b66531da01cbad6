#include "net/requests/ActivityPlayRequests.h"

#include "net/NetMsgField.h"
#include "net/ProtocolConstant.h"

namespace Tolvane::Mirel::Data::NetIO {

GetActivityPlayInfo::GetActivityPlayInfo() {
  msgType = NetMsgType::activePlay;
  InitParams(35001);
}

void GetActivityPlayInfo::AddArgumentsBeforeSend() {
  AddArgument(NetMsgField::rid, ProtocolConstant::Instance().RoleID);
}

}  // namespace Tolvane::Mirel::Data::NetIO
