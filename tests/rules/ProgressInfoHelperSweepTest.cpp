#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ActionResult.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "rules/ProgressInfoHelper.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {

static void PrintTo(const ProgressInfoHelper::SweepState& state, std::ostream* out) {
  *out << fmt::format("({}, {}, {})", static_cast<int>(state.result), state.count, state.limit);
}

namespace {

using State = ProgressInfoHelper::SweepState;
using enum Playmode::ActionResult;

// Levels of chapter 501 with 5 battles a day (11), with any number (12), for no stamina (13) and without a reward (14);
// level 31 of the daily chapter 503, which has 3 a day.
class ProgressInfoHelperSweepTest : public testing::Test {
 protected:
  using Rules = ProgressInfoHelper;

  ProgressInfoHelperSweepTest() {
    UseTables({{"Constant", "ID,value2\nFIRST_MAIN_INSTANCE_SET,501"},
               {"InstanceSet", "ID,instance_set_type,instance_set_enter_limit\n501,1,0\n503,2,3"},
               {"Instance",
                "ID,instance_set_attached,instance_type,instance_enter_limit,instance_stamina_victory,"
                "instance_stamina_enter\n"
                "11,501,3,5,5,5\n12,501,2,-1,5,5\n13,501,2,0,0,0\n14,501,2,0,5,5\n31,503,5,1,5,5"},
               {"InstanceMobList", "ID,instBonusType\n11,1\n12,1\n13,1\n14,0\n31,1"},
               {"DictionaryStatic", "ID,tag,content_chinese\n1,NotMop,never"}});
    UserInfo::GetInstance().SetProgress({}, 0);
    for (int64_t id : {11, 12, 13, 14, 31}) {
      level(id).SetCanSweep(true);
      level(id).SetIsClear(true);
    }
  }
  static ObservableSingleLevel& level(int64_t id) { return *UserInfo::GetInstance().GetProgress().GetLevelByID(id); }

  engine::World world_;
};

TEST_F(ProgressInfoHelperSweepTest, CountsWhatTheDayAndTheStaminaAllow) {
  struct Case {
    int64_t level;
    int fought, stamina, asked;
    bool ignoresStamina;
    State state;
  } cases[] = {
      {12, 0, 25, -1, false, {succ, 2, 0}},
      {12, 0, 25, 2, false, {succ, 2, 0}},
      {12, 0, 25, 3, false, {staminaCondFail, 2, 0}},
      {12, 0, 9, -1, false, {staminaCondFail, 0, 0}},
      {12, 0, 500, -1, false, {succ, 10, 0}},
      {12, 0, 0, -1, true, {succ, 10, 0}},
      {13, 0, 0, -1, false, {succ, 10, 0}},
      {14, 0, 500, 1, false, {notSweepLevel, 0, 0}},
      {11, 2, 500, 3, false, {succ, 3, 5}},
      {11, 2, 500, 4, false, {enterLimitCountNotEnough, 3, 5}},
      {11, 2, 20, -1, false, {succ, 2, 5}},
      {11, 2, 20, -1, true, {succ, 3, 5}},
      {11, 5, 500, 1, false, {battleCountFail, 0, 5}},
      {99, 0, 500, 1, false, {battleCountFail, 0, 0}},
  };
  for (const Case& each : cases) {
    if (each.level != 99) level(each.level).SetBattleCount(each.fought);
    UserInfo::GetInstance().GetPlayer().SetStamina(each.stamina);
    EXPECT_EQ(Rules::SetSweepState(each.level, each.asked, each.ignoresStamina), each.state)
        << each.level << " " << each.asked;
  }
}

TEST_F(ProgressInfoHelperSweepTest, DailyLevelsShareTheBattlesOfTheirChapter) {
  auto& chapter = *UserInfo::GetInstance().GetProgress().GetProgressByChapterID(503);
  chapter.SetCount(1);
  EXPECT_EQ(Rules::SetSweepState(31, -1, true), (State{succ, 2, 3}));
  chapter.SetCount(3);
  EXPECT_EQ(Rules::SetSweepState(31, -1, true), (State{enterLimitEqualZero, 0, 3}));
}

TEST_F(ProgressInfoHelperSweepTest, ButtonsShowWhenThereIsSomethingToSweep) {
  ObservablePlayer& player = UserInfo::GetInstance().GetPlayer();
  player.SetStamina(19);
  EXPECT_EQ(Rules::IsAllowShowSweepGameOnce(12), succ);
  EXPECT_EQ(Rules::IsAllowShowSweepGameMultiTime(12), notSweepLevel);
  EXPECT_EQ(Rules::IsAble2SweepGameOnce(12), succ);
  player.SetStamina(20);
  EXPECT_EQ(Rules::IsAllowShowSweepGameMultiTime(12), succ);
  EXPECT_EQ(Rules::IsAble2SweepGameMultiTime(12), succ);
  player.SetStamina(0);
  EXPECT_EQ(Rules::IsAble2SweepGameMultiTime(12), staminaCondFail);

  level(12).SetIsClear(false);
  EXPECT_EQ(Rules::IsAllowShowSweepGameMultiTime(12), notCleraInstance);
  EXPECT_EQ(Rules::IsAble2SweepGameOnce(12), notCleraInstance);
  level(12).SetCanSweep(false);
  EXPECT_EQ(Rules::IsAllowShowSweepGameOnce(12), notSweepLevel);
  EXPECT_EQ(Rules::IsAble2SweepGameOnce(12), notSweepLevel);
  EXPECT_EQ(Rules::IsAllowShowSweepGameOnce(14), notSweepLevel);
  EXPECT_EQ(Rules::IsAllowShowSweepGameOnce(99), notSweepLevel);
}

TEST_F(ProgressInfoHelperSweepTest, SaysWhyNot) {
  EXPECT_EQ(Rules::GetTipsText(notSweepLevel), "never");
  EXPECT_EQ(Rules::GetTipsText(staminaCondFail), "NoVit");  // a key without a text
  EXPECT_EQ(Rules::GetTipsText(enterLimitEqualZero), "");
  EXPECT_EQ(Rules::GetTipsText(static_cast<Playmode::ActionResult>(25)), "");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
