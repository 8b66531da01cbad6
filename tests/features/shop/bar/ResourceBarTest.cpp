#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "core/GUtilTime.h"
#include "core/GlobalObjects.h"
#include "engine/base/DateTime.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "features/lobby/MainCameraController.h"
#include "features/lobby/MainUIRoot.h"
#include "features/login/OtherEditions.h"
#include "features/shop/bar/AddActivityVit.h"
#include "features/shop/bar/AddVit.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "features/shop/bar/ResouceItem.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "support/Player.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/screens/MoneyUIData.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::MoneyUIData;
using Mirel::View::Panel::ResBarPanelController;
using Mirel::View::UIFrame::UISceneManager;
using Mirel::View::UIFrame::UITopBarType;
using Resource = ResBarPanelController::Resource;
using ScreenTools::UISceneID;

class ResourceBarTest : public testing::Test {
 protected:
  ResourceBarTest() {
    player.EnterLobby();
    player.Wait(1);
    bar = ResBarPanelController::current;
  }

  // From left to right
  std::string Cells() const {
    std::map<float, std::string> cells;
    for (const Ref<SceneObject>& cell : bar->bar_bg->Children())
      if (cell->ActiveSelf()) cells[cell->LocalPosition().x] = cell->Name();
    std::string names;
    for (const auto& [x, name] : cells) names += name + " ";
    return names;
  }
  std::string Shown(Resource type) const { return bar->CellOf(type)->valueText->Text(); }

  Player player;
  Ref<ResBarPanelController> bar;
};

TEST_F(ResourceBarTest, EachKindOfBarHasItsCells) {
  const std::pair<UITopBarType, const char*> kinds[] = {
      {UITopBarType::NormalTopBar, "Stamina Gold diamond "},
      {UITopBarType::LotteryTopBar, "Gold drawItem "},
      {UITopBarType::ShopTopBar, "Stamina Gold diamond drawItem "},
      {UITopBarType::StoryTopBar, "fashion ActivityStory "},
      {UITopBarType::RecycleTopBar, "RecycleCurrency "},
      {UITopBarType::ActivityTopBar, "ActivityStamina activitySpeedUp activityCurrency "},
      {UITopBarType::NoTopBar, "ActivityStamina activitySpeedUp activityCurrency "}};
  const auto screen = UISceneManager::getInstance().GetUIScene(UISceneID::SHOP_SCENE);
  const auto usual = screen->uITopBarType;
  for (const auto& [kind, cells] : kinds) {
    screen->uITopBarType = kind;
    bar->SetResouceItems(MoneyUIData(screen));
    EXPECT_EQ(Cells(), cells);
  }
  screen->uITopBarType = usual;
}

TEST_F(ResourceBarTest, TheNumbersFollowTheRecord) {
  CurrentPlayer().SetGold(999'999);
  CurrentPlayer().SetStamina(CurrentPlayer().Stamina() - 7);
  EXPECT_EQ(Shown(Resource::Gold), "999,999");
  EXPECT_THAT(Shown(Resource::Stamina), testing::HasSubstr("53"));
  EXPECT_THAT(Shown(Resource::Stamina), testing::EndsWith("/72"));

  const auto& activity = *GameTables().GetActivityGames(CurrentUser().getActivityPlay().Serial());
  bar->SetResouce({Resource::ActivityStamina, Resource::ActivityCurrency});
  CurrentPlayer().SetActivityStamina(44);
  CurrentUser().GetPackage().ChangeItemCount(activity.currency_id, 1000);
  EXPECT_EQ(Shown(Resource::ActivityStamina), "44");
  EXPECT_EQ(Shown(Resource::ActivityCurrency), "1,120");
}

TEST_F(ResourceBarTest, TheButtonBesideTheGoldLeadsToGoldForGems) {
  const int64_t gold = CurrentPlayer().Gold(), gems = CurrentPlayer().TotalDiamond();
  player.Tap("Gold/plus");
  player.Tap("Gold x10,000");
  player.Tap("details/buy");
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 10'000);
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), gems - 10);
}

TEST_F(ResourceBarTest, StaminaIsBoughtAndTakenFromTheBagByTaps) {
  constexpr int64_t kCake = 3043;
  auto& self = CurrentPlayer();
  const int64_t gems = self.TotalDiamond();
  const int stamina = self.Stamina();
  player.Tap("Stamina/plus");
  player.Tap("gems/buy");
  EXPECT_TRUE(player.WaitFor("You have more stamina now."));
  EXPECT_EQ(self.Stamina(), stamina + 60);
  EXPECT_EQ(self.TotalDiamond(), gems - 50);
  EXPECT_EQ(bar->AddVitPanel->DiamondValue->Text(), "60");
  player.Tap("items/use");
  EXPECT_EQ(self.Stamina(), stamina + 60 + 60);
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(bar->AddVitPanel->item1ID), 5);
  EXPECT_THAT(bar->AddVitPanel->item1Count->Text(), testing::HasSubstr("5"));
  player.Tap("items/second");
  player.Tap("items/use");
  EXPECT_EQ(self.Stamina(), stamina + 60 + 60 + 30);
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kCake), 3) << "of the bag";
  CurrentUser().GetPackage().ChangeItemCount(kCake, -3);
  player.Tap("items/use");
  EXPECT_TRUE(player.WaitFor("You do not have enough of these."));
  self.SetBuyVitTime(5);
  player.Wait(3);
  player.Tap("gems/buy");
  EXPECT_TRUE(player.WaitFor("You have bought all of today's stamina."));
  EXPECT_EQ(self.Stamina(), stamina + 150);
  player.Back();
  EXPECT_FALSE(bar->AddVitPanel->Owner()->ActiveSelf());
}

TEST_F(ResourceBarTest, ADoubleClickUsesOneTea) {
  const int stamina = CurrentPlayer().Stamina();
  player.Tap("Stamina/plus");
  for (int click = 0; click < 2; ++click) {
    player.Touch("items/use");
    player.Wait(0.3f);  // the reply is there
  }
  player.Wait(2);
  EXPECT_EQ(CurrentPlayer().Stamina(), stamina + 60);
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(bar->AddVitPanel->item1ID), 5);
}

TEST_F(ResourceBarTest, AMealIsEatenOnceInItsHours) {
  const auto setHour = [](int hour) {
    const engine::DateTime now = GUtilTime::serverTimeLocalTime();
    GUtilTime::SetServerTime(GUtilTime::serverTime() + (hour - now.Hour()) * 3600);
  };
  setHour(16);
  player.Tap("Stamina/plus");
  player.Wait(1.5f);
  EXPECT_FALSE(player.Sees("Eat"));
  setHour(18);
  player.Wait(5);  // the client asks what has changed meanwhile
  const int stamina = CurrentPlayer().Stamina();
  player.Tap("Eat");
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Stamina(), stamina + 60);
  EXPECT_FALSE(player.Sees("Eat"));
}

TEST_F(ResourceBarTest, NoStaminaIsTakenThatWouldBeLost) {
  const engine::DateTime now = GUtilTime::serverTimeLocalTime();
  GUtilTime::SetServerTime(GUtilTime::serverTime() + (18 - now.Hour()) * 3600);
  player.Tap("Stamina/plus");
  player.Wait(5);  // the client asks whether a meal waits
  const int64_t gems = CurrentPlayer().TotalDiamond();
  const struct {
    int stamina;
    const char *answer, *ofItems;
  } cases[] = {
      {999, "Your stamina is full.", "Your stamina is full."},
      {940, "You are close to your stamina limit. Use some first.", "That is more stamina than you can hold."}};
  for (const auto& each : cases) {
    CurrentPlayer().SetStamina(each.stamina);
    for (const char* way : {"Eat", "gems/buy", "items/use"}) {
      player.Tap(way);
      EXPECT_TRUE(player.WaitFor(way == std::string("items/use") ? each.ofItems : each.answer)) << way;
      player.Wait(3);  // until the tip has gone
    }
    EXPECT_EQ(CurrentPlayer().Stamina(), each.stamina);
  }
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), gems);
  CurrentPlayer().SetStamina(939);
  player.Tap("Eat");
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Stamina(), 999);
}

TEST_F(ResourceBarTest, ATapTellsWhenStaminaComesBackAndTheNextOneHidesIt) {
  player.Tap("Stamina/touch");
  const auto cell = bar->CellOf(Resource::Stamina);
  EXPECT_TRUE(cell->vitTips->ActiveSelf());
  const std::string before = cell->vitTimeText->Text();
  EXPECT_NE(before, "00:00:00");
  player.Wait(2);
  EXPECT_NE(cell->vitTimeText->Text(), before);
  player.FingerDown({20, 400});
  player.FingerUp({20, 400});
  EXPECT_FALSE(cell->vitTips->ActiveSelf());
}

TEST(ResourceBarInJapanTest, ATapTellsHowManyGemsWerePaidFor) {
  Player player({.options = {{"channelId", "70"}}});
  OtherEditions::EnterLobbyInJapan(player);
  player.Tap("diamond/touch");
  EXPECT_TRUE(player.Sees("Paid gems: 300"));
  EXPECT_TRUE(player.Sees("Free gems: 600"));
}

TEST_F(ResourceBarTest, TheExploreModeHoldsTheLobbyAlsoAfterTheStaminaWindow) {
  player.Tap("Explore");
  player.Tap("Stamina/plus");
  player.Back();
  EXPECT_FALSE(bar->AddVitPanel->IsOpen());
  EXPECT_TRUE(GlobalObjects::MainUIRoot->control->IsFaghting);
}

TEST_F(ResourceBarTest, ClockTextsRoundHalvesToEven) {
  const std::pair<float, const char*> cases[] = {{3725.4f, "01:02:05"}, {90.6f, "00:01:31"}, {0.5f, "00:00:00"},
                                                 {1.5f, "00:00:02"},    {3340, "00:55:40"},  {90000, "25:00:00"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(ResBarPanelController::ClockText(seconds), text);
}

TEST_F(ResourceBarTest, TheActivitysGiftsOfStaminaAreTakenOnce) {
  CurrentUser().getActivityPlay().SetActivityStaminaInit(false);
  const int stamina = CurrentPlayer().ActivityStamina();
  bar->SetResouce({Resource::ActivityStamina});
  player.Tap("First gift");
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().ActivityStamina(), stamina + 50);
  auto& bag = CurrentUser().GetPackage();
  const int held = bag.GetItemNum(3052);
  bag.ChangeItemCount(3052, 999);
  player.Tap("Daily gift");
  player.Tap("no");  // there is no room for it yet
  bag.ChangeItemCount(3052, held - bag.GetItemNum(3052));
  player.Tap("Daily gift");
  player.Tap("Collect");
  EXPECT_EQ(bag.GetItemNum(3052), 3);
  EXPECT_FALSE(player.Sees("gift"));
}

TEST_F(ResourceBarTest, BesideASecondCurrencyTheGiftLeavesTheTitleFree) {
  const int serial = CurrentUser().getActivityPlay().Serial();
  const_cast<TypeCsvActivityGames*>(GameTables().GetActivityGames(serial))->currency_id2 = 3091;
  player.Tap("Festival");
  player.Tap("Dreaming Maze");
  EXPECT_TRUE(player.WaitFor("ActivityStamina/gift"));
  EXPECT_FALSE(player.Sees("Daily gift"));
}

TEST_F(ResourceBarTest, ItemsForTheActivityAreUsedAllAtOnceWhenTheWindowCloses) {
  constexpr int64_t kBread = 3052;  // gives 20
  auto& bag = CurrentUser().GetPackage();
  bag.ChangeItemCount(kBread, 2);
  ASSERT_EQ(bag.GetItemNum(kBread), 4);
  const int stamina = CurrentPlayer().ActivityStamina();
  bar->SetResouce({Resource::ActivityStamina});
  player.Tap("ActivityStamina/plus");
  const auto window = bar->addActivityVit;
  const auto cell = window->itemTable->Owner()->Child(0)->Get<ActivityVitItem>();
  player.Tap(cell->Owner());
  cell->LongPress(5);
  cell->Click();
  EXPECT_EQ(window->vitValue->Text(), std::to_string(stamina + 80));
  EXPECT_TRUE(player.Sees("You have nothing that helps."));
  EXPECT_EQ(bag.GetItemNum(kBread), 4);
  player.Back();
  EXPECT_EQ(bag.GetItemNum(kBread), 0);
  EXPECT_EQ(Shown(Resource::ActivityStamina), std::to_string(stamina + 80));
}

}  // namespace
}  // namespace Tolvane
