#include "net/requests/ProfileRequests.h"

#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/DrawResultData.h"
#include "model/player/ObservablePlayer.h"
#include "net/requests/GameReply.h"
#include "proto/loot_info.pb.h"
#include "proto/misc.pb.h"
#include "proto/rate.pb.h"
#include "proto/vip.pb.h"
#include "rules/RewardEntries.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

constexpr auto kRole = NetMsgType::roleInfo;

}  // namespace

// What the player shows

ChangeHead::ChangeHead(int headid) : GameRequest(20005, kRole, {{NetMsgField::head, headid}}) {}
ChangeHeadBox::ChangeHeadBox(int headboxid) : GameRequest(20006, kRole, {{NetMsgField::headbox, headboxid}}) {}
ChangeTitle::ChangeTitle(const std::string& title) : GameRequest(20012, kRole, {{NetMsgField::title, title}}) {}
ChangeBordSvAction::ChangeBordSvAction(const std::string& bordid)
    : GameRequest(20011, kRole, {{NetMsgField::board, bordid}}) {}

// VIP

VipInfo::VipInfo() : GameRequest(20008, kRole) {}

void VipInfo::Apply(const vipmod::VipInstance& reply) {
  Entity::ObservablePlayer& player = CurrentPlayer();
  player.SetVip2GiftState(reply.vip2gift());
  player.SetVip5GiftState(reply.vip5gift());
  player.SetRechargeVipExp(reply.rechargevipexp());
  player.SetTotalExpireVipExp(reply.totalexpirevipexp());

  player.DayVipExps().clear();
  for (const vipmod::OneDayVipExp& day : reply.vipexps()) player.DayVipExps().push_back(Entity::DayVipExp::Of(day));
}

void VipGift::OnReply(const lootmod::LootResult& reply) {
  Apply(reply);
  OnSuccess();
}

ReceiveVip2Gift::ReceiveVip2Gift() : VipGift(20009, kRole) {}
ReceiveVip5Gift::ReceiveVip5Gift() : VipGift(20010, kRole) {}

// Codes for rewards

Redeem::Redeem(const std::string& redeemCode)
    : GameRequest(20013, kRole,
                  {{NetMsgField::userid, ProtocolConstant::Instance().UID}, {NetMsgField::code, redeemCode}}) {}

void Redeem::Apply(const lootmod::LootResult& reply) {
  DearResult.CallGuarded(0, reply.isspecialrcode(), reply.lootobjects());
}

CheckRedeemFunction::CheckRedeemFunction() : GameRequest(20014, kRole) {}

void CheckRedeemFunction::Apply(const miscmod::ModuleEnable& reply) {
  ProtocolConstant::Instance().EnableRedeem = reply.redeem();
}

// Binding

BindPhoneOrEmailAndIDCardVerification::BindPhoneOrEmailAndIDCardVerification(
    std::string flag, std::string email, std::string phone, const std::string& password, const std::string& code,
    const std::string& name, const std::string& identity)
    : GameRequest(20015, NetMsgType::unassign,
                  {{NetMsgField::flag, flag},
                   {NetMsgField::email, email},
                   {NetMsgField::phone, phone},
                   {NetMsgField::password, password},
                   {NetMsgField::code, code},
                   {NetMsgField::name, name},
                   {NetMsgField::identity, identity}}),
      flag_(std::move(flag)),
      email_(std::move(email)),
      phone_(std::move(phone)) {}

// The server has bound it, also when the reward cannot be read.
void BindPhoneOrEmailAndIDCardVerification::OnProtoBufData(const engine::Bytes& bytes) {
  Bind();
  GameRequest::OnProtoBufData(bytes);
}

void BindPhoneOrEmailAndIDCardVerification::Apply(const lootmod::LootResult& reply) {
  const auto [loot, weapons] = Entity::RewardEntries::Take(reply.lootobjects());
  DealResult.CallGuarded(loot, weapons);
}

void BindPhoneOrEmailAndIDCardVerification::Bind() const {
  ProtocolConstant& session = ProtocolConstant::Instance();
  if (flag_ == "1" || flag_ == "4") session.LoginMail = email_;
  if (flag_ == "2" || flag_ == "5") {
    session.LoginPhone = phone_;
    CurrentPlayer().SetIsReceivePhoneReward(true);
  }
  if (flag_ == "3" || flag_ == "4" || flag_ == "5") session.IsRealNameUser = true;
}

ReceiveBindPhoneReward::ReceiveBindPhoneReward() : LootRequest(21003, kRole) {}

// The session

GetChatInfo::GetChatInfo() : GameRequest(20007, kRole) {}

void GetChatInfo::Apply(const miscmod::Leancloud& reply) {
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.WordChannelID = reply.worldid();
  session.SysChannelID = reply.sysmsgid();
  session.NotifyChannelID = reply.notifyid();
}

GetRateInfo::GetRateInfo() : GameRequest(40015) {}

void GetRateInfo::Apply(const ratemod::RateInfos& reply) { CurrentUser().SetRateInfos(reply); }

UploadDeviceInfo::UploadDeviceInfo(const std::string& deviceInfo)
    : PathRequest(8101, "temp/active/upload", {{"uid", ProtocolConstant::Instance().UID}, {"eid", deviceInfo}}) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterProfileRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<ChangeHead>();
  types.Add<ChangeHeadBox>();
  types.Add<GetChatInfo>();
  types.Add<VipInfo>();
  types.Add<ReceiveVip2Gift>();
  types.Add<ReceiveVip5Gift>();
  types.Add<ChangeBordSvAction>();
  types.Add<ChangeTitle>();
  types.Add<Redeem>();
  types.Add<CheckRedeemFunction>();
  types.Add<BindPhoneOrEmailAndIDCardVerification>();
  types.Add<ReceiveBindPhoneReward>();
  types.Add<GetRateInfo>();
  types.Add<UploadDeviceInfo>();
}

}  // namespace Tolvane
