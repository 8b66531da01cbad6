#include <gmock/gmock.h>

#include "features/lobby/MainSceneManager.h"
#include "features/quests/achievements/AchievementSystemManagerView.h"
#include "features/quests/achievements/UserAchievementManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Achievement.h"
#include "proto/achievemod.pb.h"
#include "proto/error.pb.h"
#include "proto/loot_info.pb.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using Mirel::Data::Entity::Achievement;

class AchievementSystemTest : public testing::Test {
 protected:
  AchievementSystemTest() {
    UseTables({{"Achievement",
                "ID,achievement_type,quest_type,achievement_argu1\n1,1,1,10\n2,1,1,10\n3,1,1,25\n4,1,1,10\n5,1,1,10"}});
    Record().UpdateAchievements({{1, -1}, {2, 0}, {3, 1}, {4, 2}}, {Counter(1, "3"), Counter(2, "12")});
    MainSceneManager::Setup();
    achievements = engine::ViewModelContainer::Current().Find<AchievementSystemManagerViewModel>();
    achievements->AddBinding(achievements->FinishGetReward.OnPublish([this] { ++ended; }));
  }
  ~AchievementSystemTest() override { achievements = nullptr; }

  static Achievement& Record() { return CurrentUser().GetAchievement(); }
  static Mirel::Data::Entity::AchievementMeta Counter(int64_t id, const char* count) { return {id, 0, 1, {count}}; }

  template <class M>
  void Answer(const std::string& request, const char* reply) {
    session.server.Answer("/" + request, {.body = MessageOf<M>(reply).SerializeAsString()});
  }
  // The id, state and progress of each row, such as "1:-1 3|".
  std::string Shown() const {
    std::string text;
    for (const auto& row : achievements->Achievements)
      text += fmt::format("{}{}:{} {}", text.empty() ? "" : ", ", row->CurrentID.Get(), row->Status.Get(),
                          row->Argus.Get());
    return text;
  }

  TestSession session;
  std::shared_ptr<AchievementSystemManagerViewModel> achievements;
  int ended = 0;
};

TEST_F(AchievementSystemTest, RowsFollowTheRecordAndStayTheSame) {
  EXPECT_EQ(Shown(), "1:-1 3|, 2:0 12|, 3:1 25|") << "the state of the fourth is unknown";
  const std::vector rows(achievements->Achievements.begin(), achievements->Achievements.end());
  int changes = 0;
  const auto watch = rows[0]->AchievementInProgressInfo.OnPublish([&] { ++changes; });
  Record().SelfChange();
  EXPECT_EQ(changes, 0);

  std::vector<std::string> shown;
  const auto look =
      rows[0]->AchievementInProgressInfo.Subscribe([&](const auto& info) { shown.push_back(info->Meta[0]); });
  Record().ChangeAchievement({{5, 1}}, {Counter(1, "4")});
  EXPECT_EQ(Shown(), "1:-1 4|, 2:0 12|, 3:1 25|, 5:1 10|");
  EXPECT_EQ(shown, std::vector<std::string>{"4"});

  Record().UpdateAchievements({{3, 1}, {1, 0}}, {Counter(1, "10")});
  EXPECT_EQ(Shown(), "1:0 10|, 3:1 25|");
  EXPECT_EQ(achievements->Achievements[0], rows[0]);
}

TEST_F(AchievementSystemTest, ADoubledOneHasOneRow) {
  Record().UpdateAchievements({{3, 1}, {3, 1}}, {});
  Record().SelfChange();
  EXPECT_EQ(Shown(), "3:1 25|");
}

TEST_F(AchievementSystemTest, WithoutACounterItIsLoggedAndLeftOut) {
  engine::TestLog log;
  Record().UpdateAchievements({{1, -1}, {2, 0}, {3, 1}}, {});
  EXPECT_EQ(Shown(), "3:1 25|");
  EXPECT_TRUE(log.Count("GetProgressingAchieveByID error@OPEN_NOT_FINISH job.ID=1"));
  EXPECT_TRUE(log.Count("GetProgressingAchieveByID error@FINISH_REWARD_NOT_RECEIVE job.ID=2"));
}

TEST_F(AchievementSystemTest, AClaimIsBookedOnceOrTakenBack) {
  const struct {
    bool isRefused;
    const char* left;
    int result;
    int64_t gold;
  } cases[] = {{true, "2:0 12|", -1, 0}, {false, "2:1 10|", 0, 50}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.isRefused);
    Record().UpdateAchievements({{2, 0}}, {Counter(2, "12")});
    Answer<achievemod::Result>("GetAllAchieve", "Jobs { ID: 2 Status: 1 }");
    if (each.isRefused)
      Answer<actionmod::ErrorProto>("AchieveUpdate", "CheckString: 'no reply' Error: 'us#E5'");
    else
      Answer<lootmod::LootResult>("AchieveUpdate", "lootObjects { Type: 13 Value: 50 }");
    CurrentPlayer().SetGold(0);
    ended = 0;
    achievements->GetReward(2);
    EXPECT_EQ(Shown(), "2:1 10|");
    EXPECT_EQ(achievements->ReceiveResult, -1);
    achievements->GetReward(2);  // claimed already
    session.Arrive();
    session.Arrive();
    EXPECT_EQ(Shown(), each.left);
    EXPECT_EQ(achievements->ReceiveResult, each.result);
    EXPECT_EQ(CurrentPlayer().Gold(), each.gold);
    EXPECT_EQ(achievements->Loots.Count(), each.gold > 0);
    EXPECT_EQ(ended, 1);
  }
}

TEST_F(AchievementSystemTest, ATargetThatWasPassedShowsAsReached) {
  AchievementData data;
  data.SetType(1);
  data.SetLimit1(10);
  for (const auto& [count, text] : {std::pair("12", "10/10"), {"3", "3/10"}, {"x", "0/10"}}) {
    data.Meta = {count};
    EXPECT_EQ(AchievementInProgressView::GetFinishNumber(data), text);
  }
  data.SetType(3);
  EXPECT_EQ(AchievementInProgressView::GetFinishNumber(data), "");
}

TEST_F(AchievementSystemTest, OnlyTheFirstStepsHearOfAClaim) {
  const auto user = engine::ViewModelContainer::Current().Find<UserAchievementManagerViewModel>();
  engine::TestLog log;
  user->GetRewardChange(2);
  user->RefreshAchieve();
  EXPECT_EQ(log.All(), "");
  EXPECT_EQ(user->Achievements.Count() + user->FinishAchievements.Count(), 0);
}

}  // namespace
}  // namespace Tolvane
