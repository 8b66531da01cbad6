#include <gmock/gmock.h>

#include "core/UtilLog.h"
#include "engine/lua/Lua.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Story.h"
#include "proto/loot_info.pb.h"
#include "support/QueuedAwards.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

// Story 31 comes with activity 8.
class StoryOfActivityTest : public testing::Test {
 protected:
  StoryOfActivityTest() {
    UseTables({{"Story", "ID,type,file,story_group,need_player_level,need_activity\n31,1,Of31,30,99,8"},
               {"Constant", "ID,value3\nSTAMINA_CAP_INSIDE,100"}});
    info.getStory().StoryGroups.Set(30, StoryGroup(30, {})).SeparatedStory.Set(31, {31});
  }
  void Bring(const std::string& reward) {
    session.server.Answer("/BuyStory", {.body = MessageOf<lootmod::LootResult>(reward).SerializeAsString()});
  }
  void Ask(const std::string& reward) {
    Bring(reward);
    info.getStory().CheckAndUnlockActivityStory(30, 31, 8, [this] { ++calls; });
  }
  static auto Played() {
    return std::ranges::count(UtilLog::Logs(), "try start lesson:guide/lesson/lessonOf31", &UIScreenLogInfo::myValue);
  }

  TestSession session;
  QueuedAwards awards;
  UserInfo& info = UserInfo::GetInstance();
  int calls = 0;
};

TEST_F(StoryOfActivityTest, IsPlayedAndThenBringsItsReward) {
  Ask("lootObjects { Type: 13 Value: 500 }");
  EXPECT_TRUE(info.getStory().IsUnlocked(31)) << "without waiting for the server";
  EXPECT_EQ(Played(), 0);
  session.Arrive();
  EXPECT_EQ(Played(), 1);
  const std::vector<LotteryLootData> shown = awards.Take();
  ASSERT_EQ(shown.size(), 1);
  EXPECT_EQ(shown[0].rawNum, 500);
  EXPECT_EQ(info.GetPlayer().Gold(), 500);
  EXPECT_EQ(calls, 1);

  info.getStory().AddAndShowLoot();
  EXPECT_EQ(info.GetPlayer().Gold(), 500) << "a reward is applied once";
}

TEST_F(StoryOfActivityTest, ScriptsAskForIt) {
  Bring("lootObjects { Type: 13 Value: 5 }");
  engine::Lua lua;
  lua.DoText(R"(
      local stories = Tolvane.Mirel.Data.Entity.UserInfo.GetInstance():getStory()
      stories:CheckAndUnlockActivityStory(30, 31, 8, function() done = stories:IsUnlocked(31) end))",
             "test");
  session.Arrive();
  EXPECT_EQ(lua.DoText("return done", "test").at(0), Value(true));
}

TEST_F(StoryOfActivityTest, StaminaIsAppliedThoughThereIsNothingToShow) {
  Ask("lootObjects { Type: 12 Value: 5 }");
  session.Arrive();
  EXPECT_EQ(info.GetPlayer().Stamina(), 5);
  EXPECT_TRUE(awards.Take().empty());
  EXPECT_EQ(calls, 1);
}

TEST_F(StoryOfActivityTest, TheScriptHearsOfItAlsoWithoutAReward) {
  Ask("");
  session.Arrive();
  EXPECT_EQ(Played(), 1);
  EXPECT_EQ(calls, 1);
}

TEST_F(StoryOfActivityTest, NobodyHearsOfItAfterARestart) {
  Ask("lootObjects { Type: 13 Value: 500 }");
  UserInfo::Dispose();
  session.Arrive();
  EXPECT_EQ(Played(), 0);
  EXPECT_EQ(UserInfo::GetInstance().GetPlayer().Gold(), 0);
  EXPECT_EQ(calls, 0);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
