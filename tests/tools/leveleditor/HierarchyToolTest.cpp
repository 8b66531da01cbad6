#include "tools/leveleditor/HierarchyTool.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "assets/AssetsManager.h"
#include "battle/units/AssetsUtils.h"
#include "engine/app/World.h"
#include "engine/content/Bundle.h"
#include "engine/math/Shapes.h"
#include "support/TestLog.h"
#include "tools/leveleditor/Gizmos.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/MobDesignStat.h"
#include "tools/leveleditor/tables/MobFilterDataModel.h"

namespace Tolvane::LevelDesign {
namespace {

using engine::Find;
using Mirel::Level::WaveTriggerType;
using Node = HierarchyTool::Node;
using testing::ElementsAre;

class HierarchyToolTest : public testing::Test {
 protected:
  HierarchyToolTest() { tool.TryInitLevelStruct(7, {5, 10}); }

  static std::vector<std::string> NamesBelow(const char* path) {
    std::vector<std::string> names;
    for (const Node& child : Find(path)->Children()) names.push_back(child->Name());
    return names;
  }
  static Ref<MonsterAttr> Place(const char* path, int level = 1, const char* name = "mob_x") {
    const Ref<MonsterAttr> monster = SceneObject::Create(name, Find(path))->Add<MonsterAttr>();
    monster->currLv = level;
    return monster;
  }

  engine::World world;
  engine::TestLog log;
  HierarchyTool& tool = HierarchyTool::GetInstance();
};

constexpr const char* kZone = "/LevelLayer/EnemyLayer/Area1/Z0";
constexpr const char* kWave = "/LevelLayer/EnemyLayer/Area1/Z0/Waves/Wave0";

TEST_F(HierarchyToolTest, ANewLevelHasFourZonesOfThreeWaves) {
  const Node items = Find("/LevelLayer/ItemLayer");
  tool.TryInitLevelStruct(8, {1, 2});  // again: only the enemies are made anew
  EXPECT_THAT(NamesBelow("/LevelLayer"), ElementsAre("ItemLayer", "NPCLayer", "InteractiveObjLayer", "EnemyLayer"));
  EXPECT_EQ(Find("/LevelLayer/ItemLayer"), items);
  EXPECT_THAT(NamesBelow("/LevelLayer/EnemyLayer/Area1"), ElementsAre("Z0", "Z1", "Z2", "Z3"));
  EXPECT_THAT(NamesBelow(kZone), ElementsAre("Waves", "Triggers", "Walls"));
  EXPECT_THAT(NamesBelow("/LevelLayer/EnemyLayer/Area1/Z3/Waves"), ElementsAre("Wave0", "Wave1", "Wave2"));
  const auto& triggers = Find(kWave)->Get<WaveAttr>()->NextWaveTriggers;
  ASSERT_EQ(triggers.size(), 4u);
  EXPECT_EQ(triggers[0].Type, WaveTriggerType::WaveClear);
  EXPECT_EQ(triggers[3].Type, WaveTriggerType::Undefined);
}

TEST_F(HierarchyToolTest, WhatIsAddedTakesTheNextNumber) {
  EXPECT_EQ(tool.AppendZone(Find("/LevelLayer/EnemyLayer/Area1"), 3)->Name(), "Z5");
  const Node wave = Find(kWave);
  for (int number : {0, 2}) tool.AppendSubWave(wave, false, number);
  const Node subWave = tool.AppendSubWave(wave, false), called = tool.AppendSubWave(wave, true);
  EXPECT_EQ(subWave->Name(), "SubWave1");
  EXPECT_EQ(subWave->Get<SubWaveAttr>()->EntryTriggers[0].Type, WaveTriggerType::EnemyKill);
  EXPECT_EQ(called->Name(), "BossSkillWave0");
  EXPECT_TRUE(called->Get<SubWaveAttr>()->EntryTriggers.empty());
}

TEST_F(HierarchyToolTest, TheEntryStandsAmidTheTriggers) {
  const Node triggers = Find("/LevelLayer/EnemyLayer/Area1/Z0/Triggers");
  for (Vec3 place : {Vec3(2, 0, 2), Vec3(4, 0, 4)}) SceneObject::Create("t", triggers)->SetPosition(place);
  const Node entry = tool.InsertZoneEntryMarker(Find(kZone));
  EXPECT_EQ(entry->Position(), Vec3(3, 0, 3));
  EXPECT_EQ(entry->SiblingIndex(), 0);
  const Vec3 anywhere = tool.InsertZoneEntryMarker(Find("/LevelLayer/EnemyLayer/Area1/Z1"))->Position();
  EXPECT_TRUE((engine::Bounds{{0, 0, 0}, {0.5f, 0.5f, 0.5f}}).Contains(anywhere));
}

TEST_F(HierarchyToolTest, OnlyMonstersInWavesCount) {
  struct {
    const char* path;
    int valid, invalid;
  } cases[] = {{kWave, 1, 0},
               {"/LevelLayer/EnemyLayer/Area1/Z0/Waves/Wave0/SubWave0", 1, 0},
               {"/LevelLayer/EnemyLayer/Area1/Z0/Waves/Wave0/BossSkillWave0", 0, 0},
               {"/LevelLayer/NPCLayer", 1, 0},
               {"/LevelLayer/EnemyLayer", 0, 1},
               {"/LevelLayer/EnemyLayer/Area1", 0, 0},
               {kZone, 0, 1},
               {"/LevelLayer/EnemyLayer/Area1/Z0/Waves", 0, 1}};
  tool.AppendSubWave(Find(kWave), false);
  tool.AppendSubWave(Find(kWave), true);
  for (const auto& [path, valid, invalid] : cases) {
    const Ref<MonsterAttr> monster = Place(path);
    tool.ScanMobs();
    EXPECT_EQ(tool.mobStat.Count(), valid) << path;
    EXPECT_EQ(std::ssize(tool.mobStat.invalidList), invalid) << path;
    engine::DestroyNow(monster->Owner());
  }
}

TEST_F(HierarchyToolTest, LevelsAreLimitedOnTheThirdTierOnly) {
  const Ref<MonsterAttr> high = Place(kZone, 12), low = Place(kZone, 3), deeper = Place(kWave, 99);
  tool.ScanMobsAndLimitMobLevel({5, 10});
  EXPECT_EQ(high->currLv, 10);
  EXPECT_EQ(low->currLv, 5);
  EXPECT_EQ(deeper->currLv, 99);
}

TEST_F(HierarchyToolTest, ClearingTakesEveryMatch) {
  const Ref<MonsterAttr> deeper = Place(kWave);
  for (const char* path : {kZone, kZone, "/LevelLayer/EnemyLayer/Area1", "/LevelLayer/EnemyLayer"}) Place(path);
  tool.ClearMobs("mob_x");
  EXPECT_EQ(Find("/LevelLayer")->GetAllInChildren<MonsterAttr>(), std::vector{deeper});
}

TEST_F(HierarchyToolTest, AZoneWithAStrayNodeAmongItsWavesIsNotWritten) {
  const Node waves = Find("/LevelLayer/EnemyLayer/Area1/Z0/Waves");
  SceneObject::Create("Wave7x", waves);
  EXPECT_TRUE(HierarchyTool::CheckZone(Find(kZone)));
  SceneObject::Create("SubWave0", waves);
  EXPECT_FALSE(HierarchyTool::CheckZone(Find(kZone)));
  EXPECT_EQ(HierarchyTool::checkLevelResultMsg(), "Z0中存在不合法的节点SubWave0，关卡不能导出!!");
}

TEST_F(HierarchyToolTest, MarkedMonstersComeToLieBelowTheirLayer) {
  engine::Bundle::OpenOnDemand();
  MobFilterDataModel::GetInstance().mobDataList = {
      {.id = 5001, .modelName = "mob_slime", .mobLvRange = {10, 12}, .mobType = 1, .isSelected = true},
      {.id = 5009, .modelName = "mob_none", .isSelected = true},
      {.id = 5002, .modelName = "mob_bat"}};
  const std::string slimeFile = AssetsUtils::GetMobPrefabURL("mob_slime");
  AssetsManager::LoadResources(slimeFile, AssetsManager::AssetsType::Effect)->Add<MonsterAttr>();
  tool.LoadMobsFromMobFilterList();
  EXPECT_EQ(log.Count("提前添加了 MonsterAttr组件"), 1);
  EXPECT_THAT(NamesBelow("/LevelLayer/EnemyLayer"), ElementsAre("Area1", "mob_slime"));
  const Ref<MonsterAttr> slime = Find("/LevelLayer/EnemyLayer/mob_slime")->Get<MonsterAttr>();
  EXPECT_EQ(slime->statID(), "5001-1-10");
  EXPECT_EQ(slime->campOption, 1);
  EXPECT_EQ(log.Count("模型：mob_none 不存在"), 1);
  tool.LoadNPCFromMobFilterList();
  EXPECT_EQ(Find("/LevelLayer/NPCLayer/mob_slime")->Get<MonsterAttr>()->campOption, 2);
  world.Steps(3);  // they only stand there
  EXPECT_TRUE(slime);
}

TEST_F(HierarchyToolTest, AWaveKnowsItsMonsters) {
  const Ref<MonsterAttr> own = Place(kWave);
  Place(kWave, 1, "x");
  tool.AppendSubWave(Find(kWave), false);
  const Node called = tool.AppendSubWave(Find(kWave), true);
  SceneObject::Create("mob_y", Find(kWave));
  const Ref<MonsterAttr> second = Place("SubWave0");
  Place("BossSkillWave0");
  const Ref<WaveAttr> wave = Find(kWave)->Get<WaveAttr>();
  EXPECT_THAT(wave->GetAllMonstersInThisWave(false), ElementsAre(own));
  EXPECT_THAT(wave->GetAllMonstersInThisWave(true), ElementsAre(own, second));
  EXPECT_EQ(called->Get<SubWaveAttr>()->GetAllMonstersInThisSubWave().size(), 1u);
}

struct RecordedGizmos : Gizmos {
  void DrawSphere(Vec3, float) override { colors.push_back(color); }
  void DrawWireSphere(Vec3, float) override { colors.push_back(color); }
  std::vector<Color> colors;
};

TEST(MonsterAttr, ItsMarkerHasTheColoursOfItsClass) {
  MonsterAttr monster;
  EXPECT_EQ(monster.statID(), "0-0-0");
  RecordedGizmos gizmos;
  for (int kind : {1, 2, 4, 3}) {
    monster.mobTypeID = kind;
    monster.OnDrawGizmos(gizmos);
  }
  const Color unknown = monster.eliteCol2;  // set last
  EXPECT_THAT(gizmos.colors, ElementsAre(monster.normalCol, monster.normalCol2, monster.eliteCol, monster.eliteCol2,
                                         unknown, unknown, monster.bossCol, monster.bossCol2));
}

}  // namespace
}  // namespace Tolvane::LevelDesign
