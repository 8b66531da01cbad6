// The activity play without a server: the shipped replies and tables fit each other.
#include <gtest/gtest.h>

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGamesBuff.h"
#include "config/TypeCsvInstance.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/RankData.h"
#include "net/requests/BagRequests.h"
#include "net/requests/RuleRequests.h"
#include "net/requests/TimeRequests.h"
#include "support/SampleSession.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

struct SampleActivityPlayTest : testing::Test, SampleSession {};

TEST_F(SampleActivityPlayTest, AFestivalRuns) {
  Fetch({std::make_shared<GetTimeDatas>(), std::make_shared<BackpackGetAllItemsLogic>(),
         std::make_shared<GetActivityPlayInfo>(), std::make_shared<GetRank>(), std::make_shared<GetRule1Data>()});
  const Entity::ActivityPlay& play = Entity::UserInfo::GetInstance().getActivityPlay();
  using Rules = Entity::APInfoHelper;
  world.Step(2);
  EXPECT_EQ(Rules::IsApOepnOrDelayClose(), "0");
  EXPECT_EQ(Rules::CanReceiveDailyStamina(), "0");
  EXPECT_EQ(Rules::CanResettAttr(), "0");
  std::string answers;
  for (const Entity::ApAccLevelInfo& level : play.AccelerateInstanceList())
    answers += Rules::CanStartActivityAccelerateBattle(level.ID) + " ";
  EXPECT_EQ(answers, "0 0 CE41125 ") << "the last needs a higher level";
  EXPECT_EQ(Playmode::BasicActivityPlayMode::GetRankData().at(0)->Top[2].Name, "Mira");

  ManagerCsv& tables = ManagerCsv::GetInstance();
  ASSERT_EQ(play.ActivityData()->CurrentFloorLevels().size(), 5u);
  for (const auto& level : play.ActivityData()->CurrentFloorLevels())
    EXPECT_NE(tables.GetName(tables.GetInstance(level.LevelId)->instance_name), "");
  for (const auto& buff : play.ActivityData()->CurrentFloorBuffs())
    EXPECT_NE(tables.GetName(tables.GetActivityGamesBuff(buff.BuffId)->name), "");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
