#include "net/requests/MailRequests.h"

#include "model/UserInfo.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "proto/common_info.pb.h"
#include "proto/mail.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Mail) {
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  const auto unread = [&](int count) { return [&, count] { EXPECT_EQ(info.GetMails().NewMailNum(), count); }; };
  const auto fakeMails = [&](int count) {
    return [&, count] { EXPECT_EQ(info.GetPlayer().FakeDrawMailTimes(), count); };
  };
  const auto done = Reply<actionmod::CommonInfo>("Result: 'ok' extraInfo { ApOpen: 1 }");
  const auto refused = Reply<actionmod::CommonInfo>("Result: 'gone' extraInfo { ApOpen: 1 }");
  Check({
      {Make<MailFatchAll>(), "roleid=7",
       Reply<mailmod::MailResult>("NormalMail { MailID: 'a' } SpecialMail { MailID: 'b' }"), "success", unread(2)},
      {Make<MailFatchAll>(), "roleid=7", "", "success", unread(0)},
      {Make<MailUpdateCommonState>("a"), "roleid=7&mailids=a", refused, "side data, success"},
      {Make<MailUpdateSpecialState>("b"), "roleid=7&mailids=b", refused, "side data, success"},
      {Make<MailGetAttach>("b|c"), "roleid=7&mailids=b|c", done, "side data, success"},
      {Make<MailGetAttach>("b"), "roleid=7&mailids=b", Reply<actionmod::CommonInfo>("Result: 'ok'"), "success"},
      {Make<MailGetAttach>("b"), "roleid=7&mailids=b", refused, "failure E999999"},
      {Make<MailDeleteNormal>("a"), "roleid=7&mailids=a", done, "side data, success"},
      {Make<MailDeleteNormal>("a"), "roleid=7&mailids=a", refused, "failure E999999"},
      {Make<MailDrawFake>(), "roleid=7", done, "side data, success", fakeMails(1)},
      {Make<MailDrawFake>(), "roleid=7", refused, "failure E999999", fakeMails(1)},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
