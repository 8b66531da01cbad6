#include <gtest/gtest.h>

#include "assets/_DocumentFlow.h"
#include "core/GlobalConstant.h"
#include "core/GlobalObjects.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/scene/Scenes.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "features/login/BindAccountControl.h"
#include "model/player/UserAccCacheMngr.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "support/LocalServer.h"
#include "support/Player.h"
#include "support/TestLog.h"
#include "support/TestNative.h"
#include "ui/framework/UISceneManager.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {
namespace {

using Mirel::Data::Local::UserAccCacheMngr;

TEST(LobbyPlatformTest, APlatformLoginBindsTheAccountOnlyIfThePlayerAskedForIt) {
  Player player({.options = {{"channelId", "70"}}});
  engine::TestLog log;
  engine::Settings::SetInt(_DocumentFlow::OPEN_ONCE_KEY, 1);
  player.WaitFor("platforms");
  player.Tap("Google");
  player.Tap("gameNotice/popup/done");
  player.WaitFor("role/enter");
  player.Tap("role/enter");
  player.ArriveInLobby();

  const auto panel = Mirel::View::Panel::UITool::GetPanel<BindAccountControl>("UI/Prefab/UserSetting/BindAccount",
                                                                              AssetsManager::AssetsType::UIPrefab);
  panel->OpenPanel(nullptr);
  JPSDKHelper::GetInstance().OnTwitterLoginComplete(true, "secret", "ann", "");
  player.Wait(1);
  EXPECT_TRUE(UserAccCacheMngr::GetInstance().GetCacheList());

  panel->ClickJPBindGameCenterBtn();
  JPSDKHelper::GetInstance().OnIOSGameCenterLoginComplete(true, "secret", "ann", "");
  EXPECT_EQ(log.Count("JpRegist"), 1);
  player.WaitFor("Bind Success");
  EXPECT_FALSE(UserAccCacheMngr::GetInstance().GetCacheList());
  EXPECT_EQ(log.Count("secret"), 0);
}

TEST(LobbyPlatformTest, ThePublishersClientHearsOfMessagesAndSharesOneScreenshotAtATime) {
  Player player;
  player.EnterLobby();
  EXPECT_EQ(OrvikHelper::GetInstance().OrvikLogoutResult.Count(), 0);
  TestNative::SetClientVersion(Mirel::GlobalConstant::CLIENT_VERSION_ORVIK);
  TestNative::ListenToGame("OrvikQueryMessage", {R"({"type": "orvik_messageQuery", "hasUnreadMessage": true})"});
  const auto shares = TestNative::ListenToGame("OrvikDoFacebookShare");
  Mirel::View::UIFrame::UISceneManager::getInstance().Dispose();
  engine::Scenes::Load("MainRework");
  player.Wait(1);
  EXPECT_EQ(OrvikHelper::GetInstance().OrvikLogoutResult.Count(), 1);
  EXPECT_TRUE(Mirel::View::Panel::MainScenePanel::current->SdkRemind->ActiveSelf());

  MainUIRoot& root = *GlobalObjects::MainUIRoot;
  EXPECT_TRUE(root.ShareImageForFaceBook());
  EXPECT_FALSE(root.ShareImageForTwitter());
  player.world.Steps(2);
  ASSERT_EQ(shares->size(), 1u);
  EXPECT_TRUE(engine::Files::Exists(shares->front()));
  EXPECT_TRUE(root.ShareImageForFaceBook());
}

TEST(LobbyPlatformTest, TheServerHearsOfTheDevice) {
  engine::LocalServer server;
  Player player({.options = {{"url.path", server.Url("/")}}});
  player.EnterLobby();
  const auto requests = server.WaitForRequests(1);
  ASSERT_EQ(requests.size(), 1u);
  EXPECT_EQ(requests.front().path, "/temp/active/upload");
}

}  // namespace
}  // namespace Tolvane
