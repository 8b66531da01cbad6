#include "net/requests/ExpeditionRequests.h"

#include "net/NetMsgField.h"
#include "net/ProtocolConstant.h"

namespace Tolvane::Mirel::Data::NetIO {

GetCSCInfo::GetCSCInfo(bool useClientData) : UseClientData(useClientData) {
  msgType = NetMsgType::CSC;
  InitParams(30704);
}

void GetCSCInfo::AddArgumentsBeforeSend() { AddArgument(NetMsgField::rid, ProtocolConstant::Instance().RoleID); }

}  // namespace Tolvane::Mirel::Data::NetIO
