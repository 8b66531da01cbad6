#include <gmock/gmock.h>

#include "CatchSteps.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/activities/catchgame/UIMoneyGame.h"
#include "features/activities/catchgame/UIMoneyGameJoy.h"
#include "features/shop/goods/ShopItemInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "net/ProtocolManager.h"
#include "net/requests/TimeRequests.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using namespace CatchSteps;

constexpr int64_t kTicket = 3031;

class CatchGameTest : public testing::Test {
 protected:
  CatchGameTest() {
    player.EnterLobby();
    tickets_ = CurrentUser().GetPackage().GetItemNum(kTicket);
    OpenCoinRain(player);
    OpenGame(player);
  }

  static std::string TextOf(const std::string& label) {
    return engine::Find("info/" + label)->Get<engine::Label>()->Text();
  }
  int TicketsUsed() {
    player.Wait(1);
    return tickets_ - CurrentUser().GetPackage().GetItemNum(kTicket);
  }

  Player player;
  engine::TestLog log;

 private:
  int tickets_ = 0;
};

TEST_F(CatchGameTest, CatchesInARowGiveTwoPointsAndAreSentOnce) {
  player.Tap("Begin");
  std::string combos;
  for (const bool catches : {true, true, false, true, true, true}) {
    PlayRound(player, catches);
    player.Wait(0.1f);
    const Ref<SceneObject> combo = engine::Find("info/combo/num");
    combos += combo ? combo->Get<engine::Sprite>()->SpriteName().back() : '0';
  }
  EXPECT_EQ(combos, "120123");
  EXPECT_EQ(TextOf("labelRound"), "Round\n[b]6 / 6");
  EXPECT_TRUE(player.Sees("Score: 8"));
  player.Tap("btnClose");  // while the banner stands
  EXPECT_EQ(TicketsUsed(), 1);
  EXPECT_EQ(log.Count("bonusNum=8"), 1);
  player.Wait(4);
  EXPECT_EQ(log.Count("bonusNum="), 1);
}

TEST_F(CatchGameTest, TheBannerEndsByItself) {
  player.Tap("Begin");
  for (int i = 0; i < 6; ++i) PlayRound(player, false);
  player.Wait(4);
  EXPECT_EQ(log.Count("bonusNum=0"), 1);
  EXPECT_EQ(TicketsUsed(), 1);
  EXPECT_TRUE(player.Sees("Coin rain"));
}

TEST_F(CatchGameTest, OnlyFinishSendsAGameThatIsNotOver) {
  player.Tap("Begin");
  PlayRound(player, true);
  player.Back();
  EXPECT_EQ(TicketsUsed(), 0);
  OpenGame(player);
  player.Tap("Begin");
  for (int tap = 0; tap < 10; ++tap) {  // as further taps on "Begin" do
    player.Tap("Finish");
    player.Wait(0.2f);
  }
  EXPECT_EQ(TicketsUsed(), 0);
  PlayRound(player, true);
  player.Tap("Finish");
  EXPECT_EQ(TicketsUsed(), 1);
  EXPECT_EQ(log.Count("bonusNum=1"), 1);
}

TEST_F(CatchGameTest, NoGameBeginsBeforeTheLastOneHasTakenItsTicket) {
  player.Tap("btnClose");
  Mirel::Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(
      std::make_shared<Mirel::Data::NetIO::GetServerTime>());  // as its result would be
  EXPECT_TRUE(player.Touch("level_1_3031_1_1010104"));
  player.Wait(1);
  EXPECT_FALSE(player.Sees("Six rounds"));
}

TEST_F(CatchGameTest, WithoutTicketsTheShopHasSome) {
  player.Tap("btnClose");
  CurrentUser().GetPackage().ChangeItemCount(kTicket, -CurrentUser().GetPackage().GetItemNum(kTicket));
  player.Tap("level_1_3031_1_1010104");
  player.Tap("Confirm");
  player.WaitFor("Star Ticket");
  EXPECT_EQ(engine::FindFirst<Mirel::View::Panel::ShopItemInfo>()->itemId, 1010104);
}

TEST_F(CatchGameTest, TheStickKnowsFourWays) {
  player.Tap("Begin");
  const auto stick = engine::Find("BottomLeft/btnJoy")->Get<UIMoneyGameJoy>();
  const Vec2 middle = OnScreen::TapPointOf(stick->Owner());
  const auto way = [&] {
    return std::string(stick->isUp() ? "up " : "") + (stick->isDown() ? "down " : "") +
           (stick->isLeft() ? "left " : "") + (stick->isRight() ? "right " : "");
  };
  player.FingerDown(middle + Vec2(0, 20));
  player.Wait(0.05f);
  std::string ways = way();
  for (const Vec2& push : {Vec2(48, 52), Vec2(52, 48), Vec2(48, -52), Vec2(-52, -48), Vec2(-70, 0)}) {
    player.FingerMove(middle + push);
    player.Wait(0.05f);
    ways += way();
  }
  EXPECT_EQ(ways, "up up right down left left ");
  player.FingerUp(middle);
  player.Wait(0.05f);
  EXPECT_FALSE(stick->isRun());
}

}  // namespace
}  // namespace Tolvane
