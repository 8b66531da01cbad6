#include "net/requests/ShopRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

GetSetData::GetSetData(std::string ids) : ids(std::move(ids)) {
  msgType = NetMsgType::shop;
  InitParams(30112);
}

void GetSetData::AddArgumentsBeforeSend() {
  AddArgument(NetMsgField::rid, ProtocolConstant::Instance().RoleID);
  AddArgument(NetMsgField::shopsetids, ids);
}

void GetSetData::OnProtoBufData(const engine::Bytes&) {
  DealResult(ids);
  OnSuccess();
}

AllShopSet::AllShopSet() : GameRequestBase(30111, NetMsgType::shop) {}
GetCycleShopInfo::GetCycleShopInfo() : GameRequestBase(30125, NetMsgType::resource) {}
AllOrderInfo::AllOrderInfo() : GameRequestBase(30117) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterShopRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(GetSetData);
  REQUEST(AllShopSet);
  REQUEST(GetCycleShopInfo);
  REQUEST(AllOrderInfo);
}

}  // namespace Tolvane
