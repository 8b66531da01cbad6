// What a player does each day beside the fights, by taps alone.
#include <gmock/gmock.h>

#include "engine/ui/Label.h"
#include "features/guild/GuildStateControl.h"
#include "support/Player.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::GuildStateControl;

TEST(DailyRoadTest, HeEmptiesHisMailClaimsRewardsAndFoundsAGuildOfHisOwn) {
  Player player;
  player.EnterLobby();
  const auto tap = [&](std::initializer_list<const char*> controls) {
    for (const char* control : controls) ASSERT_TRUE(player.Tap(control)) << control;
  };
  tap({"Mail", "Take all", "Confirm", "Collect", "Collect"});
  player.Back();
  tap({"Quests", "Claim", "Collect", "Honours", "Claim", "Collect"});
  player.Back();
  tap({"Guild"});
  EXPECT_TRUE(player.WaitFor("Vitality"));
  EXPECT_THAT(GuildStateControl::current->scrollText->Text(), testing::HasSubstr("Jonas has woken a blessing."));
  tap({"tabs/lending", "Call back", "Collect", "tabs/state", "Leave", "Confirm", "Found a guild"});
  player.Type("name/input", "Night Owls");
  player.Type("slogan/input", "We keep the lights on.");
  tap({"foot/create"});
  EXPECT_TRUE(player.WaitFor("Night Owls"));
  player.Back();
  tap({"Mail"});  // home again
}

}  // namespace
}  // namespace Tolvane
