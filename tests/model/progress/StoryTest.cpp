#include "model/progress/Story.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "proto/story.pb.h"
#include "support/TestMessage.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

class StoryTest : public testing::Test {
 protected:
  void Update(const std::string& text) { stories.UpdateStoryByProtoBuf(MessageOf<storymod::Story>(text)); }

  engine::World world_;
  Story& stories = UserInfo::GetInstance().getStory();
};

TEST_F(StoryTest, AMessageReplacesAllThatWasKnown) {
  EXPECT_EQ(stories.GetStoryGroupById(10), nullptr);
  const std::string message =
      "StoryGroup { key: 20 value { SeparatedStory { key: 5 value { StoryID: 7 Unlock: true } } } }"
      "StoryGroup { key: 10 value { Unlock: true SequenceStory { StoryID: 2 CanUnlock: true } SequenceStory { StoryID: "
      "1 }"
      "                             SeparatedStory { key: 2 value { StoryID: 2 Unlock: true } } } }";
  Update("StoryGroup { key: 30 }");
  Update(message);
  EXPECT_EQ(stories.GetStoryGroupById(30), nullptr);

  StoryGroup& group = *stories.GetStoryGroupById(10);
  EXPECT_TRUE(group.Unlock);
  EXPECT_EQ(group.GetStoryById(2), &group.SequenceStory[0]) << "not the one that stands alone";
  EXPECT_TRUE(group.GetStoryById(2)->CanUnLock && !group.GetStoryById(2)->Unlock);
  EXPECT_TRUE(stories.GetStoryGroupById(20)->GetStoryById(5)->Unlock);
  EXPECT_EQ(stories.GetStoryGroupById(20)->GetStoryById(7), nullptr) << "the key counts";

  group.GetStoryById(1)->Unlock = stories.GetStoryGroupById(20)->Unlock = true;
  Update(message);
  EXPECT_FALSE(stories.GetStoryGroupById(10)->GetStoryById(1)->Unlock || stories.GetStoryGroupById(20)->Unlock);
  std::vector<int64_t> order;
  for (const auto& [id, each] : stories.StoryGroups) order.push_back(id);
  EXPECT_THAT(order, ElementsAre(20, 10));
}

TEST_F(StoryTest, OneGroupKeepsItsFirstSixteen) {
  std::string sequence;
  for (int id = 1; id <= 20; ++id) sequence += "SequenceStory { StoryID: " + std::to_string(id) + " }";
  Update("StoryGroup { key: 6010003 value { " + sequence + " } } StoryGroup { key: 6010002 value { " + sequence +
         " } }");
  EXPECT_EQ(stories.GetStoryGroupById(6010003)->SequenceStory.size(), 16);
  EXPECT_EQ(stories.GetStoryGroupById(6010003)->SequenceStory.back().StoryID, 16);
  EXPECT_EQ(stories.GetStoryGroupById(6010002)->SequenceStory.size(), 20);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
