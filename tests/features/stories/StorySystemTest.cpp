#include <gtest/gtest.h>

#include "features/lobby/MainSceneManager.h"
#include "features/stories/StorySystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Story.h"
#include "proto/error.pb.h"
#include "proto/loot_info.pb.h"
#include "proto/story.pb.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;

class StorySystemTest : public testing::Test {
 protected:
  StorySystemTest() {
    UseTables({{"StoryGroup", "ID,type\n10,1"},
               {"Story",
                "ID,type,file,story_group,serial,next_story,unlock_value\n1,1,6010001001,10,1,2,1\n"
                "2,1,6010001001,10,2,0,1\n3,1,no_such_file,10,3,0,1"}});
    StoryGroup& group = CurrentUser().getStory().StoryGroups.Set(10, StoryGroup(10, {}));
    group.Unlock = true;
    group.SequenceStory = {{1, false, true}, {2}, {3, false, true}};
    MainSceneManager::Setup();
    stories = engine::ViewModelContainer::Current().Find<StorySystemManagerViewModel>();
  }
  ~StorySystemTest() override { stories = nullptr; }

  void Answer(const std::string& reply) { session.server.Answer("/BuyStory", {.body = reply}); }
  static bool IsUnlocked(int64_t story) { return CurrentUser().getStory().IsUnlocked(story); }

  TestSession session;
  engine::TestLog log;
  std::shared_ptr<StorySystemManagerViewModel> stories;
};

// Here no stage can show the story. What it brings is the player's all the same, also if no cell could show it.
TEST_F(StorySystemTest, EachPurchaseBringsItsOwnReward) {
  CurrentPlayer().SetStamina(10);
  Answer(MessageOf<lootmod::LootResult>("lootObjects { Type: 12 Value: 5 }").SerializeAsString());
  stories->BuyStory(1);
  EXPECT_FALSE(IsUnlocked(1));
  session.Arrive();
  EXPECT_TRUE(IsUnlocked(1));
  EXPECT_EQ(CurrentPlayer().Stamina(), 15);
  stories->BuyStory(2);  // the first one has opened it
  session.Arrive();
  EXPECT_TRUE(IsUnlocked(2));
  EXPECT_EQ(CurrentPlayer().Stamina(), 20);
}

TEST_F(StorySystemTest, ARefusalChangesNothing) {
  stories->BuyStory(2);
  EXPECT_EQ(log.Count("BUY STORY ERROR：CE43107"), 1);
  stories->BuyStory(3);
  EXPECT_EQ(log.Count("BUY STORY ERROR：CE43109"), 1);
  stories->BuyStoryByItem(1);
  EXPECT_EQ(log.Count("BUY STORY ERROR：CE43111"), 1);
  EXPECT_TRUE(session.server.Requests().empty());

  Answer(MessageOf<actionmod::ErrorProto>("CheckString: 'no reply' Error: 'us#E5'").SerializeAsString());
  stories->BuyStory(1);
  session.Arrive();
  EXPECT_FALSE(IsUnlocked(1));
  EXPECT_EQ(log.Count("StartStoryLesson"), 0);
}

}  // namespace
}  // namespace Tolvane
