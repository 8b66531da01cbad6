#include "model/progress/Achievement.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/base/Text.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

class AchievementTest : public testing::Test {
 protected:
  AchievementTest() { achievement_.UpdateAchievements({{11, 0}, {12, 1}}, {{13, 1, 5, {"3"}}}); }

  std::vector<std::string> All() {
    std::vector<std::string> texts;
    for (int i = 0; i < achievement_.GetAchieveJobLength(); ++i) {
      const AchievementJob& job = *achievement_.GetAchieveJobByIndex(i);
      texts.push_back(fmt::format("{}: {}", job.ID, job.Status));
    }
    for (int i = 0; i < achievement_.GetProgressingAchieveLength(); ++i) {
      const AchievementMeta& meta = *achievement_.GetProgressingAchieveByIndex(i);
      texts.push_back(fmt::format("{} at {}", meta.HeadID, engine::Text::Join(meta.Args, ", ")));
    }
    return texts;
  }

  engine::World world_;
  Achievement achievement_;
};

TEST_F(AchievementTest, ChangesAddAndReplaceButNeverRemove) {
  int calls = 0;
  const auto subscription = achievement_.Subscribe([&](PropertyChangeedObservable&) { ++calls; });
  achievement_.ChangeAchievement({{14, 0}, {11, 1}}, {{15, 1, 5, {"1"}}, {13, 1, 5, {"4", "5"}}});
  EXPECT_EQ(calls, 1);
  EXPECT_THAT(All(), ElementsAre("11: 1", "12: 1", "14: 0", "13 at 4, 5", "15 at 1"));
  achievement_.ChangeAchievement({}, {});
  EXPECT_EQ(calls, 2);
  achievement_.UpdateAchievements({{12, 1}}, {});
  EXPECT_THAT(All(), ElementsAre("12: 1"));
}

TEST_F(AchievementTest, ATakenRewardIsNotedBeforeTheServerAnswers) {
  EXPECT_TRUE(achievement_.IsAchievementFinished(11));
  achievement_.FinishAchievement("11");
  achievement_.FinishAchievement("16");
  achievement_.FinishAchievement("sixteen");
  EXPECT_FALSE(achievement_.IsAchievementFinished(11));
  EXPECT_FALSE(achievement_.IsAchievementFinished(99));
  EXPECT_TRUE(achievement_.GetAchieveJobByID(16)->isAlreadyReceive());
  EXPECT_THAT(All(), ElementsAre("11: 1", "12: 1", "16: 1", "13 at 3"));
}

TEST_F(AchievementTest, FindsNothingOutsideItsLists) {
  for (int i : {-1, 2}) EXPECT_EQ(achievement_.GetAchieveJobByIndex(i), nullptr);
  for (int i : {-1, 1}) EXPECT_EQ(achievement_.GetProgressingAchieveByIndex(i), nullptr);
  EXPECT_EQ(achievement_.GetAchieveJobByID(13), nullptr);
  EXPECT_EQ(achievement_.GetProgressingAchieveByID(11), nullptr);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
