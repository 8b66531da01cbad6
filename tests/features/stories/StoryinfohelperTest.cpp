#include "features/stories/Storyinfohelper.h"

#include <gtest/gtest.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvStory.h"
#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "model/progress/Story.h"
#include "proto/story.pb.h"
#include "support/TestLessons.h"
#include "support/TestReasons.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Stories 2 to 5 follow 1 and level 501: a free one, one of the main story, and two of activities, of which the last
// costs items from 1 March 2019, noon. All can be bought, and the player has just what they cost.
class StoryinfohelperTest : public testing::Test {
 protected:
  using Rules = Storyinfohelper;

  StoryinfohelperTest() {
    UseTables({{"Story",
                "ID,type,file,story_group,unlock_value,need_story,need_instance,extra_time\n1,1,a,10,,,,\n2,1,a,10,30,"
                "1,501,\n"
                "3,2,a,10,30,1,501,\n4,3,a,10,30,1,501,\n5,3,a,10,30,1,501,20190301120000\n6,1,a,10,,,,\n7,1,a,20,,,,"},
               {"Constant", "ID,value2,value3\nSPECIAL_STORY_CURRENCY,3034,\nSPECIAL_STORY_CURRENCY_NUM,,2"},
               {"Item", "ID,max_stack\n3034,99"}});
    TestLessons::Write("a", "");
    StoryGroup& group = info.getStory().StoryGroups.Set(10, StoryGroup(10, {}));
    group.Unlock = true;
    for (int64_t id = 1; id <= 5; ++id) group.SeparatedStory.Set(id, {id, id == 1, true});
    info.SetProgress({{.levelData = {{.ID = 501, .Pass = true}}, .chapterData = {.ID = 50}}}, 0);
    info.GetPlayer().SetStoryCurrency(30), info.GetPlayer().SetActivityStoryCurrency(30);
    info.GetPackage().ChangeItemCount(3034, 2);
    GoTo(12, 0);
  }
  static void GoTo(int hour, int minute) {  // of that day, on the edition's calendar
    const auto ticks = engine::DateTime::Of(2019, 3, 1, hour, minute)->ticks;
    GUtilTime::SetServerTime(ticks / 1e7 - GUtilTime::HourOffset() * 3600);
  }
  StoryGroup& Group() { return *info.getStory().GetStoryGroupById(10); }

  // What both ways of paying ask for besides the price, from the last to the first.
  Conditions Common(int64_t story) {
    auto node = [this](int64_t id) { return Group().GetStoryById(id); };
    return {
        {[=] { node(story)->CanUnLock = false; }, "CE43107"},
        {[=] { node(1)->Unlock = false; }, "CE43106"},
        {[=, this] { info.GetProgress().GetLevelByID(501)->SetIsClear(false); }, "CE43102"},
        {[=] { node(story)->CanUnLock = true; }, "CE43102"},
        {[=] { node(story)->Unlock = true; }, "CE43105"},
        {[=] { const_cast<TypeCsvStory*>(ManagerCsv::GetInstance().GetStory(story))->file = "none"; }, "CE43109"},
        {[=, this] { Group().Unlock = false; }, "CE43101"},
    };
  }

  engine::World world_;
  UserInfo& info = UserInfo::GetInstance();
};

TEST_F(StoryinfohelperTest, BuyingWithCurrency) {
  Conditions conditions = Common(3);
  conditions.insert(conditions.begin(), {[&] { info.GetPlayer().SetStoryCurrency(29); }, "CE43103"});
  ExpectReasons([] { return Rules::CanBuyStory(3); }, conditions);
}

TEST_F(StoryinfohelperTest, BuyingWithItems) {
  Conditions conditions = Common(5);
  conditions.insert(conditions.begin(), {[&] { info.GetPackage().ChangeItemCount(3034, -1); }, "CE43110"});
  ExpectReasons([] { return Rules::CanBuyStoryBuyItem(5); }, conditions);
}

TEST_F(StoryinfohelperTest, WhatAStoryCostsGoesByItsKindAndDate) {
  const auto answers = [](int64_t story) { return Rules::CanBuyStory(story) + " " + Rules::CanBuyStoryBuyItem(story); };
  info.GetPlayer().SetActivityStoryCurrency(29);
  EXPECT_EQ(answers(2), "0 CE43111");
  EXPECT_EQ(answers(3), "0 CE43111");
  EXPECT_EQ(answers(4), "CE43104 CE43104");
  EXPECT_EQ(answers(5), "CE43104 0");
  GoTo(11, 59);
  EXPECT_EQ(answers(5), "CE43104 CE43104");
  info.GetPlayer().SetActivityStoryCurrency(30), info.GetPackage().ChangeItemCount(3034, -2);
  EXPECT_EQ(answers(5), "0 0");
}

TEST_F(StoryinfohelperTest, WhatIsUnknownIsClosed) {
  for (int64_t story : {6, 7, 8}) {  // the player's record lacks it, its group, and the tables lack it
    EXPECT_EQ(Rules::CanBuyStory(story), "CE43101") << story;
    EXPECT_EQ(Rules::CanBuyStoryBuyItem(story), "CE43101") << story;
  }
  for (int type : {-1, 0, 5}) EXPECT_EQ(Rules::CanEntranceStoryGroup(type), "CE43108") << type;
  for (int type : {1, 2, 3, 4}) EXPECT_EQ(Rules::CanEntranceStoryGroup(type), "0") << type;
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
