// The chat as a player uses it. Others speak through the canned messaging service.
#include "features/chat/window/UIChat.h"

#include <gmock/gmock.h>

#include "assets/UtilStringDFA.h"
#include "core/Edition.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextLayout.h"
#include "features/chat/ChatMessage.h"
#include "features/chat/OfflineChat.h"
#include "features/chat/window/UIChatPlayerInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "support/Player.h"
#include "support/TestLog.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {
namespace {

using Mirel::Core::Manager::ChatMessage;
using Mirel::Core::Manager::OfflineChat;
using Type = ServerDataChatMngr::ServerDataChatType;
using enum Type;
using namespace ScreenTools;
using testing::AllOf;
using testing::EndsWith;
using testing::HasSubstr;

std::string Escape(const char* text) { return engine::TextLayout::Escape(text); }

class ChatWindowTest : public testing::Test {
 protected:
  ChatWindowTest() {
    player.EnterLobby();
    player.WaitFor("btnMsgView", 60);  // what was said before has been noticed
  }
  static void Say(const std::string& text, Type channel = World, const std::string& name = "Ann") {
    ChatMessage message(int(channel), name, 1, 1, text, "owls");
    message.idRole = "66";
    message.idTitle = 1;
    const char* conversation = channel == Guild ? "sample-lanterns" : "sample-world";
    OfflineChat::GetInstance().Receive({"", conversation, "66", 0, message.ToWire()});
  }
  template <class T>
  static Ref<T> PartOf(const std::string& path) {
    return GUtilUISuper::getUI<UIChat>()->Owner()->FindChild(path)->Get<T>();
  }
  // The lines of a tab, oldest first.
  static std::vector<std::string> Lines(const std::string& tab = "World") {
    std::vector<std::string> texts;
    const auto list = GUtilUISuper::getUI<UIChat>()->Owner()->FindChild("Left/offset/scrollView/" + tab);
    for (const Ref<SceneObject>& line : list->Children())
      texts.push_back(Child<engine::Label>(line, "labelInfo")->Text());
    return texts;
  }
  static void Announce(const std::string& text) {
    OfflineChat::GetInstance().Receive({"", "sample-system", "server", 0, "0|20991231235959|0|1|" + text + "|"});
  }
  // From the foot of the list to the end of its newest line.
  static float RoomBelow() {
    const auto list = PartOf<engine::ScrollView>("Left/offset/scrollView");
    return list->ContentBounds().min.y - list->Owner()->Get<engine::Panel>()->LocalArea().min.y;
  }
  static std::string Written() { return PartOf<engine::TextInput>("Left/offset/btnInput")->Value(); }

  Player player;
  engine::TestLog log;  // of the tips, too
};

TEST_F(ChatWindowTest, ATypedLineComesBackAndANewOneIsNoticed) {
  player.Tap("btnMsgView");
  player.Type("btnInput", "hello everyone");
  player.Tap("btnSend");
  EXPECT_TRUE(player.WaitFor("hello everyone"));
  EXPECT_EQ(Lines().back(), "hello everyone");
  EXPECT_EQ(Written(), "");
  player.Back();
  EXPECT_TRUE(player.WaitFor("btnMsgView"));
  const auto button = PartOf<engine::Sprite>("BottomLeft/btnMsgView");
  EXPECT_EQ(button->SpriteName(), "Button_Talk_Normal");

  Say("A long line that has no room in the notice, and so ends in dots there.");
  EXPECT_TRUE(player.WaitFor("btnMsg"));
  EXPECT_THAT(PartOf<engine::Label>("BottomLeft/btnMsg/label")->Text(), EndsWith("..."));
  player.Wait(5);
  Say("[FF0000]anybody[-] there?", World, "[b]Ann\nBob");
  player.Wait(0.5f);
  EXPECT_THAT(PartOf<engine::Label>("BottomLeft/btnMsg/label")->Text(),
              AllOf(HasSubstr(Escape("[b]Ann\nBob")), EndsWith(Escape("[FF0000]anybody[-] there?"))));
  player.Wait(8);
  EXPECT_TRUE(player.Sees("btnMsg"));
  player.Wait(3);
  EXPECT_TRUE(player.Sees("btnMsgView"));
  EXPECT_EQ(button->SpriteName(), "Button_Talk_New_Normal");
  EXPECT_EQ(Lines().back(), "[FF0000]anybody[-] there?") << "as typed, in a label without markup";
}

TEST(OfflineChatTest, OthersSpeakThePlayersLanguage) {
  Player player;
  Edition::SetLanguage(Edition::Language::cn);
  player.EnterLobby();
  ASSERT_TRUE(player.WaitFor("btnMsgView", 60));
  player.Tap("btnMsgView");
  EXPECT_TRUE(player.Sees("第三座岛的门开了吗？"));
}

TEST_F(ChatWindowTest, ATapBesideItClosesIt) {
  player.Tap("btnMsgView");
  player.Tap("BottomLeft/btnClose");
  EXPECT_TRUE(player.WaitFor("btnMsgView"));
}

TEST_F(ChatWindowTest, SaysWhatItRefuses) {
  player.Tap("btnMsgView");
  const auto send = [this](const char* text) {
    PartOf<engine::TextInput>("Left/offset/btnInput")->SetValue("");
    player.Type("btnInput", text);
    player.Tap("btnSend");
    player.Wait(0.5f);
  };
  const int level = CurrentPlayer().Level();
  CurrentPlayer().SetLevel(9);
  send("too low");
  EXPECT_EQ(log.Count("You can speak to the world from level 10."), 1);
  EXPECT_EQ(Written(), "too low");
  CurrentPlayer().SetLevel(level);

  UtilStringDFA::AddFuck("shadow");
  send("beware of the shadow");
  EXPECT_EQ(Lines().back(), "beware of the ******");
  send("too soon");
  EXPECT_EQ(Lines().back(), "beware of the ******");
  EXPECT_EQ(Written(), "too soon");
  player.Wait(10);
  player.Tap("btnSend");
  EXPECT_TRUE(player.WaitUntil([] { return Lines().back() == "too soon"; }, "the line"));

  // An invitation, and the next one within five minutes
  player.Tap("btnGuild");
  player.Tap("Invite to guild");
  EXPECT_TRUE(player.WaitFor("Harbour Lanterns still has room! Come and join us."));
  player.Wait(61);
  player.Tap("btnGuild");
  player.Tap("Invite to guild");
  player.Wait(0.5f);
  EXPECT_EQ(log.Count("You can invite again in 4 min."), 1);

  CurrentUser().GetGuild().SetGuildState(0);
  player.Tap("btnType_1");
  EXPECT_EQ(log.Count("You have not joined a guild yet."), 1);
  player.Tap("System");
  CurrentPlayer().SetLevel(4);
  player.Tap("btnType_0");
  EXPECT_EQ(log.Count("You can hear the world from level 5."), 1);
  EXPECT_TRUE(player.Sees("Wren summoned Ember!")) << "the tab has not changed";
}

TEST_F(ChatWindowTest, TheListMovesOnlyForAReaderAtItsEnd) {
  player.Tap("btnMsgView");
  const size_t before = Lines().size();
  for (int i = 0; i < 90; ++i) Say(std::to_string(i));
  player.WaitUntil([] { return Lines().back() == "89"; }, "all lines");
  EXPECT_EQ(Lines().size(), 80);
  EXPECT_EQ(Lines().front(), "10");
  EXPECT_GT(before, 0);
  EXPECT_TRUE(player.Sees("89"));

  player.Drag("89", {0, -300});
  player.Wait(2);
  const auto list = PartOf<engine::ScrollView>("Left/offset/scrollView");
  const Vec3 place = list->Owner()->LocalPosition();
  Say("news");
  player.WaitUntil([] { return Lines().back() == "news"; }, "the line");
  EXPECT_EQ(list->Owner()->LocalPosition(), place);

  list->SetDragAmount(0, 0, true);
  for (int i = 0; i < 9; ++i) Say(std::to_string(i));
  player.WaitUntil([] { return Lines().back() == "8"; }, "all lines");
  EXPECT_NEAR(list->ContentBounds().max.y, list->Owner()->Get<engine::Panel>()->LocalArea().max.y, 20)
      << "the oldest lines that are left have come into view";
}

TEST_F(ChatWindowTest, AnAnnouncementHasAllTheRowsThatItTakes) {
  player.Tap("btnMsgView");
  player.Tap("System");
  const std::string words =
      "The lighthouse will be closed for repairs tonight, and so will be the ferry to the isles. ";
  Announce(words + words);
  player.WaitUntil([&] { return Lines("System").back() == words + words; }, "the line");
  const auto list = GUtilUISuper::getUI<UIChat>()->Owner()->FindChild("Left/offset/scrollView/System");
  const Ref<SceneObject> line = list->Child(list->ChildCount() - 1);
  player.Wait(0.1f);
  const float height = Child<engine::Label>(line, "labelInfo")->PrintedSize().y;
  EXPECT_GT(height, 40);
  EXPECT_GT(Child<engine::Widget>(line, "back")->Height(), height);
}

TEST_F(ChatWindowTest, TheNewestLineStaysAtTheBottomOfEachScreen) {
  const std::string news = "The lighthouse will be closed for repairs tonight, and so will be the ferry to the isles.";
  player.Tap("btnMsgView");
  for (int i = 0; i < 9; ++i) Say(std::to_string(i));
  Announce(news);
  player.WaitUntil([&] { return Lines().back() == news; }, "all lines");
  player.Wait(0.1f);
  EXPECT_NEAR(RoomBelow(), 8, 1) << "with the frame around an announcement";
  for (const auto& [width, height] : {std::pair(1334, 750), {1024, 768}, {2340, 1080}}) {
    player.Resize(width, height);
    EXPECT_NEAR(RoomBelow(), 8, 1) << width << ": the panel's soft edge";
  }
}

TEST_F(ChatWindowTest, ALineLeadsToItsSender) {
  player.Tap("btnMsgView");
  Say("10084|Night Owls", GuildLink);
  Say("hello", World, "Bob");
  player.WaitUntil([] { return Lines().back() == "hello"; }, "the lines");
  EXPECT_FALSE(Lines("System").empty());
  EXPECT_THAT(Lines("System"), testing::IsSubsetOf(Lines())) << "announcements stand in two tabs";

  player.Tap("hello");
  EXPECT_TRUE(player.WaitFor("- Wanderer -"));
  const auto first = GUtilUISuper::getUI<UIChatPlayerInfo>();
  player.Tap("Night Owls still has room! Come and join us.");
  EXPECT_TRUE(player.WaitFor("Ask to join"));
  EXPECT_FALSE(first);
  player.Tap("Ask to join");
  EXPECT_EQ(log.Count("You are in a guild already."), 1);
  CurrentUser().GetGuild().SetGuildState(0);
  player.Tap("Ask to join");
  EXPECT_TRUE(player.WaitFor("Your application has been sent."));
  player.Back();
  player.Back();
  EXPECT_TRUE(player.WaitFor("btnMsgView"));
}

}  // namespace
}  // namespace Tolvane
