// The five rules of the activity play.
#include "battle/levels/modes/FloorRuleModes.h"
#include "battle/levels/modes/ModeTest.h"
#include "battle/levels/modes/TowerRuleModes.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/records/MonsterVO.h"
#include "core/GUtilTime.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "model/bag/Package.h"
#include "net/ProtocolManager.h"
#include "proto/extra_info.pb.h"
#include "proto/loot_info.pb.h"
#include "support/TestMessage.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using enum ActionResult;
using testing::ElementsAre;
using Record = Data::Entity::ActivityPlayModeData;

constexpr int kStartBattle = 35012, kRoleInfo = 35011, kMobs = 35010, kWin = 35013;
constexpr int kReward = 35004, kBonus4 = 35027, kBonus5 = 35028;
constexpr int64_t kLampOil = 3051;

// The player's record, in the text form of a reply's side data.
constexpr const char* kRule1 =
    "R1Data { Floor: 1 MaxFloor: 1 Buffs: [61, 62] Levels { LevelID: 50701 } Levels { LevelID: 50702 } }";

std::string Rule3(int buffWins, int bossWins) {
  return fmt::format(
      "R3Data {{ Floor: 1 MaxFloor: 1 Levels {{ LevelID: 50701 LowLevel: true LevelBuff: 61 WinCount: {} }} "
      "Levels {{ LevelID: 50702 LevelBuff: 62 WinCount: {} }} }}",
      buffWins, bossWins);
}

std::string Tower(const std::string& more) {
  return "Instances: [50701, 50702] MobBuffs: [1, 1] RoundTypes: [1, 1] Floor: 10 " + more;
}
std::string Rule4(const std::string& more) { return "R4Data { MobEnhance: ['', ''] " + Tower(more) + " }"; }
std::string Rule5(const std::string& more) {  // the final round of the upper tower
  return "R5Data { R5DataUpper { FinalRound { " + Tower(more) + " } } }";
}

std::string LootReply(const std::string& sideData) {
  return MessageOf<lootmod::LootResult>("lootObjects { Type: 3 id: 3051 Num: 10 } extraInfo { " + sideData + " }")
      .SerializeAsString();
}

class ActivityModesTest : public ModeTest {
 protected:
  ActivityModesTest() { CurrentPlayer().SetActivityStamina(100); }

  static Data::Entity::ActivityPlay& Play() { return CurrentUser().getActivityPlay(); }

  template <class Rule = RewardingActivityPlayMode>
  Rule& Open(const std::string& sideData) {
    const auto extra = MessageOf<actionmod::ExtraInfo>(sideData);
    Play().SetActivityData(extra.has_r1data()   ? Record::FromR1DataExtra(extra.r1data())
                           : extra.has_r3data() ? Record::FromR3DataExtra(extra.r3data())
                           : extra.has_r4data() ? Record::FromR4DataExtra(extra.r4data())
                           : extra.has_r5data() ? Record::FromR5DataExtra(extra.r5data())
                                                : Record::FromR2DataExtra({}));
    return dynamic_cast<Rule&>(*Modes().GetNewActivityPlayMode());
  }
};

// Every rule on its way through a battle, with the multiplier at 3

struct Climb {
  const char* name;
  std::string record, afterWin, afterReward;
  int level, round;
  int stamina, monsterLevel;
  ModeTest::Arguments start, win;
  std::vector<ModeTest::Call> claims;
  std::vector<int64_t> buff;
  std::vector<int> layers;
};

const Climb kClimbs[] = {
    {.name = "Rule1",
     .record = kRule1,
     .level = 2,
     .stamina = 30,
     .monsterLevel = 10,
     .start =
         {{"levelid", "50702"}, {"floor", "1"}, {"confirmbuff", "61"}, {"difficult", "-1"}, {"isspecial", "False"}},
     .win = {{"mode", "1"}, {"floor", "1"}, {"levelid", "50702"}, {"difficult", ""}, {"isspecial", ""}},
     .claims = {{kReward, {{"floor", "1"}, {"mode", "1"}, {"levelid", "50702"}, {"isspecial", "False"}}}}},
    {.name = "Rule3BuffLevel",
     .record = Rule3(1, 0),
     .afterWin = Rule3(4, 0),
     .level = 1,
     .stamina = 30,
     .monsterLevel = 10,
     .win = {{"mode", "3"}, {"levelid", "50701"}},
     .buff = {61},
     .layers = {3}},
    {.name = "Rule3Boss",
     .record = Rule3(1, 0),
     .afterWin = Rule3(1, 1),
     .level = 2,
     .stamina = 10,
     .monsterLevel = 10,
     .win = {{"floor", "1"}},
     .claims = {{kReward, {{"mode", "3"}, {"levelid", "50702"}}}}},
    {.name = "Rule4",
     .record = Rule4("Buffs: 7 BuffLayers: 2 ExtraLootLayer: 3"),
     .afterReward = Rule4("Buffs: [7, 9] BuffLayers: [2, 3]"),
     .level = 2,
     .stamina = 10,
     .monsterLevel = 12,
     .start = {{"floor", "2"}, {"buffid", "0"}},
     .win = {{"mode", "4"}, {"floor", "2"}},
     .claims = {{kReward, {{"floor", "2"}, {"mode", "4"}}}, {kBonus4, {}}},
     .buff = {9},
     .layers = {3}},
    {.name = "Rule5",
     .record = Rule5("RandomBuffs: 7 RandomBuffLayers: 1 CurProfit: 1 ExtraLootLayer: 3"),
     .afterReward = Rule5("RandomBuffs: 7 RandomBuffLayers: 3"),
     .level = 2,
     .round = 4,
     .stamina = 10,
     .monsterLevel = 12,
     .start = {{"buffid", "55"}, {"difficult", "2"}, {"isspecial", "True"}},
     .win = {{"mode", "5"}, {"floor", "2"}, {"difficult", "2"}, {"isspecial", "True"}},
     .claims = {{kReward, {{"floor", "2"}, {"levelid", "0"}, {"difficult", "2"}, {"isspecial", "True"}}},
                {kBonus5, {{"difficult", "2"}, {"isspecial", "True"}}}},
     .buff = {7},
     .layers = {2}},
    {.name = "Rule5WithoutProfit", .record = Rule5(""), .level = 1, .round = 4, .stamina = 10, .monsterLevel = 12},
};

class ClimbTest : public ActivityModesTest, public testing::WithParamInterface<Climb> {};

TEST_P(ClimbTest, AWinIsReportedAndRewarded) {
  const Climb& climb = GetParam();
  RewardingActivityPlayMode& rule = Open(climb.record);
  rule.SetLevel(climb.level, climb.round);
  rule.SetR5BuffID(55);
  rule.SetAPMultTimes(3);
  rule.OnShowDetailBegin();
  CurrentPlayer().SetActivityStamina(climb.stamina - 1);
  EXPECT_EQ(rule.IsAble2SelectCard(), staminaCondFail);
  CurrentPlayer().SetActivityStamina(climb.stamina);
  EXPECT_EQ(rule.IsAble2SelectCard(), succ);

  Choose(rule);
  Start();
  EXPECT_EQ(CurrentPlayer().ActivityStamina(), 0);
  const int oil = CurrentUser().GetPackage().GetItemNum(kLampOil);
  Answer(kWin, LootReply(climb.afterWin));
  Answer(kReward, LootReply(climb.afterReward));
  Win();
  EXPECT_EQ(Find("Tame bat")->monsterVO->level, climb.monsterLevel);
  Settle();

  ExpectSent({kStartBattle, climb.start});
  ExpectSent({kMobs, climb.win});
  ExpectSent({kWin, climb.win});
  ExpectSent({kWin, {{"count", std::to_string(climb.stamina / 10)}}});
  for (const Call& claim : climb.claims) ExpectSent(claim);
  EXPECT_EQ(Sent(kReward).size() + Sent(kBonus4).size() + Sent(kBonus5).size(), climb.claims.size());
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kLampOil), oil + 10 * (1 + std::ssize(climb.claims)));
  EXPECT_EQ(rule.DrawLoot.empty(), climb.claims.empty());
  EXPECT_EQ(rule.ExtraBonus.empty(), climb.claims.size() < 2);
  EXPECT_EQ(rule.LootBuff, climb.buff);
  EXPECT_EQ(rule.LootBuffLayer, climb.layers);
  EXPECT_EQ(rule.currentLevelIndex == -1, rule.RuleType != ActivityPlayModeRuleType::rule3);
}

INSTANTIATE_TEST_SUITE_P(, ClimbTest, testing::ValuesIn(kClimbs), [](const auto& info) { return info.param.name; });

TEST_F(ActivityModesTest, RefusalsAndLossesLeadBackWithoutAReward) {
  const auto choose = [&] {
    RewardingActivityPlayMode& rule = Open(kRule1);
    rule.SetLevel(1, 0);
    rule.SetBuff(2);
    Choose(rule).SelectCards(std::array<int64_t, 3>{1001, 1003, 1002}, std::array<int64_t, 3>{0, 88, 0});
  };
  choose();
  Refuse(kStartBattle);
  mode().OnTryStartBegin();
  Wait(1);
  EXPECT_EQ(CurrentPlayer().ActivityStamina(), 100);

  Start();
  ExpectSent({kRoleInfo, {{"servantids", "1001|1002"}, {"mercenarysvcardids", "1003"}, {"buffid", "62"}}});
  Restart();
  ExpectSent({kStartBattle, {{"buffid", "62"}}}, 3);
  EXPECT_EQ(CurrentPlayer().ActivityStamina(), 80);
  Lose();
  Settle();
  EXPECT_TRUE(Sent(kWin).empty());

  choose();
  Refuse(kWin);
  Start();
  Win();
  ASSERT_TRUE(ReachLobby());
  EXPECT_FALSE(mode().GetBattleResult().Pass);
  EXPECT_TRUE(Sent(kReward).empty());
}

TEST_F(ActivityModesTest, ALossTellsHowLongTheFightTook) {
  RewardingActivityPlayMode& rule = Open(kRule1);
  rule.SetLevel(1, 0);
  rule.SetBuff(2);
  Choose(rule);
  Start();
  EnterZone(0);
  Wait(4);
  Lose();
  Settle();
  EXPECT_GE(rule.GetQuestElapsedTime(), 3);
  EXPECT_LT(rule.GetQuestElapsedTime(), 10);
}

TEST_F(ActivityModesTest, TheResultWaitsForTheRewardButNotForEver) {
  const auto isShown = [&] { return mode().GetBattleResult().isDirty; };
  for (const bool isAnswered : {true, false}) {
    RewardingActivityPlayMode& rule = Open(kRule1);
    rule.SetLevel(1, 0);
    Choose(rule);
    Start();
    Hold(kReward);
    Win();
    EXPECT_FALSE(StepUntil(isShown, 20));
    if (isAnswered) Data::NetIO::ProtocolManager::GetInstance().ResendMsgInPool();
    EXPECT_TRUE(StepUntil(isShown, isAnswered ? 2 : 60));
    EXPECT_EQ(rule.DrawLoot.empty(), !isAnswered);
    Data::NetIO::ProtocolManager::GetInstance().DisposeAll();
    Settle();
  }
}

TEST_F(ActivityModesTest, RewardAndNextFloorFollowTheRecord) {
  const auto rule1 = [](const char* level) {
    return fmt::format("R1Data {{ Levels {{ LevelID: 1 {} }} Finished {{ key: 1 value: 1 }} }}", level);
  };
  const std::tuple<std::string, int, ActionResult, ActionResult> cases[] = {
      {kRule1, 0, actvitiyRule1NoLeveLPass, actvitiyRule1NoLeveLPass},
      {rule1(""), 0, succ, actvitiyRule1NoLeveLPass},
      {rule1("RewardDone: true"), 0, actvitiyRule1NoLeveLPass, succ},
      {Rule3(5, 0), 0, actvitiyRule3BossStageNeedToWin, actvitiyRule3BossStageNeedToWin},
      {Rule3(0, 1), 0, succ, succ},
      {Rule4(""), 0, actvitiyRule4NoProfit, actvitiyRule4FloorCannotOverMaxFloor},
      {Rule4("ExtraLootLayer: 4"), 0, succ, actvitiyRule4FloorCannotOverMaxFloor},
      {Rule4("ExtraLootLayer: 10"), 0, actvitiyRule4NoProfit, actvitiyRule4FloorCannotOverMaxFloor},
      {Rule5("CurProfit: 1"), 4, succ, actvitiyRule4FloorCannotOverMaxFloor},
      {Rule5("CurProfit: 1"), 3, actvitiyRule4NoProfit, actvitiyRule4FloorCannotOverMaxFloor},
      {Rule5("CurProfit: 1"), 7, actvitiyRule4NoProfit, actvitiyRule4FloorCannotOverMaxFloor},
  };
  for (const auto& [record, round, reward, nextFloor] : cases) {
    const RewardingActivityPlayMode& rule = Open(record);
    EXPECT_EQ(rule.CanGetReward(round), reward) << record;
    EXPECT_EQ(rule.CanGotoNextFloor(round), nextFloor) << record;
  }
  RewardingActivityPlayMode& towers = Open(Rule5(""));
  towers.SetLevel(2, 4);
  EXPECT_EQ(towers.CanGotoNextFloor(4), succ) << "the player has gone down";
}

TEST_F(ActivityModesTest, ALevelThatDoesNotExistCannotBePlayed) {
  const std::tuple<std::string, int, int> cases[] = {
      {"R2Data {}", 1, 0}, {kRule1, 0, 0}, {Rule4(""), 3, 0}, {Rule5(""), 1, 9}};
  for (const auto& [record, level, round] : cases) {
    auto& rule = Open<BasicActivityPlayMode>(record);
    const int floor = rule.GetCurrentFloor(round);
    rule.SetLevel(level, round);
    rule.SetBuff(9);
    rule.OnShowDetailBegin();
    EXPECT_EQ(rule.IsAble2SelectCard(), undefinedException) << record;
    EXPECT_EQ(rule.GetBuffID(), 0) << record;
    EXPECT_EQ(rule.GetCurrentFloor(round), floor) << record;
  }
}

TEST_F(ActivityModesTest, NoBuffIsNamedWhenNoneWasGained) {
  auto& rule = Open<Rule4ActivityPlayMode>(Rule4("Buffs: 7 BuffLayers: 2"));
  for (const std::string& reply : {std::string(), Rule4("Buffs: 7 BuffLayers: 2"), Rule4("Buffs: [7, 9] BuffLayers: 2"),
                                   Rule4("Buffs: [0, 9] BuffLayers: [1, 3]")}) {
    rule.LootBuff = {1};
    rule.GenerateBuffLoot(MessageOf<actionmod::ExtraInfo>(reply));
    EXPECT_TRUE(rule.LootBuff.empty()) << reply;
  }
}

TEST_F(ActivityModesTest, WhoSignsInNextIsNotToldWhatTheLastPlayerHasWon) {
  Open(Rule3(1, 0)).LootBuff = {61};
  Modes().Dispose();
  EXPECT_TRUE(Open(Rule3(1, 0)).LootBuff.empty());
}

TEST_F(ActivityModesTest, AMultiplierOutOfRangeCountsAsOne) {
  RewardingActivityPlayMode& rule = Open(kRule1);
  EXPECT_EQ(rule.APMultTimes(), 1);
  for (const auto& [stored, read] : {std::pair(5, 5), {6, 1}, {0, 1}, {-3, 1}}) {
    rule.SetAPMultTimes(stored);
    EXPECT_EQ(Open(Rule3(0, 0)).APMultTimes(), read) << stored;
  }
}

TEST_F(ActivityModesTest, TheResetCoolsDown) {
  const RewardingActivityPlayMode& rule = Open(kRule1);
  const int64_t now = GUtilTime::toUtcTimestamp();
  for (const auto& [reset, left] : {std::pair<int64_t, int>(0, 0), {now - 3510, 900'000'000}, {now - 4000, 0}}) {
    Play().SetLastResetTime(reset);
    EXPECT_EQ(rule.GetResetCD(), left);
  }
}

TEST_F(ActivityModesTest, TheTeamOfAnEarlierActivityIsForgotten) {
  Choose(Open(kRule1)).CacheSave();
  EXPECT_THAT(Open(kRule1).GetSelectedSvCardIDArr(), ElementsAre(kServant, 0, 0, 0));
  Play().SetSerial(Play().Serial() + 1);
  EXPECT_THAT(Open(kRule1).GetSelectedSvCardIDArr(), ElementsAre(0, 0, 0, 0));
}

}  // namespace
}  // namespace Tolvane::Mirel::Playmode
