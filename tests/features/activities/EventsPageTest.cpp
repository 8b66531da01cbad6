#include <gtest/gtest.h>

#include "config/ManagerOfflineIO.h"
#include "core/GUtilTime.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "support/Player.h"
#include "support/Road.h"
#include "support/TestRefusal.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::UIFrame;
using enum UISceneID;

constexpr double kDay = 24 * 60 * 60;

class EventsPageTest : public testing::Test {
 protected:
  EventsPageTest() { player.EnterLobby(); }

  void Open() {
    player.Tap("Events");
    player.WaitFor("Dreaming Maze");
  }
  void ExpectScreen(UISceneID screen, const std::string& event) {
    const auto isShown = [&] { return UISceneManager::getInstance().CheckSceneIsShow(screen); };
    player.WaitUntil(isShown, "the screen of " + event);
    player.Settle();
  }

  Player player;
};

TEST_F(EventsPageTest, EachEventLeadsToItsScreenAndTheFestivalToEachOfItsGames) {
  struct Event {
    const char* name;
    UISceneID screen;
    const char* game;  // of the festival: the control that opens it
    UISceneID gameScreen;
  };
  const Event events[] = {
      {"Dreaming Maze", ACTIVITY_PLAY_ROOT_SCENE, "Dreaming Maze", ACTIVITY_PLAY_RULE_1_LEVEL_SCENE},
      {"Call of the Lighthouse", LOTTERY_SCENE, nullptr, NOT_DEFINE},
      {"The Fox Shrine", ACTIVITY_PLAY_ROOT_SCENE, "Fox Shrine", ACTIVITY_PLAY_RULE_3_LEVEL_SCENE},
      {"The Lantern Tower", ACTIVITY_PLAY_ROOT_SCENE, "Lantern Tower", ACTIVITY_PLAY_RULE_4_LEVEL_SCENE},
      {"The Tower of Keys", ACTIVITY_PLAY_ROOT_SCENE, "Tower of Keys", ACTIVITY_PLAY_RULE_5_LEVEL_SCENE},
      {"The Lamplighters' Market", SHOP_SCENE, nullptr, NOT_DEFINE},
  };
  Open();
  for (const Event& event : events) {
    player.Tap(event.name);
    player.Tap("Go");
    ExpectScreen(event.screen, event.name);
    if (event.game) {
      EXPECT_EQ(player.Sees("record/progress/floor"), event.gameScreen != ACTIVITY_PLAY_RULE_5_LEVEL_SCENE);
      player.Tap(event.game);
      ExpectScreen(event.gameScreen, event.name);
      player.Back();
      ExpectScreen(event.screen, event.name);
    }
    player.Back();
    ExpectScreen(ACTIVITY_SCENE, "the events");
  }
  EXPECT_TRUE(player.WaitFor("The stalls at the harbour have new goods every day. Come early for the best choice."))
      << "the last choice is kept";
  player.Back();
  EXPECT_TRUE(player.WaitFor("Summon"));
}

TEST_F(EventsPageTest, TheChosenEventIsStillChosenAndInViewAfterAFight) {
  Open();
  player.Tap("The Tower of Keys");
  player.Back();
  Road::EnterBattle(player);
  Road::Quit(player);
  Road::GoHome(player);
  player.Tap("Events");
  EXPECT_TRUE(player.WaitFor("Each tower hides a key. Find all five and the summit opens."));
  EXPECT_TRUE(player.Touch("events/view/grid/710501"));
}

TEST_F(EventsPageTest, WhatIsLeftOfALongListIsInView) {
  Open();
  player.Tap("The Lamplighters' Market");
  player.Back();
  GUtilTime::SetServerTime(GUtilTime::serverTime() + 30 * kDay);
  player.Tap("Events");
  player.Settle();
  EXPECT_TRUE(player.Touch("events/view/grid/710501"));
}

TEST_F(EventsPageTest, WhenTheMazeIsOverItsButtonSaysSoAndTheShrineOpensAtOnce) {
  GUtilTime::SetServerTime(GUtilTime::serverTime() + 15 * kDay);
  player.Wait(2);
  player.Tap("Festival");
  EXPECT_TRUE(player.WaitFor("The event is closed."));
  player.Tap("Events");
  player.Tap("The Fox Shrine");
  player.Tap("Go");
  ExpectScreen(ACTIVITY_PLAY_ROOT_SCENE, "the shrine");
  player.Wait(2);
  player.Tap("Fox Shrine");
  ExpectScreen(ACTIVITY_PLAY_RULE_3_LEVEL_SCENE, "the shrine");
}

TEST_F(EventsPageTest, TellsTheDaysThatAreLeftAndWhatOpensTheFestival) {
  CurrentUser().getActivityPlay().SetIsOpen(false);
  Open();
  EXPECT_TRUE(player.Sees("14 days left"));
  player.Tap("Go");
  EXPECT_TRUE(player.WaitFor("Your level is too low for the festival."));

  GUtilTime::SetServerTime(GUtilTime::serverTime() + 13 * kDay);
  player.Back();
  Open();
  EXPECT_TRUE(player.Sees("The last day"));

  GUtilTime::SetServerTime(GUtilTime::serverTime() + 60 * kDay);
  player.Back();
  player.Tap("Events");
  EXPECT_TRUE(player.WaitFor("Nothing is on today."));
  EXPECT_FALSE(player.Sees("Go"));
}

TEST_F(EventsPageTest, AGameDoesNotOpenOverTheLobbyAfterAll) {
  Open();
  player.Tap("The Lantern Tower");
  player.Touch("Go");
  player.Back();
  player.Wait(2);
  ExpectScreen(MAIN_SCENE_NEW, "the lobby");
}

TEST_F(EventsPageTest, AGameThatTheServerRefusesCanBeChosenAgain) {
  player.Expect("Fail:");
  CurrentUser().getActivityPlay().SetActOpen(false);  // only its rewards can still be taken
  Open();
  player.Tap("The Lantern Tower");
  RefuseAll("E999999");
  player.Tap("Go");
  EXPECT_TRUE(player.WaitFor("That is not possible now."));
  EXPECT_FALSE(CurrentUser().getActivityPlay().ActOpen());
  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::read);
  player.Tap("Go");
  player.Tap("Lantern Tower");
  ExpectScreen(ACTIVITY_PLAY_RULE_4_LEVEL_SCENE, "the tower");
}

}  // namespace
}  // namespace Tolvane
