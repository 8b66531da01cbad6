#include "net/requests/MailRequests.h"

#include "core/GMath.h"
#include "core/UtilLog.h"
#include "model/UserInfo.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "net/NetIOErrorCode.h"
#include "net/requests/GameReply.h"
#include "proto/mail.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

MailFatchAll::MailFatchAll() : GameRequest(30090, NetMsgType::mail) {}

void MailFatchAll::Apply(const mailmod::MailResult& reply) {
  Entity::UserInfo::GetInstance().GetMails().UpdateMail(reply.normalmail(), reply.specialmail());
}

MailUpdateCommonState::MailUpdateCommonState(const std::string& mailids)
    : GameRequest(30092, NetMsgType::unassign, {{NetMsgField::mailids, mailids}}) {}

MailUpdateSpecialState::MailUpdateSpecialState(const std::string& mailids)
    : GameRequest(30093, NetMsgType::unassign, {{NetMsgField::mailids, mailids}}) {}

void MailAction::OnReply(const actionmod::CommonInfo& reply) {
  if (!IsOKValue(reply.result())) {
    UtilLog::LogError("parse result failed:{}", reply.result());
    return OnFail(NetIOErrorCode::E999999);
  }
  ApplySideData(reply);
  Done();
  OnSuccess();
}

MailGetAttach::MailGetAttach(const std::string& mailids)
    : MailAction(30091, NetMsgType::unassign, {{NetMsgField::mailids, mailids}}) {}

MailDeleteNormal::MailDeleteNormal(const std::string& mailids)
    : MailAction(30094, NetMsgType::unassign, {{NetMsgField::mailids, mailids}}) {}

MailDrawFake::MailDrawFake() : MailAction(30095) {}

void MailDrawFake::Done() {
  Entity::ObservablePlayer& player = Entity::UserInfo::GetInstance().GetPlayer();
  player.SetFakeDrawMailTimes(GMath::Sum(player.FakeDrawMailTimes(), 1));
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterMailRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<MailFatchAll>();
  types.Add<MailGetAttach>();
  types.Add<MailUpdateCommonState>();
  types.Add<MailUpdateSpecialState>();
  types.Add<MailDeleteNormal>();
  types.Add<MailDrawFake>();
}

}  // namespace Tolvane
