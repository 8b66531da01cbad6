#include "model/progress/ProgressingAchieveDetail.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/progress/Achievement.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

TEST(ProgressingAchieveDetailTest, ShowsWhatTheTableSays) {
  engine::World world;
  UseTables({{"Achievement",
              "ID,quest_type,achievement_type,achievement_name,achievement_icon,achievement_argu1,attachment_type1,"
              "attachment_num1\n11,1,4,1,icon,5,99,50\n12,1,4,1,next,9,0,0"},
             {"Dictionary", "ID,content_chinese\n1,等级"}});
  EXPECT_EQ(ProgressingAchieveDetail(AchievementMeta{.HeadID = 11, .Args = {"2", "3"}}).ArgsToStr(), "2|3|");

  ProgressingAchieveDetail detail(11);
  EXPECT_EQ(detail.AchieveType, 4);
  EXPECT_EQ(detail.ArgsToStr(), "5|");
  EXPECT_THAT(detail.Rewards, testing::IsEmpty());
  detail.SetCurrentID(11);
  EXPECT_EQ(detail.Name, "等级");
  EXPECT_EQ(detail.Rewards, std::vector({DrawResultData{.LootType = 99, .Num = 50}}));
  detail.SetCurrentID(12);
  EXPECT_EQ(detail.Icon, "next");
  EXPECT_EQ(detail.Limit1, 9);
  EXPECT_THAT(detail.Rewards, testing::IsEmpty());
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
