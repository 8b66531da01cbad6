// The files and steps of a first run that the client plays by itself.
#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/guide/GuideCfg.h"
#include "net/GuideLessonLocalManager.h"
#include "support/TestLog.h"

namespace Tolvane::Mirel::Guide {
namespace {

using Config::GuideCfg;

TEST(FirstRunTest, FilesCarryTheBattlesNumber) {
  EXPECT_THAT(GuideCfg::GetBattleInfoFileArr(10),
              testing::ElementsAre("battle_10_GetFighterInfo.json", "battle_10_MyMonsterInfo.json",
                                   "battle_10_MobJsonInfo.json"));
  EXPECT_TRUE(GuideCfg::CheckCampLevelID(3110000001) && GuideCfg::CheckCampLevelID(3110199999));
  EXPECT_FALSE(GuideCfg::CheckCampLevelID(3110000000) || GuideCfg::CheckCampLevelID(3110200000));
}

TEST(FirstRunTest, EachWonBattleLeadsToTheNext) {
  engine::World world;
  const engine::TestLog log;
  GuideLessonLocalManager& run = GuideLessonLocalManager::GetInstance();
  EXPECT_FALSE(run.IsLocalGuideActive());
  run.SetLocalProgress(LocalLessonProgressStep::NewRoleInit_B4_Battle1);
  EXPECT_TRUE(run.IsLocalGuideActive());
  run.OnFightPassReturnUI();
  run.OnFightPassReturnUI();
  run.OnLootServant();
  run.OnFightPassReturnUI();
  run.OnClickGetAchievementReward();
  EXPECT_EQ(log.Count("progress error"), 0);
  run.OnFightPassReturnUI();
  EXPECT_EQ(log.Count("progress error on win fight"), 1);
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide
