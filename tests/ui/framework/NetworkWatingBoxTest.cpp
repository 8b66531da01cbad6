#include <gmock/gmock.h>

#include "assets/AtlasPool.h"
#include "engine/scene/Scenes.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/lobby/MngrAntMethodData.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetworkAlertUI.h"
#include "net/Probe.h"
#include "net/ProtocolManager.h"
#include "support/Player.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/screens/UIScene.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

// The first sending is lost; the second is answered.
struct LostRequest : Probe {
  using Probe::Probe;
  void SendMsg() override { NetworkAlertUI::ShowConnecting(true); }
  void ReSendMsg() override { OnSuccess(); }
};

class NetworkWatingBoxTest : public testing::Test {
 protected:
  NetworkWatingBoxTest() {
    player.EnterLobby();
    player.Tap("Bag");
    requests.SendNormalMassage(std::make_shared<LostRequest>(told));
  }

  std::string told;
  Player player;
  ProtocolManager& requests = ProtocolManager::GetInstance();
};

TEST_F(NetworkWatingBoxTest, ThirtySecondsWithoutAReplyOfferToSendAgain) {
  Guide::GuideLessonExecutor::GetInstance().isLessonRunning = true;  // it must not hold the box's button
  player.Wait(29.5f);
  EXPECT_TRUE(player.Sees("Connecting ..."));
  player.Wait(1);
  EXPECT_FALSE(player.Sees("Connecting ..."));
  player.Tap("Try again");
  EXPECT_EQ(told, "success\n");
  player.Wait(31);
  EXPECT_FALSE(player.Sees("Connecting ...") || player.Sees("Try again"));
}

// What was waited for goes on behind the box.
TEST_F(NetworkWatingBoxTest, ALateAnswerTakesTheOfferBack) {
  player.Wait(31);
  EXPECT_TRUE(player.Sees("Try again"));
  requests.ResendMsgInPool();
  player.Wait(0.1f);
  EXPECT_FALSE(player.Sees("Try again"));
  NetworkAlertUI::ShowConnecting(true);
  EXPECT_TRUE(player.Sees("Connecting ...")) << "the box is free again";
}

TEST_F(NetworkWatingBoxTest, AnEarlierBlockDoesNotEndALaterOne) {
  const auto isBlocked = [] {
    return engine::FindFirst<View::Panel::NetworkWatingBoxBase>()->WaitAnimaBlock->ActiveSelf();
  };
  NetworkAlertUI::ShowBlockAnima(1);
  player.Wait(0.5f);
  NetworkAlertUI::ShowBlockAnima(1);
  player.Wait(0.8f);
  EXPECT_TRUE(isBlocked());
  player.Wait(0.4f);
  EXPECT_FALSE(isBlocked());
}

TEST_F(NetworkWatingBoxTest, ARestartEndsInTheLoginSceneWithNothingLeft) {
  auto& screens = View::UIFrame::UISceneManager::getInstance();
  const auto grey = [] { return AtlasPool::getInstance().getAtlas("Item00_002", AtlasPool::UIAtlasTypes::Gray); };
  const auto greyBefore = grey();
  const int level = CurrentPlayer().Level();
  screens.backLua = "Activity.Open";
  ProtocolConstant::Instance().IsSkinConfimrGold = true;
  MngrAntMethod::instance()->SetRun(false);
  MngrAntMethod::instance()->AddAnt(std::make_shared<MngrAntMethodData::IMngrAntMethod_ShowLevelUP>(1, 2, 0, 0));

  NetworkAlertUI::ShowRestart("timeout");
  player.Tap("Restart");
  EXPECT_EQ(engine::Scenes::Active(), "LoginFromal");
  EXPECT_FALSE(player.Sees("Restart") || engine::Find("MainUIRoot"));
  EXPECT_EQ(screens.GetUiSceneStacksCount(), 0);
  EXPECT_EQ(screens.backLua, "");
  EXPECT_EQ(UIWindowsManager::GetInstance().Count(), 1) << "only the game notice waits for the back key";
  EXPECT_EQ(requests.getNormalMsgCount(), 0);
  EXPECT_EQ(MngrAntMethod::instance()->GetCurrPlayListLen(), 0);
  EXPECT_NE(grey(), greyBefore);
  EXPECT_NE(CurrentPlayer().Level(), level);
  EXPECT_FALSE(ProtocolConstant::Instance().IsSkinConfimrGold);

  player.EnterLobby();
  EXPECT_EQ(CurrentPlayer().Level(), level);
  EXPECT_EQ(screens.GetCurrentUISceneState()->SceneID, View::UIFrame::UISceneID::MAIN_SCENE_NEW);
  player.Tap("Bag");
  EXPECT_EQ(told, "");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
