// The festival pays what its screens promise.
#include <gmock/gmock.h>

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "model/GameState.h"
#include "model/activities/RuleData.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "net/NetMsgField.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/BagRequests.h"
#include "net/requests/RuleRequests.h"
#include "offline/OfflineBooks.h"
#include "proto/combat_info.pb.h"
#include "proto/extra_info.pb.h"
#include "proto/loot_info.pb.h"
#include "support/SampleSession.h"
#include "support/TestMessage.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Field = NetMsgField;

class OfflineFestivalTest : public testing::Test, public SampleSession {
 protected:
  OfflineFestivalTest() {
    Fetch({std::make_shared<GetActivityPlayInfo>(), std::make_shared<BackpackGetAllItemsLogic>(),
           std::make_shared<GetRule4Data>(), std::make_shared<GetRule1Data>()});
  }

  // What becomes of 100 lamps and 100 gold.
  static std::string Paid(NetMsgBase& request, const std::map<const char*, int>& arguments) {
    for (const auto& [name, value] : arguments) request.AddArgument(name, value);
    std::string reply = MessageOf<lootmod::LootResult>(
                            "lootObjects { Type: 3 id: 3051 Num: 100 }"
                            "lootObjects { Type: 13 Value: 100 }")
                            .SerializeAsString();
    OfflineBooks::Enter(request, reply);
    const auto paid = proto::Parse<lootmod::LootResult>(reply);
    return fmt::format("{} {}", paid.lootobjects(0).num(), paid.lootobjects(1).value());
  }
  static std::string WonFight(int rule, int stakes) {
    ActivityPlayWin report("", "", "", "", "", "", "", "");
    return Paid(report, {{Field::mode, rule}, {Field::floor, 1}, {Field::levelid, 50702}, {Field::count, stakes}});
  }
  static std::string Reward(int rule) {
    FinishRoundGetReward claim(1, rule, 50702, "", false);
    return Paid(claim, {{Field::mode, rule}});
  }
};

// Two badges add a tenth to the lamps, and rank 3 as much as one.
TEST_F(OfflineFestivalTest, StakesTicketsAndTowersMultiplyWhatIsWon) {
  Playmode::PlayModeMngr::GetInstance().GetNewActivityPlayMode();
  Entity::APInfoHelper::SetCurrentApMultyTime(5);
  EXPECT_EQ(WonFight(1, 5), "550 500");
  EXPECT_EQ(Reward(1), "660 600") << "1.2x5 for the second victory on the floor";

  EXPECT_EQ(WonFight(4, 1), "126 115");
  EXPECT_EQ(Reward(4), "126 115");
  Fetch({std::make_shared<ResetActivityPlay>(0, 4, "", "", "")});
  EXPECT_EQ(WonFight(4, 1), "121 110") << "two floors of the last tower were won";

  ApAccelerateLevelSweep sweep(50601, 2);
  EXPECT_EQ(Paid(sweep, {{Field::ticketnum, 2}}), "220 200");
  CurrentPlayer().SetVip(3);
  EXPECT_EQ(Paid(sweep, {}), "230 200");
}

TEST_F(OfflineFestivalTest, FoesComeAtTheLevelThatIsAskedFor) {
  CurrentPlayer().SetLevel(25);
  const struct {
    const char *floor, *rule, *foes;
  } cases[] = {{"1", "4", "1:10 1:12 2:12 1:25 2:25 "},
               {"2", "1", "1:10 1:12 2:12 "},
               {"3", "1", "1:10 1:12 2:12 1:14 2:14 "},
               {"3", "3", "1:10 1:12 2:12 1:14 2:14 "}};
  for (const auto& each : cases) {
    std::string reply = MessageOf<combatmod::Basket>(
                            "MobInfos { ID: 1 Level: 10 } MobInfos { ID: 1 Level: 12 Hp: 700 }"
                            "MobInfos { ID: 2 Level: 12 }")
                            .SerializeAsString();
    GetActivityPlayMobs request(each.floor, each.rule, "", "", "");
    request.AddArgumentsBeforeSend();
    OfflineBooks::Enter(request, reply);
    const auto told = proto::Parse<combatmod::Basket>(reply);
    std::string foes;
    for (const auto& mob : told.mobinfos()) foes += fmt::format("{}:{} ", mob.id(), mob.level());
    EXPECT_EQ(foes, each.foes) << "floor " << each.floor << " of rule " << each.rule;
  }
}

// On a floor of the maze, on two of the tower, and on two paths of the shrine.
TEST_F(OfflineFestivalTest, FoesAreBetterInWhatTheirPageTells) {
  CurrentPlayer().SetLevel(25);
  const auto strongest = [](const char* rule, const char* floor, const char* level) {
    GetActivityPlayMobs request(floor, rule, level, "", "");
    request.AddArgumentsBeforeSend();
    std::string reply =
        MessageOf<combatmod::Basket>(
            "MobInfos { Level: 10 } MobInfos { Level: 12 Hp: 700 } MobInfos { ID: 2 Level: 12 Hp: 700 }")
            .SerializeAsString();
    OfflineBooks::Enter(request, reply);
    const auto strongest = *proto::Parse<combatmod::Basket>(reply).mobinfos().rbegin();
    return std::tuple(strongest.hp(), *strongest.spawnbuffs().rbegin());
  };
  using testing::FieldsAre;
  EXPECT_THAT(strongest("1", "3", "50702"), FieldsAre(791, 6122));
  EXPECT_THAT(strongest("4", "1", "50711"), FieldsAre(1096, 6121));
  EXPECT_THAT(strongest("4", "4", "50714"), FieldsAre(1187, 6124));
  Fetch({std::make_shared<GetRule3Data>()});
  EXPECT_THAT(strongest("3", "1", "50731"), FieldsAre(testing::_, 6122));
  EXPECT_THAT(strongest("3", "1", "50735"), FieldsAre(testing::_, 6121)) << "the keeper has that besides";
}

TEST_F(OfflineFestivalTest, TheMazeHasOneFreeWayBackHoweverHighThePlayerClimbs) {
  const auto& maze = OfflineGames().r1data();
  const auto back = [] { return std::make_shared<ResetActivityPlay>(1, 1, "", "", ""); };
  const auto up = [] { return std::make_shared<GotoNextFloorRule1>(); };
  Fetch({std::make_shared<GetRule1Data>(), up(), up()});
  EXPECT_EQ(maze.freecount(), 1);
  Fetch({back(), up()});
  EXPECT_EQ(maze.freecount(), 0);
  EXPECT_EQ(fmt::format("{}/{}", maze.floor(), maze.maxfloor()), "2/3");
}

// The maze counts a potion, the shrine the blessing of one victory, and the towers what was chosen after several.
TEST_F(OfflineFestivalTest, PotionsAndBlessingsMakeTheKeeperStronger) {
  const auto strength = [](int rule, const char* potion, int kind) {
    GetActivityPlayRoleInfo request({}, {}, {}, {}, rule, 0, potion, "", "");
    request.AddArgumentsBeforeSend();
    std::string reply;
    OfflineBooks::Enter(request, reply);
    return proto::Parse<combatmod::RoleCombatInfoProto>(reply).commonattr(kind);
  };
  Fetch({std::make_shared<GetRule3Data>(), std::make_shared<GetRule5Data>()});
  constexpr int kNoRule = 0, kHealth = 0, kAttack = 1, kDefence = 3, kPiercing = 7, kCritical = 9;
  const auto plain = [&](int kind) { return strength(kNoRule, "", kind); };
  EXPECT_NEAR(strength(1, "6101", kAttack), strength(1, "", kAttack) * 1.15, 0.01);
  EXPECT_NEAR(strength(1, "6106", kCritical), strength(1, "", kCritical) + 0.1, 0.001);
  EXPECT_NEAR(strength(3, "", kAttack), plain(kAttack) * 1.2, 0.01);
  EXPECT_NEAR(strength(4, "", kDefence), plain(kDefence) * 1.3, 0.01) << "twice";
  EXPECT_NEAR(strength(5, "", kHealth), plain(kHealth) * 1.15, 0.01) << "three times";
  EXPECT_NEAR(strength(5, "", kPiercing), plain(kPiercing) + 0.15, 0.001);
  EXPECT_NEAR(strength(5, "6112", kDefence), plain(kDefence) * 1.15, 0.01) << "chosen for this fight";
}

// Each tower brings the blessings that its page lists, whichever comes next.
TEST_F(OfflineFestivalTest, ATowersWinsBringItsOwnBlessings) {
  Fetch({std::make_shared<GetRule5Data>()});
  const auto won = [](int rule, const char* difficulty, bool isSummit) {
    FinishRoundGetReward claim(1, rule, 0, difficulty, isSummit);
    claim.AddArgumentsBeforeSend();
    std::string reply;
    OfflineBooks::Enter(claim, reply);
    const auto told = proto::Parse<lootmod::LootResult>(reply).extrainfo();
    const auto& tower = difficulty[0] == '2' ? told.r5data().r5dataupper() : told.r5data().r5datalower();
    const auto& round = isSummit ? tower.finalround() : tower.commonround();
    std::string all;
    const auto add = [&all](const auto& buffs, const auto& layers) {
      for (int i = 0; i < buffs.size(); ++i) all += fmt::format("{}x{} ", buffs[i], proto::At(layers, i));
    };
    rule == 4 ? add(told.r4data().buffs(), told.r4data().bufflayers())
              : add(round.randombuffs(), round.randombufflayers());
    return all;
  };
  EXPECT_EQ(won(4, "", false), "6112x2 6113x1 6114x1 6115x0 6116x0 6111x0 ");
  EXPECT_EQ(won(5, "2", false), "6113x1 6114x0 6115x0 ") << "the Storm Tower";
  Fetch({std::make_shared<ResetActivityPlay>(0, 4, "", "", ""),
         std::make_shared<ResetActivityPlay>(0, 5, "1", "False", "False"),
         std::make_shared<ResetActivityPlay>(0, 5, "1", "True", "False")});
  EXPECT_EQ(won(4, "", false), "6113x1 6114x0 6115x0 6116x0 6111x0 6112x0 ") << "a tower of the next kind";
  EXPECT_EQ(won(5, "1", false), "6111x1 6112x0 6113x0 ");
  EXPECT_EQ(won(5, "1", true), "6115x1 6116x0 6111x0 ") << "a summit keeps its kind";
}

TEST_F(OfflineFestivalTest, WhoeverGoesBackInTheShrineKeepsTheHighestFloor) {
  Fetch({std::make_shared<GetRule3Data>()});
  const auto beatKeeper = [] {
    FinishRoundGetReward claim(1, 3, 50735, "", false);
    claim.AddArgumentsBeforeSend();
    std::string reply;
    OfflineBooks::Enter(claim, reply);
    const auto shrine = proto::Parse<lootmod::LootResult>(reply).extrainfo().r3data();
    return fmt::format("{}/{}", shrine.floor(), shrine.maxfloor());
  };
  EXPECT_EQ(beatKeeper(), "2/2");
  EXPECT_EQ(beatKeeper(), "3/3");
  Fetch({std::make_shared<ResetActivityPlay>(1, 3, "", "", "")});
  EXPECT_EQ(beatKeeper(), "2/3");
}

TEST_F(OfflineFestivalTest, TheLampsThatAreWonCountInTheirRanking) {
  Fetch({std::make_shared<GetRank>()});
  const auto ranking = Playmode::BasicActivityPlayMode::GetRankDataByType(1);
  const int64_t before = ranking->Data;
  WonFight(1, 1);
  EXPECT_EQ(ranking->Data, before + 110);
}

TEST_F(OfflineFestivalTest, AnotherTowerHidesItsOwnKeyAndBringsTheBlessingsThatItsScreenShows) {
  Fetch({std::make_shared<GetRule5Data>(), std::make_shared<ResetActivityPlay>(0, 5, "1", "False", "False")});
  const auto& round = OfflineGames().r5data().r5datalower().commonround();
  EXPECT_THAT(round.randombuffs(), testing::ElementsAre(6111, 6112, 6113));
  EXPECT_THAT(round.randombufflayers(), testing::ElementsAre(0, 0, 0));

  GetRule5ExtraBonus claim("1", "False");
  claim.AddArgumentsBeforeSend();
  std::string reply;
  OfflineBooks::Enter(claim, reply);
  EXPECT_EQ(proto::Parse<lootmod::LootResult>(reply).lootobjects(0).id(), 3063);
}

// The key of a floor is found from above it.
TEST_F(OfflineFestivalTest, TheTopFloorGivesItsKeyAndThatOfASummitEndsIt) {
  Fetch({std::make_shared<GetRule5Data>(), std::make_shared<ResetActivityPlay>(0, 5, "1", "True", "False")});
  const auto towersAfter = [](NetMsgBase& request, int floor, const char* isSummit) {
    request.AddArgument(Field::mode, 5);
    request.AddArgument(Field::floor, floor);
    request.AddArgument(Field::difficult, "1");
    request.AddArgument(Field::isspecial, isSummit);
    std::string reply;
    OfflineBooks::Enter(request, reply);
    return Entity::R5Data(proto::Parse<lootmod::LootResult>(reply).extrainfo().r5data());
  };
  const auto win = [&](int floor, const char* isSummit) {
    ActivityPlayWin report("", "", "", "", "", "", "", "");
    return towersAfter(report, floor, isSummit);
  };
  win(3, "False");
  EXPECT_FALSE(win(4, "False").R5DataLower.CommonRound.IsBonusDue());
  EXPECT_TRUE(win(5, "False").R5DataLower.CommonRound.IsBonusDue());

  win(1, "True");
  EXPECT_TRUE(win(2, "True").R5DataLower.FinalUnlock);
  const Entity::R5Data towers = win(3, "True");
  EXPECT_FALSE(towers.R5DataLower.FinalUnlock);
  EXPECT_TRUE(towers.UpperUnlock) << "the Storm Tower";
  FinishRoundGetReward claim(3, 5, 0, "1", true);
  EXPECT_EQ(towersAfter(claim, 3, "True").R5DataLower.FinalRound.RandomBuffs.front().Count, 0) << "no fight follows";
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
