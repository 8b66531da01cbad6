#include "tools/leveleditor/tables/retired/MobStatCaculator.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/app/World.h"
#include "support/TestContent.h"
#include "support/TestLog.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"

namespace Tolvane::LevelDesign {
namespace {

using testing::ElementsAre;

TEST(MobStatCaculatorTest, FinalStatsFollowKindAndLevel) {
  engine::TestContent content;
  engine::World world({.data = content.Data()});
  engine::TestLog log;
  const auto write = [](const std::string& file, const std::string& text) {
    const std::string path = LevelDesignConfig::CSVFolderPath() + file;  // the program itself never writes there
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    std::ofstream(path) << text;
  };
  // Behind the keyword come two more types, an unused column, five basic attributes and eight shares.
  write("Mob.csv",
        "ID,name,mob_type_info_normal,e,b,x,hp,a,m,d,e\nt\nt\n"
        "31,Goblin,1,,3,0,100,10,20,5,6,9500,100,1,2,15000,15000,7,8\n"
        "32,Short,1,2\n");
  write("MobType.csv", "t\nt\nt\n1,,,,,,0,1,2,20000,30000\n3,,,,,,0,1,9,10000,10000\n4,,,,,,10,1,2,1,1\n");
  write("MobLevelInfo.csv", "t\nt\nt\n1,10000,10000,10000,,,,,,,\n2,15000,x\n3,20000,15000,5000,,,,,,,\n");

  const MobStatCaculator& stats = MobStatCaculator::GetInstance();
  EXPECT_EQ(log.Count("Mob.csv:5"), 1) << log.All();
  EXPECT_EQ(log.Count("MobType.csv:6: a level has no factor 10"), 1);
  EXPECT_EQ(log.Count("MobLevelInfo.csv:5"), 1);

  struct {
    int type, level;
    float hp, attack, defence;
    int errors;
  } cases[] = {
      {1, 1, 200, 30, 5, 0}, {1, 3, 400, 45, 2.5f, 0}, {5, 3, 400, 45, 2.5f, 0},  // an unknown type counts as normal
      {3, 3, 200, 15, 0, 0},                                                      // an empty factor is 0
      {2, 3, 100, 10, 5, 2},                                                      // there is no elite
      {1, 0, 100, 10, 5, 1}, {1, 4, 100, 10, 5, 1},    {1, 2, 100, 10, 5, 1},     // the row of this level is broken
  };
  for (const auto& [type, level, hp, attack, defence, errors] : cases) {
    log.Clear();
    const std::optional<MobAttributes> mob = stats.CalcFinalMobStat(31, type, level);
    ASSERT_TRUE(mob);
    EXPECT_THAT(std::vector(mob->begin(), mob->begin() + 2), ElementsAre(hp, attack)) << type << " " << level;
    EXPECT_EQ((*mob)[3], defence) << type << " " << level;
    EXPECT_FLOAT_EQ((*mob)[static_cast<int>(StatName::hRate)], 0.95f);
    EXPECT_EQ(log.Count("mobID=31") + log.Count("Mob-id=31"), errors) << type << " " << level;
  }
  EXPECT_FALSE(stats.CalcFinalMobStat(33, 1, 1));
}

TEST(MobStatCaculatorTest, AgreesWithTheCannedBattleConfiguration) {
  engine::World world;
  const MobStatCaculator& stats = MobStatCaculator::GetInstance();
  EXPECT_NEAR((*stats.CalcFinalMobStat(5001, 1, 12))[0], 880, 0.1);
  EXPECT_NEAR((*stats.CalcFinalMobStat(5004, 1, 11))[0], 3100, 0.1);
}

}  // namespace
}  // namespace Tolvane::LevelDesign
