#include "battle/levels/modes/APInfoHelper.h"

#include <gtest/gtest.h>

#include "battle/levels/modes/FloorRuleModes.h"
#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/activity_play.pb.h"
#include "proto/extra_info.pb.h"
#include "proto/timer.pb.h"
#include "support/TestBattle.h"
#include "support/TestMessage.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using Playmode::ActionResult;
using Playmode::BasicActivityPlayMode;
using Playmode::Rule3ActivityPlayMode;
using Rule = Playmode::ActivityPlayModeRuleType;
using Mode = ActivityPlayModeData;

template <class Base>
struct TestMode : TestBattleOf<Base> {
  int GetMaxFloor(int round) const override { return round == 0 ? BasicActivityPlayMode::GetMaxFloor(0) : 10 * round; }
  ActionResult CanGetReward(int) const override { return answer; }
  ActionResult CanGotoNextFloor(int) const override { return answer; }
  ActionResult answer = ActionResult::succ;
};

constexpr int64_t kNow = 1'000'000, kTicket = 31, kCurrency = 32, kFirstKey = 41;

class APInfoHelperTest : public testing::Test {
 protected:
  APInfoHelperTest() {
    UseTables({{"Constant",
                "ID,value2,value3\nACCELERATE_TICKET,31,\nACTIVITY_GAMES_RESET_CD,,100\n"
                "ACTIVITY_GAME_MAX_LOOT_MULTI,,3\n"
                "ACTIVITY_GAMES_RULE1_MAX_LAYER,,5\nACTIVITY_GAMES_RULE2_MAX_LAYER,,5\n"
                "ACTIVITY_GAMES_RULE3_MAX_LAYER,,6\nACTIVITY_GAMES_RULE4_MAX_LAYER,,7\n"
                "ACTIVITY_GAMES_RULE4_RESET_ACT_STAMINA,,40\nACTIVITY_GAMES_RULE5_RESET_ACT_STAMINA,,50\n"
                "ACTIVITY_GAMES_ATTR_POINT_RESET_BASE_PRICE,,10\nACTIVITY_GAMES_ATTR_POINT_RESET_GROW_PRICE,,5\n"
                "ACTIVITY_GAMES_ATTR_POINT_RESET_MAX_PRICE,,30\nACTIVITY_GAMES_ATTR_POINT_RESET_CD,,200\n"
                "ACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM1,41,\nACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM2,42,\n"
                "ACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM3,43,\nACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM4,44,\n"
                "ACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM5,45,"},
               {"Item", "ID,max_stack\n31,99\n32,99\n41,9\n42,9\n43,9\n44,9\n45,9"},
               {"Instance", "ID,instance_enter_level\n901,8"},
               {"ActivityGames", "ID,currency_id,preview_time_id\n7,32,\n8,32,80"}});
    GUtilTime::SetServerTime(GUtilTime::UTC_START.ticks / 1e7 + kNow);
    play.SetIsOpen(true);
    play.SetActOpen(true);
    play.SetSerial(7);
  }
  template <class Base = BasicActivityPlayMode>
  std::shared_ptr<TestMode<Base>> Fight(Rule rule, Mode::Ptr data) {
    auto mode = std::make_shared<TestMode<Base>>();
    mode->RuleType = rule;
    Playmode::PlayModeMngr::GetInstance().currPlayMode = mode;
    play.SetActivityData(std::move(data));
    return mode;
  }
  void Have(int64_t item, int count) {
    Package& bag = UserInfo::GetInstance().GetPackage();
    bag.ChangeItemCount(item, count - bag.GetItemNum(item));
  }

  engine::World world;
  ActivityPlay& play = UserInfo::GetInstance().getActivityPlay();
  ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
};

TEST_F(APInfoHelperTest, NothingIsAllowedWhileItIsClosed) {
  Fight(Rule::rule4, Mode::FromRule4Data({}));
  const auto checks = [] {
    return std::vector{APInfoHelper::CanResetAP(),
                       APInfoHelper::CanResetAP(0, 0),
                       APInfoHelper::CanGetAPReward(0),
                       APInfoHelper::CanGotoFloor(0),
                       APInfoHelper::CanGotoFloorInRule4(0),
                       APInfoHelper::CanGotoFloorInRule5(0, 1),
                       APInfoHelper::CanReceiveInitStamina(),
                       APInfoHelper::CanReceiveDailyStamina()};
  };
  player.SetActivityStamina(40);
  EXPECT_EQ(checks(), std::vector<std::string>(8, "0"));
  play.SetIsOpen(false);
  EXPECT_EQ(checks(), std::vector<std::string>(8, "CE41901"));
}

TEST_F(APInfoHelperTest, OtherBattlesHaveNoFloors) {
  Fight(Rule::rule4, Mode::FromRule4Data({}));
  Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>();
  for (const std::string& answer :
       {APInfoHelper::CanResetAP(0, 0), APInfoHelper::CanGetAPReward(0), APInfoHelper::CanGotoFloor(0),
        APInfoHelper::CanGotoFloorInRule4(0), APInfoHelper::CanGotoFloorInRule5(0, 1)})
    EXPECT_EQ(answer, "CE41901");
  APInfoHelper::SetCurrentApMultyTime(3);
  EXPECT_EQ(APInfoHelper::GetCurrentApMultyTime(0), 1);
}

TEST_F(APInfoHelperTest, WhenItRuns) {
  struct Case {
    bool actOpen, isOpen, isDelayOpen;
    int serial;
    const char* answer;
  };
  for (const Case& each :
       {Case{true, true, false, 7, "0"}, Case{true, false, true, 7, "CE41910"}, Case{false, true, true, 7, "0"},
        Case{false, true, true, 0, "CE41901"}, Case{false, true, false, 7, "CE41901"}}) {
    play.SetActOpen(each.actOpen);
    play.SetIsOpen(each.isOpen);
    play.SetIsDelayOpen(each.isDelayOpen);
    play.SetSerial(each.serial);
    EXPECT_EQ(APInfoHelper::IsApOepnOrDelayClose(), each.answer);
  }
}

TEST_F(APInfoHelperTest, TheNextOneIsAnnouncedUntilItsPreviewBegins) {
  const auto begins = [](int64_t time) {
    UserInfo::GetInstance().SetTimeDatas(
        MessageOf<timermod::TimeDatas>(fmt::format("Data {{ key: 80 value {{ StartTime: {} }} }}", time)));
  };
  play.SetActOpen(false);
  EXPECT_FALSE(APInfoHelper::IsInPreViewTime()) << "no time is known";
  begins(kNow + 1);
  EXPECT_TRUE(APInfoHelper::IsInPreViewTime());
  play.SetActOpen(true);
  EXPECT_FALSE(APInfoHelper::IsInPreViewTime()) << "one is running";
  play.SetActOpen(false);
  begins(kNow);
  EXPECT_FALSE(APInfoHelper::IsInPreViewTime());
  begins(kNow + 1);
  play.SetSerial(8);
  EXPECT_FALSE(APInfoHelper::IsInPreViewTime()) << "there is no next one";
}

TEST_F(APInfoHelperTest, StaminaIsGivenOnce) {
  play.SetActivityStaminaInit(true);
  EXPECT_EQ(APInfoHelper::CanReceiveInitStamina(), "CE41904");
  EXPECT_EQ(APInfoHelper::CanReceiveDailyStamina(), "0");
  play.SetActivityStaminaDaily(true);
  EXPECT_EQ(APInfoHelper::CanReceiveDailyStamina(), "CE41905");
}

TEST_F(APInfoHelperTest, WhatAResetAsksFor) {
  const auto rule1 = [](const char* state) { return Mode::FromR1DataExtra(MessageOf<actionmod::R1DataExtra>(state)); };
  const auto rule3 = [](const char* state) { return Mode::FromRule3Data(MessageOf<apmod::R3Data>(state)); };
  struct Case {
    Rule rule;
    Mode::Ptr data;
    int floor, currency, stamina;
    int64_t lastReset;
    const char* answer;
  };
  const std::vector<Case> cases = {
      {Rule::rule1, rule1("MaxFloor: 3 freeCount: 1 resetCost: 20"), 9, 0, 0, kNow, "0"},
      {Rule::rule1, rule1("MaxFloor: 3 resetCost: 20"), 3, 20, 0, kNow, "0"},
      {Rule::rule1, rule1("MaxFloor: 3 resetCost: 20"), 4, 20, 0, 0, "CE41907"},
      {Rule::rule1, rule1("MaxFloor: 3 resetCost: 20"), 3, 19, 0, 0, "CE41913"},
      {Rule::rule3, rule3("MaxFloor: 3 freeCount: 1 resetCost: 20"), 9, 0, 0, 0, "0"},
      {Rule::rule3, rule3("MaxFloor: 3 resetCost: 20"), 3, 19, 0, 0, "CE41913"},
      {Rule::rule3, rule3("MaxFloor: 3 resetCost: 20"), 4, 20, 0, 0, "CE41907"},
      {Rule::rule4, Mode::FromRule4Data({}), 9, 0, 40, kNow, "0"},
      {Rule::rule4, Mode::FromRule4Data({}), 9, 0, 39, 0, "CE41903"},
      {Rule::rule5, Mode::FromRule5Data({}), 9, 0, 50, kNow, "0"},
      {Rule::rule5, Mode::FromRule5Data({}), 9, 0, 49, 0, "CE41903"},
      {Rule::rule2, Mode::FromRule2Data({}), -1, 0, 0, 0, "0"},
      {Rule::rule2, Mode::FromRule2Data({}), -1, 0, 0, kNow - 100, "0"},
      {Rule::rule2, Mode::FromRule2Data({}), -1, 0, 0, kNow - 99, "CE41902"},
      {Rule::rule1, nullptr, 0, 99, 0, 0, "CE41907"},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(testing::Message() << "rule " << static_cast<int>(each.rule) << " to floor " << each.floor);
    Fight(each.rule, each.data);
    Have(kCurrency, each.currency);
    player.SetActivityStamina(each.stamina);
    play.SetLastResetTime(each.lastReset);
    EXPECT_EQ(APInfoHelper::CanResetAP(each.floor, 0), each.answer);
  }
}

TEST_F(APInfoHelperTest, RewardsAndTheNextFloorAreUpToTheRule) {
  const auto mode = Fight(Rule::rule4, Mode::FromRule4Data(MessageOf<apmod::R4Data>("Floor: 6")));
  const std::tuple<ActionResult, const char*, const char*> answers[] = {
      {ActionResult::succ, "0", "0"},
      {ActionResult::actvitiyRule3BossStageNeedToWin, "CE41908", "CE41908"},
      {ActionResult::actvitiyRule1NoLeveLPass, "CE41911", "CE41911"},
      {ActionResult::actvitiyRule4NoProfit, "CE41908", "CE41908"},
      {ActionResult::actvitiyRule4FloorCannotOverMaxFloor, "CE41908", "CE41917"},
  };
  for (const auto& [answer, reward, floor] : answers) {
    mode->answer = answer;
    EXPECT_EQ(APInfoHelper::CanGetAPReward(0), reward);
    EXPECT_EQ(APInfoHelper::CanGotoFloor(0), floor);
  }
}

TEST_F(APInfoHelperTest, FloorsEndAtTheLimitOfTheirRule) {
  const auto goesOn = [this](Mode::Ptr data) {
    const auto rule = static_cast<Rule>(data->GetModeType());
    Fight(rule, std::move(data));
    return APInfoHelper::CanGotoFloor(1);
  };
  EXPECT_EQ(goesOn(Mode::FromR1DataExtra(MessageOf<actionmod::R1DataExtra>("Floor: 4"))), "0");
  EXPECT_EQ(goesOn(Mode::FromR1DataExtra(MessageOf<actionmod::R1DataExtra>("Floor: 5"))), "CE41915");
  EXPECT_EQ(goesOn(Mode::FromRule3Data(MessageOf<apmod::R3Data>("Floor: 5"))), "0");
  EXPECT_EQ(goesOn(Mode::FromRule3Data(MessageOf<apmod::R3Data>("Floor: 6"))), "CE41915");
  EXPECT_EQ(goesOn(Mode::FromRule4Data(MessageOf<apmod::R4Data>("Floor: 7"))), "CE41915");
  EXPECT_EQ(goesOn(Mode::FromRule5Data({})), "0") << "it has no limit";

  Fight(Rule::rule4, Mode::FromRule4Data(MessageOf<apmod::R4Data>("Floor: 7")));
  EXPECT_EQ(APInfoHelper::CanGotoFloorInRule4(7), "0");
  EXPECT_EQ(APInfoHelper::CanGotoFloorInRule4(8), "CE41917");
  EXPECT_EQ(APInfoHelper::CanGotoFloorInRule5(20, 2), "0");
  EXPECT_EQ(APInfoHelper::CanGotoFloorInRule5(21, 2), "CE41917");
}

TEST_F(APInfoHelperTest, AFinalRoundTakesAllFiveKeys) {
  play.SetActivityData(Mode::FromRule5Data(MessageOf<apmod::R5Data>("R5DataUpper { FinalUnlock: true }")));
  for (int key = 0; key < 5; ++key) {
    EXPECT_EQ(APInfoHelper::CanUnlockFinalRound(1), "CE41918") << key;
    Have(kFirstKey + key, 1);
  }
  EXPECT_EQ(APInfoHelper::CanUnlockFinalRound(1), "0");
  EXPECT_EQ(APInfoHelper::CanUnlockFinalRound(2), "CE41919");
  play.SetActivityData(Mode::FromRule2Data({}));
  EXPECT_EQ(APInfoHelper::CanUnlockFinalRound(1), "CE41901");
}

TEST_F(APInfoHelperTest, WhichBattlesCanCountForSeveral) {
  const auto times = [](int64_t level) {
    APInfoHelper::SetCurrentApMultyTime(3);
    return APInfoHelper::GetCurrentApMultyTime(level);
  };
  Fight(Rule::rule1, nullptr);
  EXPECT_EQ(times(1), 3);
  Fight(Rule::rule4, nullptr);
  EXPECT_EQ(times(1), 1);
  Fight<Rule3ActivityPlayMode>(
      Rule::rule3,
      Mode::FromRule3Data(MessageOf<apmod::R3Data>("Levels { LevelID: 1 } Levels { LevelID: 2 LowLevel: true }")));
  EXPECT_EQ(times(0), 3);
  EXPECT_EQ(times(1), 1) << "a boss";
  EXPECT_EQ(times(2), 3);
  EXPECT_EQ(times(9), 1) << "not of this floor";
}

TEST_F(APInfoHelperTest, LevelsForTickets) {
  play.SetActOpen(false);
  EXPECT_EQ(APInfoHelper::CanStartActivityAccelerateBattle(901), "CE41901");
  play.SetIsDelayOpen(true);
  EXPECT_EQ(APInfoHelper::CanStartActivityAccelerateBattle(901), "CE41127");
  play.SetBattleMax(1);
  EXPECT_EQ(APInfoHelper::CanStartActivityAccelerateBattle(901), "CE41125");
  EXPECT_EQ(APInfoHelper::CanStartActivityAccelerateBattle(0), "CE41909");
  player.SetLevel(8);
  Have(kTicket, 1);
  EXPECT_EQ(APInfoHelper::CanStartActivityAccelerateBattle(901), "0");
  EXPECT_FALSE(APInfoHelper::NeedToShowSelectTicketNum());
  Have(kTicket, 2);
  EXPECT_TRUE(APInfoHelper::NeedToShowSelectTicketNum());
}

TEST_F(APInfoHelperTest, AttributePointsAreResetForAGrowingPrice) {
  EXPECT_EQ(APInfoHelper::CanResettAttr(), "CE41901") << "there are none";
  const auto attributes = std::make_shared<ActivityAttribute>();
  play.SetActivityAttribute(attributes);
  std::string prices;
  for (int resets : {0, 1, 2, 3, 4, 5, 2'000'000'000}) {
    attributes->AttrResetCount = resets;
    prices += std::to_string(APInfoHelper::GetResetAttrNeedItemNum()) + " ";
  }
  EXPECT_EQ(prices, "10 15 20 25 30 30 30 ");

  Have(kCurrency, 30);
  EXPECT_EQ(APInfoHelper::CanResettAttr(), "0");
  attributes->LastTimeReset = kNow - 200;
  EXPECT_EQ(APInfoHelper::CanResettAttr(), "0");
  Have(kCurrency, 29);
  EXPECT_EQ(APInfoHelper::CanResettAttr(), "CE41913");
  attributes->LastTimeReset = kNow - 199;
  EXPECT_EQ(APInfoHelper::CanResettAttr(), "CE41912");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
