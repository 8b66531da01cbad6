#include "model/player/Mail.h"

#include <gmock/gmock.h>
#include <google/protobuf/text_format.h>

#include "engine/app/World.h"
#include "proto/loot_info.pb.h"
#include "proto/mail.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// "a B": the mail with the id a is unread, B was read.
Mail::Details Mails(const std::string& ids) {
  Mail::Details mails;
  for (char id : ids) {
    if (id == ' ') continue;
    mailmod::MailDetail& mail = *mails.Add();
    mail.set_mailid(std::string(1, static_cast<char>(std::tolower(id))));
    mail.set_readed(std::isupper(id));
  }
  return mails;
}

std::vector<std::string> Ids(const Mail::Mails& mails) {
  std::vector<std::string> ids;
  for (const auto& mail : mails) ids.push_back(mail->MailContentID());
  return ids;
}

class MailTest : public testing::Test {
 protected:
  void ExpectUnread(int count) {
    EXPECT_EQ(box_.NewMailNum(), count);
    EXPECT_EQ(box_.HaveNewMail(), count > 0);
  }

  engine::World world_;
  Mail box_;
};

TEST_F(MailTest, TakesOverTheServersListsAndKeepsTheObjectsOfMailsThatStay) {
  box_.UpdateMail(Mails("a b C"), Mails("x"));
  EXPECT_THAT(Ids(box_.getCommonMails()), ElementsAre("a", "b", "c"));
  EXPECT_THAT(Ids(box_.getSpecialMails()), ElementsAre("x"));
  ExpectUnread(3);

  const Mail::MailPtr a = box_.getCommonMails()[0], c = box_.getCommonMails()[2];
  for (int i = 0; i < 2; ++i) {
    box_.UpdateMail(Mails("d A e c"), Mails("X"));
    EXPECT_THAT(Ids(box_.getCommonMails()), ElementsAre("d", "e", "a", "c"));
    EXPECT_EQ(box_.getCommonMails()[2], a);
    EXPECT_EQ(box_.getCommonMails()[3], c);
    EXPECT_TRUE(a->Readed());
    EXPECT_FALSE(c->Readed());
    ExpectUnread(3);
  }

  box_.UpdateMail({}, {});
  EXPECT_THAT(Ids(box_.getCommonMails()), IsEmpty());
  ExpectUnread(0);
}

TEST_F(MailTest, CountsUnreadMailsWhenSomeGo) {
  box_.UpdateMail(Mails("a B"), Mails("a y"));
  box_.ReceiveAttachAndRemove("a");
  EXPECT_THAT(Ids(box_.getCommonMails()), ElementsAre("a", "b"));
  EXPECT_THAT(Ids(box_.getSpecialMails()), ElementsAre("y"));
  ExpectUnread(2);
  box_.RemoveNormal("b");
  box_.RemoveNormal("y");
  ExpectUnread(2);
  box_.RemoveNormal("a");
  box_.ReceiveAttachAndRemove("y");
  ExpectUnread(0);
  box_.SetNewMailNum(-1);
  EXPECT_FALSE(box_.HaveNewMail());
}

TEST_F(MailTest, AMailTellsOnlyWhatIsNew) {
  mailmod::MailDetail content;
  ObservableSingleMail mail(content);
  int calls = 0;
  const auto subscription = mail.Subscribe([&](PropertyChangeedObservable&) { ++calls; });
  mail.Update(content);
  EXPECT_EQ(calls, 0);
  content.set_readed(true);
  content.set_status("kept");
  mail.Update(content);
  EXPECT_EQ(calls, 1);
  EXPECT_TRUE(mail.Readed());
  EXPECT_EQ(mail.Status(), "kept");
}

// One that brings more than the client can count keeps neither the rest of itself nor the other mails away.
TEST_F(MailTest, AMailHasWhatItBringsSorted) {
  mailmod::MailDetail content;
  ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(
      R"(Title: "\xff!" AttachID: 12 HaveAttach: true Attachs { Type: 3 id: 3001 Num: 5 } Attachs { Type: 13 Value: 70 }
         Attachs { Type: 3 id: 3001 Num: 5000000000 } Attachs { Type: 13 Value: 1 })",
      &content));
  ObservableSingleMail mail(content);
  EXPECT_EQ(mail.Title(), "\uFFFD!");
  EXPECT_EQ(mail.AttachID(), "12");
  EXPECT_EQ(mail.Loots().size(), 4);
  EXPECT_EQ(mail.LootList().LootItemsDict.Find(3001) ? *mail.LootList().LootItemsDict.Find(3001) : 0, 5);
  EXPECT_EQ(mail.LootList().GoldInc, 70);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
