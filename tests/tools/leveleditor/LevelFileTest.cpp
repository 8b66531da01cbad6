#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/app/World.h"
#include "engine/content/Bundle.h"
#include "engine/files/Files.h"
#include "support/TestLog.h"
#include "tools/leveleditor/FileTool.h"
#include "tools/leveleditor/HierarchyTool.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/WholeLevel.h"

namespace Tolvane::LevelDesign {
namespace {

using engine::Files;
using Json = nlohmann::ordered_json;
using Mirel::Level::WaveTriggerType;
using testing::ElementsAre;
using namespace Mirel::Level::Model;

class LevelFileTest : public testing::Test {
 protected:
  LevelFileTest() { engine::Bundle::OpenOnDemand(); }

  std::string File(const char* name = "level.json") const { return Files::PersistentPath() + "/" + name; }
  std::shared_ptr<InstanceSettingData> Read(const std::string& text) {
    Files::Write(File("read.json"), text);
    return FileTool::ParseLevelJsonFile(File("read.json"));
  }
  // From file to tree to file
  std::string Round(const std::string& text) {
    const std::shared_ptr<InstanceSettingData> level = Read(text);
    if (!level) return "";
    tool.RebuildLevelLayer(*level);
    EXPECT_TRUE(files.WriteJsonFile(*FileTool::GetIORootNode(), File(), level->QuestInfo,
                                    level->MapInfo.value_or(MapInfo()), level->AIInfo));
    return Files::Read(File()).value_or("");
  }

  engine::World world;
  engine::TestLog log;
  HierarchyTool& tool = HierarchyTool::GetInstance();
  FileTool& files = FileTool::GetInstance();
};

TEST_F(LevelFileTest, ALevelStaysTheSameOverTenRounds) {
  std::string text = kWholeLevel;
  for (int round = 1; round <= 10; ++round) {
    if (round > 1) FileTool::GetIORootNode()->SetPosition({3, 0, 1});  // a designer has moved the whole level
    text = Round(text);
    ASSERT_EQ(Json::diff(Json::parse(kWholeLevel), Json::parse(text)), Json::array()) << "round " << round;
  }
  EXPECT_THAT(files.statSet,
              ElementsAre("5001-1-10-1-0", "5001-2-10-998-0", "5002-1-11-1-0", "5003-3-12-999-0", "5001-1-1-1-1"));
  EXPECT_EQ(files.levelID, "3110002002");
}

TEST_F(LevelFileTest, MonstersSayByTagsWhatHappensWhenTheyCome) {
  struct {
    const char* tag;
    float camera;  // seconds; 0 for no animation
    bool warning;
    int style;
    const char* written;
  } cases[] = {
      {"", 0, false, 0, ""},
      {"cam_ani;boss_warning", 0.2f, true, 0, "cam_ani:0.2;boss_warning"},
      {"cam_ani:2.5;hp_bar_style2", 2.5f, false, 2, "cam_ani:2.5;hp_bar_style2"},
      {"boss_warning;cam_ani:1.5;hp_bar_style2;", 1.5f, true, 2, "cam_ani:1.5;boss_warning;hp_bar_style2"},
      {"hp_bar_style1", 0, false, 1, "hp_bar_style1"},  // also without the camera
  };
  for (const auto& [tag, camera, warning, style, written] : cases) {
    const Ref<SceneObject> wave = SceneObject::Create("Wave0");
    MonsterInfo info{.opName = "mob_slime", .statID = "31-3-10", .groupID = 250, .tag = tag};
    const Ref<SceneObject> node = tool.RebuildMob(info, wave);
    const Ref<MonsterAttr> monster = node->Get<MonsterAttr>();
    EXPECT_EQ(monster->mobTriggerCameraAni, camera != 0) << tag;
    EXPECT_EQ(monster->mobTriggerCameraDuration, camera) << tag;
    EXPECT_EQ(monster->mobTriggerBossWarningUI, warning) << tag;
    EXPECT_EQ(monster->mobHPBarStyle, style) << tag;
    EXPECT_EQ(monster->campOption, 2);
    EXPECT_EQ(monster->mobTypeID, 3);        // from the stat id
    EXPECT_EQ(node->LocalScale(), Vec3(1));  // a placement without numbers

    tool.TryInitLevelStruct(1, {});
    node->SetParent(engine::Find("/LevelLayer/NPCLayer"));
    files.WriteJsonFile(*FileTool::GetIORootNode(), File(), {}, {}, {});
    const Json placement = Json::parse(*Files::Read(File()))["NPCLayer"][0]["npc_monster_info"];
    EXPECT_EQ(placement.value("tag", ""), written);
    engine::DestroyNow(node);
  }
}

TEST_F(LevelFileTest, TriggersAreReadFromEitherFormOfAWave) {
  using enum WaveTriggerType;
  struct {
    const char* wave;
    std::vector<WaveTriggerType> types;
    float delay;
  } cases[] = {
      {R"("spawnDelay": 2, "NextWaveTriggers": [{"type": "KillCount", "param": "3"}])",
       {KillCount, Undefined, Undefined, Undefined},
       2},
      {R"("spawnDelay": 2, "NextWaveTriggers": [])", {Undefined, Undefined, Undefined, Undefined}, 2},
      {R"("sec": 60, "kill": 999)", {WaveClear, TimeLimit, Undefined, Undefined}, 0},
      {R"("sec": 999, "kill": 5)", {WaveClear, KillCount, Undefined, Undefined}, 0},
      {R"("NextWaveTriggers": [{"type": "1"}, {"type": "2", "param": "a,b"}, {"type": "3", "param": "4"},
                               {"type": "4", "param": "5"}, {"type": "5", "param": "0.5"}])",
       {WaveClear, EnemyKill, TimeLimit, KillCount, WaveHP},
       0},
  };
  for (const auto& [text, types, delay] : cases) {
    const auto level =
        Read(fmt::format(R"({{"EnemyLayer": {{"areas": [{{"zones": [{{"waves": [{{{}}}]}}]}}]}}}})", text));
    ASSERT_TRUE(level) << text;
    const Ref<WaveAttr> wave = SceneObject::Create("Wave0")->Add<WaveAttr>();
    tool.FillWaveAttribute(*wave, level->EnemyLayer.areas[0].zones[0].waves[0]);
    std::vector<WaveTriggerType> read;
    for (const auto& trigger : wave->NextWaveTriggers) read.push_back(trigger.Type);
    EXPECT_EQ(read, types) << text;
    EXPECT_EQ(wave->SpawnDelay, delay) << text;
  }
}

TEST_F(LevelFileTest, ABossCallsAWaveInGroups) {
  const SubWave record{.SpawnWaveForBossSkill = true,
                       .EntryTriggers = {{"0", "true,1"}},
                       .monsters = std::vector<MonsterInfo>(4, {.opName = "mob_slime", .statID = "5001-1-1"})};
  InstanceSettingData level;
  level.EnemyLayer.areas = {{.zones = {{.entryPR = {1, 2.5, 3, 90}, .waves = {{.SubWaves = {record}}}}}}};
  tool.RebuildLevelLayer(level);
  const Ref<SceneObject> wave = engine::Find("/LevelLayer/EnemyLayer/Area0/Z0/Waves/Wave0/BossSkillWave0");
  ASSERT_TRUE(wave);
  EXPECT_TRUE(wave->Get<SubWaveAttr>()->RandomSpawn);
  std::vector<std::string> names;
  for (const Ref<SceneObject>& child : wave->Children()) names.push_back(child->Name());
  EXPECT_THAT(names, ElementsAre("mob_slime", "mob_slime", "------", "mob_slime", "mob_slime"));
  EXPECT_FLOAT_EQ(wave->Child(0)->Position().y, 2.5f);  // on the zone's ground
}

TEST_F(LevelFileTest, CoordinatesAreCutToCentimetresAndThenStay) {
  std::pair<float, double> cases[] = {{1.239f, 1.23}, {-1.231f, -1.24}, {2.999f, 2.99},
                                      {0, 0},         {NAN, 0},         {-1e30f, -1e6}};
  for (const auto& [number, cut] : cases) EXPECT_EQ(FileTool::trimFloat(number), cut);
  for (int i = -30000; i <= 30000; ++i) ASSERT_EQ(FileTool::trimFloat(static_cast<float>(i / 100.0)), i / 100.0);
}

TEST_F(LevelFileTest, WhatCannotBeMadeHereIsNamed) {
  tool.RebuildLevelLayer({.InteractiveObjLayer = {{.name = "Jump0", .type = 1}, {.name = "Lift0", .type = 9}}});
  EXPECT_THAT(tool.missingTemplates, ElementsAre("Lift0"));
}

TEST_F(LevelFileTest, ATreeWithoutEnemiesLeavesTheOldFile) {
  Files::Write(File(), "old");
  const Ref<SceneObject> root = SceneObject::Create("LevelLayer");
  EXPECT_FALSE(files.WriteJsonFile(*root, File(), {}, {}, {}));
  SceneObject::Create("EnemyLayer", root);
  EXPECT_FALSE(files.WriteJsonFile(*root, File(), {}, {}, {}));
  EXPECT_EQ(Files::Read(File()), "old");
  EXPECT_FALSE(FileTool::ParseLevelJsonFile(File()));
  EXPECT_FALSE(FileTool::ParseLevelJsonFile(File("none.json")));
  EXPECT_EQ(log.Count("Json file is not exist:"), 1);
}

TEST_F(LevelFileTest, AMonsterKeepsItsGroupWithinItsCamp) {
  struct {
    int read, camp, written;
  } cases[] = {{149, 1, 149}, {149, 2, 200}, {200, 2, 200}, {MonsterAttr::DefaultGroupID, 0, 0}};
  tool.TryInitLevelStruct(1, {1, 1});
  const Ref<SceneObject> npcs = tool.SearchLevelLayer("NPCLayer");
  for (const auto& [read, camp, written] : cases) {
    tool.RebuildMob({.opName = "mob_slime", .statID = "31-3-10", .groupID = read}, npcs)
        ->Get<MonsterAttr>()
        ->campOption = camp;
  }
  ASSERT_TRUE(files.WriteJsonFile(*FileTool::GetIORootNode(), File(), {}, {}, {}));
  const Json level = Json::parse(Files::Read(File()).value());
  for (size_t i = 0; i < std::size(cases); ++i)
    EXPECT_EQ(level["NPCLayer"][i]["npc_monster_info"]["groupID"], cases[i].written) << cases[i].read;
}

TEST_F(LevelFileTest, ALineSumsALevelUp) {
  QuestInfo quest{.LevelObjectiveType = 1, .BonusType = 2, .BonusParam = 0.5};
  quest.Triggers = std::vector<QuestInfo::TriggerModel>{{"TimeLimit", {"180"}}};
  std::pair<FileTool::StatSet, const char*> cases[] = {{{"31-1-10-1-0"}, "7,12,1,2,0.5,180,0,31-1-10-1-0"},
                                                       {{}, "7,12,1,2,0.5,180,0"}};
  for (const auto& [mobs, line] : cases) {
    EXPECT_TRUE(FileTool::WriteTxtFile(File("level.txt"), "7", {.sceneName = "map_12_a"}, quest, mobs));
    EXPECT_EQ(Files::Read(File("level.txt")), line);
  }
}

}  // namespace
}  // namespace Tolvane::LevelDesign
