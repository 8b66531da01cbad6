#include "features/mail/MailManager.h"

#include <gtest/gtest.h>

#include <numeric>
#include <set>

#include "engine/base/Text.h"
#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "proto/common_info.pb.h"
#include "proto/mail.pb.h"
#include "support/QueuedAwards.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"

namespace Tolvane {
namespace {

// Mail 1 is there twice: as a read letter, and as a parcel with 10 gold. Parcel 3 holds 200.
constexpr const char* kMails =
    "NormalMail { MailID: '1' Readed: true } NormalMail { MailID: '2' }"
    "SpecialMail { MailID: '1' Attachs { Type: 13 Value: 10 Num: 1 } }"
    "SpecialMail { MailID: '3' Attachs { Type: 13 Value: 200 Num: 1 } }";

class MailManagerTest : public testing::Test {
 protected:
  MailManagerTest() {
    Fetch(kMails);
    MainSceneManager::Setup();
    mailbox = engine::ViewModelContainer::Current().Find<MailManagerViewModel>();
    for (const char* request : {"MailGetAttach", "MailDeleteNormal"}) Answer(request, "ok");
    for (const char* request : {"MailUpdateCommonState", "MailUpdateSpecialState"}) Answer(request, "ok");
  }
  ~MailManagerTest() override { mailbox = nullptr; }

  static void Fetch(const std::string& reply) {
    const auto mails = MessageOf<mailmod::MailResult>(reply);
    CurrentUser().GetMails().UpdateMail(mails.normalmail(), mails.specialmail());
  }
  void Answer(const std::string& request, const std::string& result) {
    const auto reply = MessageOf<actionmod::CommonInfo>("Result: '" + result + "'");
    session.server.Answer("/" + request, {.body = reply.SerializeAsString()});
  }

  // Such as "letter 1, parcel 3 new; 1 unread".
  std::string Shown() const {
    std::set<std::string> mails;
    for (const auto& mail : mailbox->Mails)
      mails.insert((mail->IsSpecialMail ? "parcel " : "letter ") + mail->Info->MailID() + (mail->Readed ? "" : " new"));
    EXPECT_EQ(mailbox->HaveNew, mailbox->NotReadNum > 0);
    return engine::Text::Join({mails.begin(), mails.end()}, ", ") +
           fmt::format("; {} unread", mailbox->NotReadNum.Get());
  }
  std::vector<int64_t> Presented() {
    std::vector<int64_t> gold;
    for (const LotteryLootData& reward : awards.Take()) gold.push_back(reward.rawValue);
    return gold;
  }

  TestSession session;
  QueuedAwards awards;
  std::shared_ptr<MailManagerViewModel> mailbox;
};

TEST_F(MailManagerTest, CountAndMarkFollowEachStep) {
  EXPECT_EQ(Shown(), "letter 1, letter 2 new, parcel 1 new, parcel 3 new; 3 unread");
  mailbox->UpdateCommonMailState("2");
  mailbox->UpdateSpecialMailState("1");
  mailbox->UpdateSpecialMailState("1");
  EXPECT_EQ(Shown(), "letter 1, letter 2, parcel 1, parcel 3 new; 1 unread");
  session.Arrive();
  EXPECT_EQ(session.server.Requests().size(), 3u) << "the server also hears of a mail that was read before";
  mailbox->GetAttach("3");
  session.Arrive();
  EXPECT_EQ(Shown(), "letter 1, letter 2, parcel 1; 0 unread");
  Fetch("NormalMail { MailID: '2' } SpecialMail { MailID: '4' }");
  EXPECT_EQ(Shown(), "letter 2 new, parcel 4 new; 2 unread");
}

TEST_F(MailManagerTest, EachMailGivesItsOwnLootOnce) {
  struct Case {
    const char *ids, *fetchedMeanwhile;
    std::vector<int64_t> gold;
    const char* left;
  };
  const Case cases[] = {
      {"1|3", nullptr, {10, 200}, "letter 1, letter 2 new; 1 unread"},
      {"3|unknown|1", nullptr, {200, 10}, "letter 1, letter 2 new; 1 unread"},
      {"3|3", nullptr, {200}, "letter 1, letter 2 new, parcel 1 new; 2 unread"},
      {"1|3", "SpecialMail { MailID: '3' } SpecialMail { MailID: '5' }", {10, 200}, "parcel 5 new; 1 unread"},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.ids);
    Fetch("");
    Fetch(kMails);
    CurrentPlayer().SetGold(0);
    mailbox->GetAttach(each.ids);
    if (each.fetchedMeanwhile) Fetch(each.fetchedMeanwhile);
    EXPECT_EQ(CurrentPlayer().Gold(), 0) << "before the server has agreed";
    session.Arrive();
    EXPECT_EQ(session.server.Requests().back().Field("mailids"), each.ids);
    EXPECT_EQ(CurrentPlayer().Gold(), std::accumulate(each.gold.begin(), each.gold.end(), int64_t{0}));
    EXPECT_EQ(Presented(), each.gold);
    EXPECT_EQ(Shown(), each.left);
  }
}

TEST_F(MailManagerTest, NothingLeavesWhenTheServerRefuses) {
  const std::string before = Shown();
  for (const char* request : {"MailGetAttach", "MailDeleteNormal"}) Answer(request, "gone");
  mailbox->GetAttach("1|3");
  mailbox->DeleteNormal("1|2");
  session.Arrive();
  EXPECT_EQ(Shown(), before);
  EXPECT_EQ(CurrentPlayer().Gold(), 0);
  EXPECT_TRUE(Presented().empty());
}

TEST_F(MailManagerTest, ALetterLeavesTheParcelOfTheSameId) {
  mailbox->DeleteNormal("unknown|1");
  session.Arrive();
  EXPECT_EQ(Shown(), "letter 2 new, parcel 1 new, parcel 3 new; 3 unread");
}

TEST_F(MailManagerTest, WithoutAMailNothingIsSent) {
  mailbox->GetAttach("");
  mailbox->DeleteNormal("");
  session.Arrive();
  EXPECT_TRUE(session.server.Requests().empty());
}

TEST_F(MailManagerTest, AnAttachmentOfAnUnknownKindIsLeftOut) {
  Fetch("SpecialMail { MailID: '6' Attachs { Type: 12345 Value: 1 } Attachs { Type: 13 Value: 7 Num: 1 } }");
  EXPECT_EQ(mailbox->Mails[0]->Info->Attachs.size(), 1u);
  mailbox->GetAttach("6");
  session.Arrive();
  EXPECT_EQ(CurrentPlayer().Gold(), 7);
}

}  // namespace
}  // namespace Tolvane
