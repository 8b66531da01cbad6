// Which parts the lists of stories show.
#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "features/stories/PRP_DetailListPanel.h"
#include "features/stories/StoryIcons.h"
#include "features/stories/StoryMiniPanel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/Progress.h"
#include "model/progress/Story.h"
#include "proto/story.pb.h"
#include "support/TestLog.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Data::Entity::StoryGroup, Data::Entity::StoryNode;
using testing::ElementsAre;
using Place = PRP_DetailListPanel::Place;

constexpr int64_t kStillToCome = INT32_MAX;

class StoryListsTest : public testing::Test {
 protected:
  // A chapter's parts are numbered by their place in the story.
  void Chapter(int64_t id, bool isOpen, const std::vector<StoryNode>& parts) {
    StoryGroup& group = CurrentUser().getStory().StoryGroups.Set(id, StoryGroup(id, {}));
    group.Unlock = isOpen;
    group.SequenceStory = parts;
  }
  static std::vector<int64_t> Strip() {
    std::vector<int64_t> ids;
    for (const auto& part : StoryMiniPanel::PartsToShow()) ids.push_back(part->id);
    return ids;
  }

  engine::World world;
};

TEST_F(StoryListsTest, TheStripShowsWhatCanBeWatchedAndThenWhatFollows) {
  UseTables({{"StoryGroup", "ID,type,sort_num\n10,1,1\n20,2,2"},
             {"Story",
              "ID,type,story_group,serial,sort_num\n107,1,10,1,7\n103,1,10,1,3\n109,1,10,1,9\n104,1,10,1,4\n"
              "105,1,10,1,5\n110,1,10,1,10\n111,1,10,1,11\n201,2,20,1,2\n213,2,20,1,13"}});
  const StoryNode open{0, true, true}, forSale{0, false, true}, locked{};
  const auto part = [](int64_t id, StoryNode state) {
    state.StoryID = id;
    return state;
  };
  const struct {
    std::vector<StoryNode> parts;
    std::vector<int64_t> strip;
  } cases[] = {
      {{part(107, forSale), part(103, forSale), part(109, forSale), part(104, forSale), part(105, forSale)},
       {103, 104, 105}},
      {{part(110, open), part(111, locked)}, {111, 213, kStillToCome}},            // what follows may be of any kind
      {{part(103, open), part(104, forSale)}, {104, 105, 107}},                    // and is shown once
      {{part(105, open), part(103, forSale)}, {103, kStillToCome, kStillToCome}},  // none has the place after 5
      {{}, {kStillToCome, kStillToCome, kStillToCome}},                            // no part is the first
      {{part(111, open)}, {kStillToCome, kStillToCome, kStillToCome}},
      {{part(999, forSale), part(201, forSale), part(110, open)}, {111, 213, kStillToCome}},  // no rows of this chapter
  };
  Chapter(20, true, {part(201, forSale)});
  for (const auto& each : cases) {
    Chapter(10, true, each.parts);
    EXPECT_EQ(Strip(), each.strip);
  }
}

TEST_F(StoryListsTest, AListOpensBeforeTheLastLockedChapter) {
  UseTables(
      {{"StoryGroup", "ID,type,sort_num\n10,1,3\n20,1,1\n30,1,2\n40,2,4"},
       {"Story",
        "ID,type,story_group,serial,sort_num\n101,1,10,1,1\n201,1,20,1,1\n202,1,20,2,2\n301,1,30,1,1\n302,1,30,2,2"}});
  const auto open = [&](bool first, bool second, bool third) {  // in the order of their numbers
    Chapter(20, first, {{201, true}, {202, true}});
    Chapter(30, second, {{301, second}, {302}});
    Chapter(10, third, {{101}});
    Chapter(40, false, {});
    return PRP_DetailListPanel::PlaceToOpen(1);
  };
  EXPECT_EQ(PRP_DetailListPanel::PlaceToOpen(1), Place());
  EXPECT_EQ(open(true, true, false), (Place{30, 301}));
  EXPECT_EQ(open(true, false, false), (Place{30, 301})) << "none of its parts is open";
  EXPECT_EQ(open(false, true, true), (Place{20, 202}));
  EXPECT_EQ(open(true, true, true), (Place{20, 0}));

  EXPECT_EQ(PRP_DetailListPanel::GetMainLineProgress(), 101);
  EXPECT_EQ(PRP_DetailListPanel::GetMainLineLastUnlockNext(), 0);
}

TEST_F(StoryListsTest, APartKnowsItsState) {
  UseTables({{"StoryGroup", "ID,type\n10,1"},
             {"Story", "ID,type,story_group,serial,sort_num,need_instance\n1,1,10,0,4,\n2,1,10,3,5,501\n3,1,77,1,6,"}});
  Chapter(10, true, {{1, false, true}, {2, false, true}});
  const PRP_LevelIconData extra(1), behindLevel(2), elsewhere(3), unknown(4), later;
  EXPECT_TRUE(extra.isNew && extra.isLock && extra.serial == PRP_LevelIconData::kExtra);
  EXPECT_TRUE(behindLevel.isLock && !behindLevel.isNew && behindLevel.serial == 3) << "a level without a record";
  EXPECT_TRUE(elsewhere.isLock && !elsewhere.canUnlock) << "a chapter that the player does not have";
  EXPECT_FALSE(unknown.isLock);
  EXPECT_GT(later.sortNum, behindLevel.sortNum);
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
