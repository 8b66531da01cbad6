#include "net/requests/ProfileRequests.h"

#include "model/ObservablePlayer.h"
#include "model/UserInfo.h"
#include "net/requests/GameReply.h"
#include "proto/misc.pb.h"
#include "proto/rate.pb.h"
#include "proto/vip.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

UploadDeviceInfo::UploadDeviceInfo(const std::string& deviceInfo)
    : PathRequest(8101, "temp/active/upload", {{"uid", ProtocolConstant::Instance().UID}, {"eid", deviceInfo}}) {}

VipInfo::VipInfo() : GameRequest(20008, NetMsgType::roleInfo) {}

void VipInfo::Apply(const vipmod::VipInstance& reply) {
  Entity::ObservablePlayer& player = Entity::UserInfo::GetInstance().GetPlayer();
  player.SetVip2GiftState(reply.vip2gift());
  player.SetVip5GiftState(reply.vip5gift());
  player.SetRechargeVipExp(reply.rechargevipexp());
  player.SetTotalExpireVipExp(reply.totalexpirevipexp());
  player.DayVipExps().clear();
  for (const vipmod::OneDayVipExp& day : reply.vipexps()) player.DayVipExps().push_back(Entity::DayVipExp::Of(day));
}

CheckRedeemFunction::CheckRedeemFunction() : GameRequest(20014, NetMsgType::roleInfo) {}

void CheckRedeemFunction::Apply(const miscmod::ModuleEnable& reply) {
  ProtocolConstant::Instance().EnableRedeem = reply.redeem();
}

GetChatInfo::GetChatInfo() : GameRequest(20007, NetMsgType::roleInfo) {}

void GetChatInfo::Apply(const miscmod::Leancloud& reply) {
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.WordChannelID = reply.worldid();
  session.SysChannelID = reply.sysmsgid();
  session.NotifyChannelID = reply.notifyid();
}

GetRateInfo::GetRateInfo() : GameRequest(40015) {}
void GetRateInfo::Apply(const ratemod::RateInfos& reply) { Entity::UserInfo::GetInstance().SetRateInfos(reply); }

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterProfileRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(UploadDeviceInfo);
  REQUEST(VipInfo);
  REQUEST(CheckRedeemFunction);
  REQUEST(GetChatInfo);
  REQUEST(GetRateInfo);
}

}  // namespace Tolvane
