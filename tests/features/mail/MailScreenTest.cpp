#include <gmock/gmock.h>

#include "audio/AudioManager.h"
#include "core/Edition.h"
#include "core/GlobalObjects.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "features/lobby/MainCameraController.h"
#include "features/lobby/MainUIRoot.h"
#include "features/mail/MailPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/Mail.h"
#include "proto/common_info.pb.h"
#include "proto/mail.pb.h"
#include "support/Player.h"
#include "support/TestMessage.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::MailPanelController;
using testing::ElementsAre;

class MailScreenTest : public testing::Test {
 protected:
  MailScreenTest() { player.EnterLobby(); }

  // From top to bottom, such as "Festival 2025-12-24", with a star for an unread one.
  std::vector<std::string> Rows() const {
    std::vector<Ref<MailContentInfoView>> rows = engine::FindAll<MailContentInfoView>();
    std::ranges::sort(rows, std::greater(), [](const auto& row) { return row->Owner()->Position().y; });
    std::vector<std::string> texts;
    for (const auto& row : rows)
      texts.push_back(row->title->Text() + " " + row->date->Text() + (row->unreadMark->ActiveSelf() ? "*" : ""));
    return texts;
  }
  static bool IsViewLocked() { return GlobalObjects::MainUIRoot->control->IsFaghting; }
  static int CloseActions() { return UIWindowsManager::GetInstance().Count(); }

  Player player;
};

TEST_F(MailScreenTest, ThePlayerEmptiesTheMailboxByTaps) {
  player.Tap("Mail");
  EXPECT_THAT(Rows(),
              ElementsAre("Festival 2025-12-24*", "A gift 2025-12-23", "News 2025-12-22*", "Welcome 2025-12-20"));
  player.Tap("Festival");
  EXPECT_TRUE(player.Sees("(2025-12-24)"));
  EXPECT_EQ(Rows().front(), "Festival 2025-12-24");
  player.Tap("Take gifts");
  player.Tap("Collect");
  EXPECT_FALSE(player.Sees("Take gifts"));
  player.Tap("Take all");
  player.Tap("Confirm");
  player.Tap("Collect");
  EXPECT_THAT(Rows(), ElementsAre("News 2025-12-22*", "Welcome 2025-12-20"));
  player.Tap("Take all");
  EXPECT_TRUE(player.WaitFor("There is nothing to take."));
  player.Tap("Welcome");
  player.Tap("mail/delete");
  EXPECT_THAT(Rows(), ElementsAre("News 2025-12-22*"));
  player.Tap("Delete all");
  player.Tap("Confirm");
  EXPECT_TRUE(player.WaitFor("No letters today. The post balloon comes at dusk."));
  player.Tap("Delete all");
  EXPECT_TRUE(player.WaitFor("There is no mail to delete."));
}

TEST_F(MailScreenTest, AGiftThatTheBagHasNoRoomForWaits) {
  player.Tap("Mail");
  player.Tap("Festival");
  CurrentUser().GetPackage().ChangeItemCount(3001, 999);
  const int letters = static_cast<int>(Rows().size());
  player.Tap("Take gifts");
  EXPECT_TRUE(player.WaitFor("You cannot carry all of this. What does not fit is lost. Take it anyway?"));
  player.Tap("no");
  EXPECT_EQ(Rows().size(), letters);
  player.Tap("Take gifts");
  player.Tap("yes");
  player.Tap("Collect");
  EXPECT_EQ(Rows().size(), letters - 1);
}

TEST_F(MailScreenTest, TheLettersThatAreLeftFollowTheChosenLanguage) {
  player.Tap("Mail");
  player.Tap("News");
  player.Tap("Take all");
  player.Tap("Confirm");
  player.Tap("Collect");
  player.Back();  // which waits for the other parcel
  player.Tap("Collect");
  player.Tap("Welcome");
  player.Tap("mail/delete");
  player.Back();
  player.Tap("options");
  player.Tap("options/language");
  player.Tap("简体中文");
  player.Tap("left/back");
  player.Tap("邮件");
  EXPECT_THAT(Rows(), ElementsAre("新鲜事 2025-12-22"));
}

TEST_F(MailScreenTest, NoLetterIsLostBetweenLanguagesWithTheSameTexts) {
  Edition::SetLanguage(Edition::Language::jp);  // whose texts are English
  player.Tap("options");
  player.Tap("options/language");
  player.Tap("English");
  player.Tap("left/back");
  player.Tap("Mail");
  EXPECT_EQ(Rows().size(), 4);
}

TEST_F(MailScreenTest, LeavesTheLobbyAsItWasAlsoWhileAnAnswerIsToCome) {
  const int closeActions = CloseActions();
  player.Tap("Mail");
  EXPECT_TRUE(IsViewLocked());
  MailPanelController::current->LeanCloud();
  UIWindowsManager::GetInstance().DoCloseAction();
  EXPECT_FALSE(IsViewLocked());
  EXPECT_EQ(CloseActions(), closeActions);
  player.Wait(1);
  EXPECT_FALSE(MailPanelController::current->Owner()->ActiveSelf());
}

TEST_F(MailScreenTest, TheMusicOfTheScreenBelowGoesOn) {
  const auto& audio = Mirel::Core::Manager::Audio::AudioManager::GetInstance();
  player.Tap("corner/adventure");
  const int64_t music = audio.GetCurrPlayingBgmID();
  player.Tap("right/phone");
  player.Tap("screen/mail");
  player.Wait(0.5f);
  EXPECT_EQ(audio.GetCurrPlayingBgmID(), music);
}

TEST_F(MailScreenTest, OpensAtTheTopOfItsListEachTime) {
  mailmod::MailResult fetched;
  for (int i = 10; i < 30; ++i) {
    mailmod::MailDetail& mail = *fetched.add_normalmail();
    mail.set_mailid(std::to_string(i));
    mail.set_title(std::to_string(i));
    mail.set_receivetime(fmt::format("2026-12-{}", i));
  }
  player.Tap("Mail");
  CurrentUser().GetMails().UpdateMail(fetched.normalmail(), fetched.specialmail());
  player.Wait(0.5f);
  const auto top = [] {
    const auto rows = engine::FindAll<MailContentInfoView>();
    return std::ranges::max(rows, {}, [](const auto& row) { return row->Owner()->Position().y; })
        ->Owner()
        ->Position()
        .y;
  };
  const float before = top();
  player.Tap("10");  // the last one
  EXPECT_GT(top(), before);
  player.Back();
  player.Wait(0.5f);
  player.Tap("Mail");
  EXPECT_EQ(Rows().front(), "29 2026-12-29*");
  EXPECT_NEAR(top(), before, 0.01f);
}

TEST_F(MailScreenTest, NewMailIsSortedInAndTheOpenOneMayGo) {
  player.Tap("Mail");
  player.Tap("Festival");
  const auto fetched = MessageOf<mailmod::MailResult>(
      "NormalMail { MailID: '1' Title: '12345678' ReceiveTime: '2026-12-23 10:00:00' }"
      "NormalMail { MailID: '2' Title: '[b]123456789[/b]' ReceiveTime: '2026-12-24 10:00:00' }"
      "NormalMail { MailID: '3' Title: 'Odd' ReceiveTime: 'some day' }"
      "NormalMail { MailID: '4' Title: 'Short' ReceiveTime: '2026-12' }");
  CurrentUser().GetMails().UpdateMail(fetched.normalmail(), fetched.specialmail());
  player.Wait(0.5f);
  EXPECT_THAT(Rows(), ElementsAre("12345678.. 2026-12-24*", "12345678 2026-12-23*", "Short 2026-12*", "Odd some day*"));
  EXPECT_FALSE(player.Sees("Take gifts"));
}

TEST(MailRefusalTest, AGiftThatTheServerRefusesIsToldOfAndThePlayerGoesOn) {
  const auto refusal = MessageOf<actionmod::CommonInfo>("Result: 'gone'");
  Player player({.replies = {{"MailGetAttach", refusal.SerializeAsString()}}});
  player.EnterLobby();
  player.Tap("Mail");
  player.Tap("Festival");
  player.Expect("parse result failed:gone");
  player.Expect("Fail::E999999");
  player.Tap("Take gifts");
  EXPECT_TRUE(player.WaitFor("That is not possible now."));
  player.Back();
  player.Tap("Mail");
  EXPECT_TRUE(player.Sees("Take all"));
}

}  // namespace
}  // namespace Tolvane
