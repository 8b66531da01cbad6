#include <gmock/gmock.h>

#include "features/gacha/DrawSystemManager.h"
#include "features/gacha/PickStars.h"
#include "features/gacha/stars/LotteryResultPanel.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/login/OtherEditions.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/ProtocolManager.h"
#include "net/requests/TimeRequests.h"
#include "support/OnScreen.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr float kDive = 3;  // seconds until the stars are there

int CountOf(int64_t item) { return CurrentUser().GetPackage().GetItemNum(item); }

class DrawStarsTest : public testing::Test {
 protected:
  static constexpr int64_t kTicket = 3031, kSpecialTicket = 3032;

  explicit DrawStarsTest(const PlayerSetup& setup = {}) : player(setup) {}

  void Draw(const char* pool, const char* button) {
    player.Tap("summon");
    player.Tap(pool);
    player.Tap(button);
    player.Wait(kDive);
  }

  Player player;
};

TEST_F(DrawStarsTest, NineOfTenPickedStarsStayPicked) {
  player.EnterLobby();
  const int tickets = CountOf(kTicket);
  Draw("Lighthouse", "Draw 10");
  PickStars(player, 9);
  EXPECT_TRUE(player.Sees("Stars to pick: 1"));
  PickStars(player, 3);  // which are picked already
  EXPECT_TRUE(player.Sees("Stars to pick: 1"));
  EXPECT_EQ(CountOf(kTicket), tickets) << "nothing is sent yet";
  player.FingerDown({5, 300});  // a palm rests on the edge
  PickStars(player, 5, 9, 1);   // the first of them is enough
  player.Wait(0.2f);
  EXPECT_EQ(CountOf(kTicket), tickets - 10);
  EXPECT_FALSE(player.Sees("Stars to pick: 1"));
  EXPECT_FALSE(player.Sees("top/back"));
}

// The ten draw brings a new weapon as its seventh loot, then one that is owned, and then a picture.
TEST_F(DrawStarsTest, SkippingStopsAtTheNextShowcase) {
  constexpr int64_t kEmber = 1001;
  player.EnterLobby();
  for (auto& picture : CurrentUser().GetServantInfo().GetObservableServantsByID(kEmber)->ServantImageList())
    picture.Unlock = false;
  Draw("Lighthouse", "Draw 10");
  PickStars(player, 10);
  player.Wait(1.2f);
  const auto skipTo = [this](const char* showcase) {
    player.Tap("corner/skip");
    EXPECT_TRUE(player.WaitFor(showcase, 2));
    for (int i = 0; i < 100 && player.Sees(showcase); ++i) SeeLoots(player, 1);
  };
  skipTo("GetWeaponAndSvPanel");
  skipTo("GetServantImagePanel");  // past the weapon that is owned
  player.Tap("corner/skip");
  EXPECT_TRUE(player.WaitFor("buttons/done", 5)) << "nothing more to see";
}

// "Skip" has been where the list offers the next draw.
TEST_F(DrawStarsTest, WhoTapsOnDrawsNothing) {
  player.EnterLobby();
  Draw("Lighthouse", "Draw 1");
  PickStars(player, 1);
  player.WaitFor("corner/skip");
  const int tickets = CountOf(kTicket);
  const Vec2 skip = OnScreen::TapPointOf(OnScreen::FindControl("corner/skip"));
  for (int tap = 0; tap < 20; ++tap) {
    player.FingerDown(skip);
    player.FingerUp(skip);
    player.Wait(0.3f);
  }
  EXPECT_TRUE(player.WaitFor("buttons/again")) << "the list is still there";
  EXPECT_EQ(OnScreen::HitAt(skip), OnScreen::FindControl("buttons/again"));
  EXPECT_EQ(CountOf(kTicket), tickets);
}

TEST_F(DrawStarsTest, TheBackKeyDoesWhatTheShownButtonDoes) {
  player.EnterLobby();
  Draw("Lighthouse", "Draw 1");
  PickStars(player, 1);
  player.Back();
  EXPECT_TRUE(player.WaitFor("corner/skip")) << "the draw is paid";
  player.Back();
  EXPECT_TRUE(player.WaitFor("buttons/done", 5));
  player.Back();
  EXPECT_TRUE(player.WaitFor("Harbour"));
}

TEST_F(DrawStarsTest, DuplicatesAreResolvedInTheListAndTheNextDrawCosts) {
  player.EnterLobby();
  Draw("Lighthouse", "Draw 10");
  PickStars(player, 10);
  SeeLoots(player);
  player.Wait(2);
  EXPECT_TRUE(player.Sees("Owned"));
  const auto resolved = engine::FindAll<LotteryResultResolve>();
  ASSERT_EQ(resolved.size(), 1) << "the other weapon is new";
  EXPECT_EQ(resolved[0]->DataAs<LotteryResultResolveData>()->weaponAndSv.weaponID, 2001);

  player.Tap("buttons/again");
  EXPECT_TRUE(player.Sees("Stars to pick: 10"));
  EXPECT_FALSE(player.Sees("buttons/done"));
  PickStars(player, 10);
  SeeLoots(player);
  player.Wait(2);
  EXPECT_EQ(engine::FindAll<LotteryResultResolve>().size(), 2) << "now both are owned";
  player.Tap("buttons/again");
  EXPECT_TRUE(player.WaitFor("You need more Star Tickets."));
  player.Tap("buttons/done");
  EXPECT_TRUE(player.Sees("Harbour"));
  EXPECT_FALSE(player.Sees("stage/flash")) << "it would cover the pools";
}

TEST_F(DrawStarsTest, TheyDrawFromThePoolThatTheyAreOpenedWith) {
  player.EnterLobby();
  const auto pool = std::make_shared<DrawInfo>(LuckDrawTypes::Gold, 0, nullptr);
  pool->SetState(DrawCountTypes::One);
  const int used = CurrentPlayer().FreeGoldDrawTime();
  ScreenTools::GoTo(ScreenTools::UISceneID::LOTTERY_UNIVERSE_SCENE, std::make_shared<LotteryUniverseData>(pool));
  player.WaitFor("Stars to pick: 1");
  LotteryUniverse::current->Owner()->SendMessage("OpenPanel");  // as an event does it, without a pool
  player.Settle();
  PickStars(player, 1);
  EXPECT_TRUE(player.WaitFor("corner/skip"));
  EXPECT_EQ(CurrentPlayer().FreeGoldDrawTime(), used + 1);
  player.Back();
  player.WaitFor("buttons/done");
  player.Back();
  player.WaitFor("Summon");

  player.Expect("the stars were opened without a pool");
  ScreenTools::GoTo(ScreenTools::UISceneID::LOTTERY_UNIVERSE_SCENE);
  EXPECT_TRUE(player.WaitFor("Summon")) << "the screen before takes over";
}

TEST_F(DrawStarsTest, ARefusedDrawLeadsBackToThePools) {
  player.EnterLobby();
  Draw("Harbour", "Draw 1");
  player.Expect("严重错误");
  auto& lessons = Guide::GuideLessonExecutor::GetInstance();
  lessons.isLessonRunning = true;  // whose draws have not come yet
  PickStars(player, 1);
  lessons.isLessonRunning = false;
  player.Wait(1);
  EXPECT_TRUE(player.Sees("Harbour"));
  EXPECT_EQ(engine::ViewModelContainer::Current().Find<DrawSystemManagerViewModel>()->DrawLoot.Count(), 0);
}

class JapaneseDrawStarsTest : public DrawStarsTest {
 protected:
  JapaneseDrawStarsTest() : DrawStarsTest({.options = {{"channelId", "70"}}}) {}
};

TEST_F(JapaneseDrawStarsTest, ATicketIsTakenWhenThePlayerKeepsWhatItBrought) {
  OtherEditions::EnterLobbyInJapan(player);
  const int tickets = CountOf(kSpecialTicket);
  Draw("Stars", "Draw 10");
  PickStars(player, 10);
  SeeLoots(player);
  player.Wait(1);
  player.Tap("buttons/again");
  player.Tap("box/yes");
  player.Wait(1);
  PickStars(player, 10);
  SeeLoots(player);
  player.Wait(1);
  Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<Data::NetIO::GetServerTime>());
  player.Touch("buttons/done");
  player.Wait(1);
  EXPECT_FALSE(player.Sees("box/yes")) << "a request is under way, maybe the one that takes it";
  player.Tap("buttons/done");
  player.Tap("box/no");
  EXPECT_EQ(CountOf(kSpecialTicket), tickets);
  player.Tap("buttons/done");
  player.Tap("box/yes");
  player.Wait(1);
  EXPECT_EQ(CountOf(kSpecialTicket), tickets - 1);
  EXPECT_TRUE(player.Sees("Harbour"));
}

TEST_F(JapaneseDrawStarsTest, ASpecialTicketPaysForNoSingleDraw) {
  OtherEditions::EnterLobbyInJapan(player);
  CurrentPlayer().SetFreeRMBDrawTime(9);
  CurrentUser().GetPackage().ChangeItemCount(kTicket, -CountOf(kTicket));
  player.Tap("summon");
  player.Tap("Stars");
  player.Tap("Draw 1");
  EXPECT_TRUE(player.WaitFor("You need more Star Tickets."));
  EXPECT_TRUE(player.Sees("Harbour"));
}

TEST_F(JapaneseDrawStarsTest, APaidDrawThatBringsATicketIsNotPaidTwice) {
  OtherEditions::EnterLobbyInJapan(player);
  CurrentUser().GetPackage().ChangeItemCount(kSpecialTicket, -CountOf(kSpecialTicket));
  Draw("Stars", "Draw 10");
  PickStars(player, 10);
  player.Wait(1);  // for the answer
  CurrentUser().GetPackage().ChangeItemCount(kSpecialTicket, 1);
  SeeLoots(player);
  player.Tap("buttons/done");
  EXPECT_FALSE(player.Sees("box/yes")) << "it would send a second draw";
  EXPECT_TRUE(player.Sees("Harbour"));
}

TEST_F(JapaneseDrawStarsTest, WhoHasGoneToTheShopStaysThere) {
  OtherEditions::EnterLobbyInJapan(player);
  Draw("Stars", "Draw 10");
  PickStars(player, 10);
  SeeLoots(player);
  player.Tap("purse/tickets/plus");
  engine::ViewModelContainer::Current().Find<DrawSystemManagerViewModel>()->DrawFinish();  // the reply comes late
  player.Settle();
  EXPECT_TRUE(UIFrame::UISceneManager::getInstance().CheckSceneIsShow(UIFrame::UISceneID::SHOP_SCENE));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
