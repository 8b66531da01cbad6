// Without a server, each number is what it was and what was paid or won, whatever the game asks for again.
#include <gmock/gmock.h>

#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/results/BattleEndings.h"
#include "core/GUtilTime.h"
#include "features/gacha/PickStars.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "support/Player.h"
#include "support/Road.h"

namespace Tolvane {
namespace {

constexpr int64_t kManual = 3002, kShard = 3012, kLampOil = 3051, kLamp = 3052;

struct Purse {
  int level = 0;
  int64_t gold = 0, gems = 0, coins = 0;
  int festivalStamina = 0;
  std::map<int64_t, int> things;

  static Purse Now() {
    const auto& player = CurrentPlayer();
    Purse now{player.Level(), player.Gold(), player.TotalDiamond(), player.GuildCurrency(), player.ActivityStamina()};
    for (int64_t item : {kManual, kShard, kLampOil, kLamp})
      now.things[item] = CurrentUser().GetPackage().GetItemNum(item);
    return now;
  }
  bool operator==(const Purse&) const = default;
};

std::ostream& operator<<(std::ostream& out, const Purse& purse) {
  out << fmt::format("level {}, {} gold, {} gems, {} coins, {} stamina", purse.level, purse.gold, purse.gems,
                     purse.coins, purse.festivalStamina);
  for (const auto& [item, count] : purse.things) out << fmt::format(", {} of {}", count, item);
  return out;
}

class KeptRecordsTest : public testing::Test {
 protected:
  KeptRecordsTest() { player.EnterLobby(); }

  void Tap(std::initializer_list<const char*> controls) {
    for (const char* control : controls) ASSERT_TRUE(player.Tap(control)) << control;
  }
  void Pass(double seconds) {
    GUtilTime::SetServerTime(GUtilTime::serverTime() + seconds);
    player.Wait(2);
  }

  Player player;
};

TEST_F(KeptRecordsTest, OfAWholeDay) {
  Tap({"options", "Account"});
  player.Type("gift/code", "LANTERN");
  Tap({"Redeem", "Collect", "Splendid", "left/back"});
  Purse has = Purse::Now();
  ASSERT_EQ(has.level, 25);

  Tap({"Guild", "Donate", "Give gold"});
  player.WaitFor("Thank you for your donation!");
  has.gold -= 10'000;
  has.coins += 10 + 1;  // for the guild's blessing
  EXPECT_EQ(Purse::Now(), has) << "after a donation";
  EXPECT_EQ(CurrentUser().GetGuild().DonateCount(), 2);
  Tap({"donation/close", "Leave", "Confirm", "Found a guild"});
  player.Type("name/input", "Moon Mice");
  player.Type("slogan/input", "Softly now.");
  Tap({"foot/create"});
  player.WaitFor("Vitality");
  EXPECT_TRUE(player.Sees("Moon Mice") && player.Sees("Softly now."));
  has.gems -= 300;
  EXPECT_EQ(Purse::Now(), has) << "after founding a guild";
  player.Back();
  Tap({"Guild"});
  EXPECT_TRUE(player.WaitFor("Moon Mice"));
  player.Back();

  Tap({"summon", "Harbour"});
  EXPECT_TRUE(player.Sees("Free (6/6)"));
  Tap({"Draw 1"});
  player.Wait(3);
  PickStars(player, 1);
  SeeLoots(player);
  Tap({"buttons/done"});
  has.things[kShard] += 5;
  EXPECT_EQ(Purse::Now(), has) << "after a free draw";
  EXPECT_TRUE(player.Sees("10,000"));
  Pass(600);
  EXPECT_TRUE(player.Sees("Free (5/6)"));
  player.Back();

  Tap({"Shop", "Harbour", "1010101", "details/buy", "Collect"});
  has.gold -= 500;
  has.things[kManual] += 1;
  EXPECT_EQ(Purse::Now(), has) << "after a purchase";
  player.Back();

  Tap({"Festival", "Daily gift", "Collect"});
  has.things[kLamp] += 1;
  EXPECT_EQ(Purse::Now(), has) << "after the daily gift";
  Tap({"Dreaming Maze", "AGMO_NustrumItem#2", "Fight!"});
  Road::OpenTeam(player);
  Road::PickTeam(player);
  Road::StartFight(player);
  BattleEndings::Win(player);
  Tap({"Tap to go on", "Continue"});
  player.WaitFor("Potion", 20);
  player.Wait(1);
  has.festivalStamina += 1 - 10;    // the ten minutes have brought one
  has.gold += 200 + 240;            // the reward of a floor's second victory is a fifth larger
  has.things[kLampOil] += 11 + 13;  // two badges add a tenth
  EXPECT_EQ(Purse::Now(), has) << "after a battle of the festival";
  const auto ranking = Mirel::Playmode::BasicActivityPlayMode::GetRankDataByType(2);
  EXPECT_GT(ranking->DataArr.at(0), 5000);
  EXPECT_EQ(ranking->Data, ranking->DataArr[0] + 400 + 300) << "his three best";
  player.Back();
  player.Wait(1);
  player.Back();

  Pass(12 * 3600);
  player.Wait(2);
  EXPECT_EQ(CurrentPlayer().FreeGoldDrawTime(), 0) << "a new day";
  EXPECT_FALSE(CurrentUser().getActivityPlay().ActivityStaminaDaily());
  has.festivalStamina = Purse::Now().festivalStamina;  // it has grown
  EXPECT_EQ(Purse::Now(), has) << "after a change of day";
}

}  // namespace
}  // namespace Tolvane
