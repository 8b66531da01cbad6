#include <gtest/gtest.h>

#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "model/progress/Story.h"
#include "proto/story.pb.h"
#include "rules/UserInfoHelper.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Group 10 has stories 1 to 3 in sequence; 20 and the activity's 30 have some that stand alone. The tables lack 40.
class StoryUnlockTest : public testing::Test {
 protected:
  StoryUnlockTest() {
    UseTables(
        {{"StoryGroup", "ID,channel_group,activity_story_type\n10,0,0\n20,0,0\n30,0,7"},
         {"CharacterLevelInfo", "ID,levelup_exp\n7,600\n8,100\n9,100\n10,900"},
         {"Constant", "ID,value3\nCHARACTER_MAX_LEVEL,99"},
         {"Story",
          "ID,channel_group,type,story_group,serial,next_story,unlock_story,unlock_value,need_story,need_instance,"
          "need_player_level,need_player_exp,need_time,extra_time,need_activity\n"
          "1,0,1,10,1,2,21,0,0,0,0,0,0,0,0\n"
          "2,0,1,10,2,3,0,0,0,0,0,0,0,0,0\n"
          "3,0,1,10,3,0,0,30,0,0,0,0,0,0,0\n"
          "21,0,1,20,0,0,0,0,0,0,10,500,0,0,0\n"
          "22,0,1,20,0,0,0,0,0,0,0,0,20181225103000,0,0\n"
          "23,0,1,20,0,0,0,0,2,0,0,0,0,0,0\n"
          "24,0,1,20,0,0,0,0,0,501,0,0,0,0,0\n"
          "25,0,1,20,0,0,0,0,0,0,99,0,0,0,8\n"
          "26,0,1,20,0,0,0,0,0,0,0,0,20181399000000,0,0\n"
          "31,0,3,30,0,0,0,0,0,0,0,0,0,20181225103000,0\n"
          "41,0,1,40,0,0,0,0,0,0,0,0,0,0,0"}});
    AddGroup(10, {1, 2, 3}, {});
    AddGroup(20, {}, {21, 22, 23, 24, 25, 26});
    AddGroup(30, {}, {31});
    AddGroup(40, {}, {41});
    info.SetProgress({{.levelData = {{.ID = 501}}, .chapterData = {.ID = 50}}}, 0);
    Tell(0);
  }
  void AddGroup(int64_t id, std::vector<int64_t> sequence, std::vector<int64_t> separated) {
    StoryGroup& group = stories.StoryGroups.Set(id, StoryGroup(id, {}));
    for (int64_t story : sequence) group.SequenceStory.push_back({story});
    for (int64_t story : separated) group.SeparatedStory.Set(story, {story});
  }
  static void Tell(int secondsBeyond) {  // 25 December 2018, 10:30, on the edition's calendar
    const engine::DateTime date = *engine::DateTime::Of(2018, 12, 25, 10, 30);
    GUtilTime::SetServerTime(date.ticks / 1e7 - GUtilTime::HourOffset() * 3600 + secondsBeyond);
  }
  StoryNode& Node(int64_t id) { return *stories.GetStoryGroupById(id < 10 ? 10 : id / 10 * 10)->GetStoryById(id); }
  bool Opens(int64_t id, int64_t activity = 0) {
    stories.CheckAndUnlockStory(id < 10 ? 10 : id / 10 * 10, id, false, activity);
    return Node(id).Unlock;
  }

  engine::World world_;
  UserInfo& info = UserInfo::GetInstance();
  Story& stories = info.getStory();
};

TEST_F(StoryUnlockTest, EachConditionHoldsItBack) {
  ObservablePlayer& player = info.GetPlayer();
  player.SetLevel(10), player.SetExp(499);
  EXPECT_FALSE(Opens(21));
  player.SetLevel(9), player.SetExp(900);
  EXPECT_FALSE(Opens(21));
  player.SetLevel(10);
  EXPECT_TRUE(Node(21).Unlock) << "he has risen";

  Node(22).Unlock = false;
  Tell(-5);
  EXPECT_FALSE(Opens(22));
  Tell(0);
  EXPECT_TRUE(Opens(22));
  EXPECT_FALSE(Opens(26)) << "that is no date";

  Node(1).Unlock = Node(2).Unlock = Node(3).CanUnLock = Node(23).Unlock = false;
  EXPECT_FALSE(Opens(23));
  EXPECT_FALSE(Opens(2));
  EXPECT_TRUE(Opens(1));
  EXPECT_TRUE(Node(2).Unlock) << "it follows";
  EXPECT_FALSE(Node(3).CanUnLock) << "but only one step far";
  EXPECT_TRUE(Opens(23));

  EXPECT_FALSE(Opens(24));
  info.GetProgress().GetLevelByID(501)->SetIsClear(true);
  EXPECT_TRUE(Opens(24));

  EXPECT_FALSE(Opens(41)) << "the tables lack its group";
  EXPECT_FALSE(Opens(25, 7));
  EXPECT_TRUE(Opens(25, 8)) << "its activity grants it";
}

TEST_F(StoryUnlockTest, ARiseOverSeveralLevelsOpensWhatWaitedForThem) {
  info.GetPlayer().Reach(7, 550);
  EXPECT_FALSE(Node(21).Unlock || Node(1).Unlock) << "he was so when he signed in";
  stories.GetStoryGroupById(20)->SeparatedStory.Set(27, {27});  // the tables lack it
  UserInfoHelper::AddExp(50 + 100 + 100 + 499);
  EXPECT_EQ(info.GetPlayer().Level(), 10);
  EXPECT_FALSE(Node(21).Unlock) << "his 550 were of another level";
  EXPECT_TRUE(Node(1).Unlock && Node(22).Unlock);
  UserInfoHelper::AddExp(1);
  EXPECT_TRUE(Node(21).Unlock);
  EXPECT_EQ(std::ranges::count(UtilLog::Logs(), "storyData == null 27", &UIScreenLogInfo::myValue), 2);
  EXPECT_EQ(std::ranges::count(UtilLog::Logs(), "20181399000000 is no date", &UIScreenLogInfo::myValue), 1);

  Node(1).Unlock = false;
  info.GetPlayer().SetGold(5), info.GetPlayer().SetLevel(9), info.GetPlayer().SetExp(0);
  EXPECT_FALSE(Node(1).Unlock) << "he has not risen";
}

TEST_F(StoryUnlockTest, OneWithAPriceIsBought) {
  stories.CheckAndUnlockStory(10, 3, true, 0);
  EXPECT_FALSE(Node(3).Unlock) << "it was not for sale";
  Node(2).Unlock = true;
  EXPECT_FALSE(Opens(3));
  EXPECT_TRUE(Node(3).CanUnLock && stories.GetStoryGroupById(10)->Unlock);
  stories.CheckAndUnlockStory(10, 3, true, 0);
  EXPECT_TRUE(Node(3).Unlock);
  stories.CheckAndUnlockStory(10, 99, true, 0);
  stories.CheckAndUnlockStory(99, 1, false, 0);

  AddGroup(6010001, {}, {1});
  stories.CheckAndUnlockStory(6010001, 1, true, 0);
  EXPECT_TRUE(stories.GetStoryGroupById(6010001)->GetStoryById(1)->Unlock) << "there they are always for sale";
  EXPECT_TRUE(Node(2).Unlock);
}

TEST_F(StoryUnlockTest, AnActivitysStoriesOpenWithIt) {
  ActivityPlay& play = info.getActivityPlay();
  play.SetActOpen(true), play.SetIsOpen(true), play.SetSerial(8);
  stories.WhenApOpenCheckAllApStory();
  EXPECT_FALSE(Node(31).Unlock) << "that is another one";
  play.SetSerial(7);
  stories.WhenApOpenCheckAllApStory();
  EXPECT_TRUE(Node(31).Unlock);

  Node(31).Unlock = false;
  play.SetActOpen(false), play.SetIsDelayOpen(false);
  EXPECT_FALSE(Opens(31));
  Tell(-5);
  stories.UnlockNext(31);
  EXPECT_FALSE(Node(31).Unlock);
  Tell(0);
  stories.UnlockNext(31);
  EXPECT_TRUE(Node(31).Unlock) << "it outlives the activity";
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
