#include <gmock/gmock.h>
#include <unistd.h>

#include "app/Game.h"
#include "assets/AssetsBundle.h"
#include "assets/UtilStringDFA.h"
#include "assets/_DocumentFlow.h"
#include "assets/servers/NetMsgRouter.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "core/GUtilListener.h"
#include "core/GameApp.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"
#include "engine/files/Settings.h"
#include "engine/input/Screen.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Scenes.h"
#include "engine/types/TypeRegistry.h"
#include "features/login/NotifyJpUserWindow.h"
#include "scripting/LuaManager.h"
#include "support/Player.h"
#include "support/PlayersLog.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using engine::Scenes;
using Mirel::View::Panel::NotifyJpUserWindow;

// With the content that is shipped.
class StartTest : public testing::Test {
 protected:
  StartTest() { RegisterTypes(engine::TypeRegistry::Instance()); }

  void Begin(const char* channel = "62") {
    world = std::make_unique<engine::World>(engine::WorldOptions{.persistent = folder.Data()});
    engine::Options::Set("channelId", channel);
    Tolvane::Begin(*world);
    world->Steps(3);
  }
  void Seconds(int seconds) { world->Steps(30 * seconds); }

  engine::TestContent folder;
  std::unique_ptr<engine::World> world;
};

TEST_F(StartTest, LeadsToTheLoginWithoutAnyServer) {
  Begin();
  EXPECT_EQ(Scenes::Active(), "LoadingAssetBundle") << "it looks for updates";
  Seconds(1);
  EXPECT_EQ(Scenes::Active(), "LoginFromal");
  const std::string shipped = *engine::Files::Read(engine::Files::ShippedPath() + "/m.version");
  EXPECT_EQ(AssetsBundle::GetInstance().GetVersion() + "\n", shipped);
  EXPECT_TRUE(ManagerCsv::IsInit());
  EXPECT_FALSE(ManagerCsv::GetInstance().GetAllItemData().empty());
  EXPECT_NE(NetMsgRouter::Instance().GetDomain(NetMsgRouter::TYPE_ACCOUNT), "");
  EXPECT_TRUE(UtilStringDFA::IsHasFuck("drivel"));
  EXPECT_TRUE(Lunvale::LuaManager::GetInstance()->CallFunction("Utils.ShowPageC2L", {0}));
  int frame = GameApp::curFrame();
  Seconds(1);
  EXPECT_EQ(GameApp::curFrame(), frame + 30);
}

// Of one colour all over: each pixel is like the one before.
bool IsEmpty(const engine::Image& picture) {
  return std::equal(picture.rgba.begin() + 4, picture.rgba.end(), picture.rgba.begin());
}

TEST_F(StartTest, EveryPictureUpToTheLoginShowsSomething) {
  engine::World drawn({.persistent = folder.Data(), .offscreen = true});
  engine::Screen::Set(667, 375);
  Tolvane::Begin(drawn);
  std::vector<int> empty;
  for (int frame = 1; frame <= 40; ++frame) {
    drawn.Step(1 / 30.0);
    if (IsEmpty(engine::Graphics::Instance().Capture())) empty.push_back(frame);
  }
  EXPECT_EQ(Scenes::Active(), "LoginFromal");
  EXPECT_THAT(empty, testing::IsEmpty());
}

TEST_F(StartTest, EveryPictureFromTheLoginToTheLobbyShowsSomething) {
  Player player({.width = 667, .height = 375, .draws = true});
  std::map<std::string, int> empty;  // pictures, by scene
  player.world.AddSystem(engine::Phase::End, 1, [&empty] {
    if (IsEmpty(engine::Graphics::Instance().Capture())) ++empty[Scenes::Active()];
  });
  player.EnterLobby();
  EXPECT_THAT(empty, testing::IsEmpty());
}

TEST_F(StartTest, WarnsWhenErrorRepliesCannotBeTold) {
  for (auto [checkText, warnings] : {std::pair{"", 1}, {"shared with the server", 0}}) {
    engine::World alone({.persistent = folder.Data()});
    engine::TestLog log;
    engine::Options::Set("game.errorCheck", checkText);
    Tolvane::Begin(alone);
    alone.Steps(3);
    EXPECT_EQ(log.Count("game.errorCheck"), warnings);
  }
}

TEST_F(StartTest, AFileInThePersistentFolderOpensTheLog) {
  PlayersLog closed;
  Begin();
  EXPECT_FALSE(UtilLog::isLogOpen());
  engine::Files::Write(engine::Files::PersistentPath() + "/-", "");
  world.reset();
  Begin();
  EXPECT_TRUE(UtilLog::isLogOpen() && UtilLog::isOutFile());
}

TEST_F(StartTest, TheJapaneseEditionAsksForConsentOnce) {
  {
    Player player({.persistent = folder.Data(), .options = {{"channelId", "70"}}});
    EXPECT_EQ(Scenes::Active(), "_DocumentFlow");
    EXPECT_TRUE(engine::Find("japanese"));
    EXPECT_FALSE(engine::Find("korean"));
    player.Wait(3);
    EXPECT_FALSE(engine::FindFirst<NotifyJpUserWindow>());
    player.WaitFor("NotifyJpUserWindow", 2);
    EXPECT_FALSE(engine::Find("japanese"));

    player.Tap("Decline");
    EXPECT_TRUE(player.Sees("The game begins when you have accepted both."));
    player.Tap("NotifyJpUserWindow/terms");
    player.Tap("NotifyJpUserWindow/ConfirmBtn");
    player.Wait(1);
    EXPECT_EQ(Scenes::Active(), "_DocumentFlow");
    player.Tap("NotifyJpUserWindow/privacy");
    player.Tap("NotifyJpUserWindow/ConfirmBtn");
    player.Wait(1);
    EXPECT_EQ(Scenes::Active(), "LoginFromal");
  }

  Begin("70");
  Seconds(3);
  EXPECT_EQ(Scenes::Active(), "_DocumentFlow");
  Seconds(2);
  EXPECT_EQ(Scenes::Active(), "LoginFromal");
}

TEST_F(StartTest, WithoutTheJapaneseNoticeItGoesOnAndAsksNextTime) {
  folder.Write("assetbundle/scene/LoadingAssetBundle.scene.json", R"({"objects": [{"name": "update"}]})");
  folder.Write("files/m.assets_list.txt", "0=/a.ab:1");
  ASSERT_EQ(folder.Pack(), "");
  engine::World broken({.data = folder.Data()});
  engine::Options::Set("channelId", "70");
  SceneObject::Create("flow")->Add<_DocumentFlow>();
  broken.Steps(30 * 5);
  EXPECT_EQ(Scenes::Active(), "LoadingAssetBundle");
  EXPECT_FALSE(engine::Settings::Has(_DocumentFlow::OPEN_ONCE_KEY));
}

TEST_F(StartTest, AScheduledCallThatThrowsIsLogged) {
  Begin();
  engine::TestLog log;
  GUtilListener::calledTime([] { throw std::runtime_error("the lantern is out"); }, 0.5);
  Seconds(1);
  EXPECT_EQ(log.Count("the lantern is out"), 1) << log.All();
}

TEST_F(StartTest, TheKoreanEditionShowsItsPicture) {
  Begin("80");
  EXPECT_TRUE(engine::Find("korean"));
  Seconds(5);
  EXPECT_EQ(Scenes::Active(), "LoginFromal");
}

int failures;

void ExpectNoStart(const engine::TestContent& content) {
  std::string data = content.Data(), persistent = content.Shipped("kept");
  const char* words[] = {"client", "--headless", "--fast",       "--frames",        "100",
                         "--data", data.c_str(), "--persistent", persistent.c_str()};
  failures = 0;
  int code = engine::App::Run(std::size(words), const_cast<char**>(words), RegisterTypes, [](engine::World& world) {
    engine::Log::Lines() +=
        [](const engine::LogLine& line) { failures += line.text.starts_with("The game cannot start: "); };
    Tolvane::Begin(world);
  });
  EXPECT_EQ(code, 1);
  EXPECT_EQ(failures, 1);
}

TEST_F(StartTest, WithoutResourcesItEndsWithAnErrorCode) { ExpectNoStart(engine::TestContent()); }

TEST_F(StartTest, WithoutBundlesItEndsWithAnErrorCode) {
  engine::TestContent content;
  content.Write("resources/scenes/Start.scene.json",
                R"({"objects": [{"name": "document", "components": [{"type": "_Document"}]}]})");
  content.Write("files/m.assets_list.txt", "it looks for updates");
  ASSERT_EQ(content.Pack(), "");
  ExpectNoStart(content);
}

TEST_F(StartTest, WithoutServersItEndsWithAnErrorCode) {
  const std::string list = "<channels><channel id='android_en:62' name='en'/></channels>";
  const std::string routes = "<r><category domain='notice'/><category domain='acc'/><category domain='game'/></r>";
  const struct {
    std::string channels, servers, routes;
  } cases[] = {{"<channels/>", "<environment/>", routes},
               {list, "<environment/>", routes},
               {list, "<environment>", routes},
               {list, "<environment><tag name='a'/></environment>", routes}};
  for (const auto& each : cases) {
    engine::TestContent content;
    content.Write("resources/scenes/Start.scene.json",
                  R"({"objects": [{"name": "document", "components": [{"type": "_Document"}]}]})");
    content.Write("assetbundle/Config/xmlConf/accConf.xml", each.channels);
    content.Write("assetbundle/Config/xmlConf/netrouter.xml", each.routes);
    content.Write("files/Config/xmlConf/net/en.env", each.servers);
    content.Write("files/options.json", R"({"channelId": 62})");
    ASSERT_EQ(content.Pack(), "");
    ExpectNoStart(content);
  }
}

}  // namespace
}  // namespace Tolvane
