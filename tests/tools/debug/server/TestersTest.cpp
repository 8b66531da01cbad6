// The tools that testers find in the lobby.
#include <gmock/gmock.h>

#include "battle/hud/LogView.h"
#include "config/ManagerOfflineIO.h"
#include "core/PausePool.h"
#include "engine/files/Files.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "proto/error.pb.h"
#include "support/LocalServer.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/Road.h"
#include "support/TestMessage.h"
#include "tools/debug/server/UIToolGM.h"
#include "ui/widgets/UITestContainer.h"

namespace Tolvane {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;

TEST(Testers, PlayersDoNotSeeTheirTools) {
  Player player;
  player.EnterLobby();
  EXPECT_FALSE(player.Sees("Tools"));
  EXPECT_FALSE(player.Sees("Mirrors"));
  for (const auto type : {UITestType::none, UITestType::freeRes, UITestType::quickBattle, UITestType::mirrorAccount})
    EXPECT_FALSE(UITestConstant::GetInstance().IsEnable2Show(type));
}

TEST(Testers, TheLogIsWrittenFromTheStart) {
  Player player({.developer = true});
  player.SignIn();
  const std::string log = engine::Files::Read(LogView::outpath()).value_or("");
  EXPECT_THAT(log, HasSubstr("\nLanguage: en\n"));
}

TEST(Testers, AMirrorIsSavedAndLoadedIntoAFreshLogin) {
  Player player({.developer = true});
  player.EnterLobby();
  player.Tap("Tools");
  player.Tap("Report");
  player.Tap("Mirrors");
  const auto list = OnScreen::Find("list/view").front()->Get<engine::ScrollView>();
  list->MoveRelative({0, 300, 0});  // as in a longer tab
  player.Tap("Battles");
  EXPECT_FALSE(list->RestrictWithinBounds(true));
  player.Tap("4002");
  EXPECT_FALSE(player.Sees("Become this role")) << "the server has no such mirror yet";
  player.Tap("Save the role here");
  player.Wait(1);
  player.Tap("Special");
  player.Tap("Battles");
  player.Tap("4002");
  player.Tap("Become this role");
  player.WaitUntil([] { return engine::Scenes::Active() != "MainRework"; }, "the loading scene");
  player.ArriveInLobby();
  EXPECT_TRUE(player.Sees("UIBugCommitPoint/btnCenter")) << "reports can be sent from everywhere";
}

TEST(Testers, AReportIsSentFromTheFloatingButton) {
  engine::LocalServer server;
  server.Answer("/commit_bug.php", {.body = "thanks"});
  Player player({.options = {{"report.server", server.Url()}}, .developer = true});
  player.Expect("buffLog:");
  player.Expect("thanks");
  player.EnterLobby();
  player.Tap("Tools");
  player.Tap("Report");
  for (const char* fault : {"The bridge is gone", "The lantern is dark"}) {
    player.Tap("btnCenter");
    player.Type("labelInfo", fault);
    player.Tap("Send");
  }
  player.Wait(4);
  const auto reports = server.WaitForRequests(2);
  ASSERT_EQ(reports.size(), 2u);
  EXPECT_THAT(reports[0].body, AllOf(HasSubstr("name=\"title\"\r\n\r\n4\r\n"), HasSubstr("The bridge is gone")));
  EXPECT_THAT(reports[1].body, HasSubstr("The lantern is dark"));
}

TEST(Testers, AReportLeavesAPausedBattlePaused) {
  Player player({.developer = true});
  player.EnterLobby();
  player.Tap("Tools");
  player.Tap("Report");
  Road::EnterBattle(player);
  for (const bool isPaused : {false, true}) {
    if (isPaused) player.Tap("UIBattleTime/pause");
    player.Tap("btnCenter");
    EXPECT_TRUE(PausePool::AllPaused());
    player.Tap("btnCancel");
    EXPECT_EQ(PausePool::AllPaused(), isPaused);
    player.Tap("btnCenter");
    player.Back();
    EXPECT_FALSE(player.Sees("btnCancel"));
    EXPECT_EQ(PausePool::AllPaused(), isPaused);
  }
}

class ConsoleTest : public testing::Test {
 protected:
  ConsoleTest() {
    player_.EnterLobby();
    player_.Tap("Tools");
    player_.Tap("GM");
    console_ = GUtilUISuper::getUI<UIToolGM>();
  }
  void Enter(const std::string& line) {
    ASSERT_TRUE(console_);
    Log()->SetText("");
    console_->Owner()->FindChild("TopLeft/labelCMD")->Get<engine::TextInput>()->SetValue(line);
    console_->submitHD();
  }
  std::string Answer(const std::string& line, float seconds = 2) {
    Enter(line);
    player_.Wait(seconds);
    return Log()->Text();
  }
  Ref<engine::Label> Log() const { return console_->Owner()->FindChild("TopLeft/labelLOG")->Get<engine::Label>(); }

  Player player_{{.developer = true}};
  Ref<UIToolGM> console_;
};

TEST_F(ConsoleTest, TellsWhatBecomesOfEachLine) {
  const std::string told = Answer("gold  5000 more");
  EXPECT_THAT(told, StartsWith("[b][00ff00]gold call success!!![-][-]\n[b][0000ff]>>reset data >> gold >>  WILL DONE"));
  EXPECT_THAT(told, HasSubstr(">>gold  5000 more\n"));
  EXPECT_THAT(Answer("dance"), HasSubstr("[ff0000]reset data >> dance >>  Unfind in client case.[-]"));
  EXPECT_THAT(Answer("autoupdate"), StartsWith("[i][ff0000]autoupdate setting failed!!!"));
  Answer("autoupdate false");
  EXPECT_THAT(Answer("gold"), testing::Not(HasSubstr("reset data")));
  Enter("gold");
  Enter("exp");
  EXPECT_EQ(Log()->Text(), "[i][ff0000]前令未消,后令不遵!!![-][-]\n");
}

TEST_F(ConsoleTest, AFailureOrASilentServerFreesIt) {
  player_.Expect("");  // the game's log tells of each attempt
  engine::HttpReply reply;
  engine::Http::Answer([&](const engine::HttpRequest&) { return reply; });
  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::none);
  const std::string atWork =
      MessageOf<actionmod::ErrorProto>("CheckString: 'sample refusal' Error: 'dd#A7'").SerializeAsString();
  for (const engine::HttpReply& failure : {engine::HttpReply{.error = "no way there"}, engine::HttpReply{.status = 500},
                                           engine::HttpReply{.delay = 1000}, engine::HttpReply{.body = atWork}}) {
    reply = failure;
    EXPECT_THAT(Answer("gold 5", 60), StartsWith("[b][ff0000]gold call failed!!!"));
    reply = {};
    EXPECT_THAT(Answer("gold 5"), StartsWith("[b][00ff00]gold call success!!!"));
  }
}

}  // namespace
}  // namespace Tolvane
