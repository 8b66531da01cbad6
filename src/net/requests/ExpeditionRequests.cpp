#include "net/requests/ExpeditionRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

GetCSCInfo::GetCSCInfo(bool useClientData) : UseClientData(useClientData) {
  msgType = NetMsgType::CSC;
  InitParams(30704);
}

void GetCSCInfo::AddArgumentsBeforeSend() { AddArgument(NetMsgField::rid, ProtocolConstant::Instance().RoleID); }

GetCSCRank::GetCSCRank() : GameRequestBase(30714, NetMsgType::CSC) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterExpeditionRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(GetCSCInfo);
  REQUEST(GetCSCRank);
}

}  // namespace Tolvane
