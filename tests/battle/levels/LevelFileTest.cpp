#include <gmock/gmock.h>

#include <set>

#include "battle/levels/TestLevel.h"
#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/levels/runtime/MonsterBornInfo.h"
#include "config/ManagerCsv.h"
#include "config/ManagerOfflineIO.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceMobList.h"
#include "config/UtilCsvReader.h"
#include "engine/app/World.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "model/GameState.h"
#include "support/SampleSession.h"

namespace Tolvane::Mirel::Level {
namespace {

using Model::InstanceSettingData;
using testing::Contains, testing::ElementsAre;

TEST(LevelFileTest, TheSampleFileBecomesTheModel) {
  engine::World world;
  const auto level =
      InstanceSettingData::Parse(*engine::Files::Read(ManagerOfflineIO::url() + "/GetMobJsonLogic.json"));
  ASSERT_TRUE(level && level->MapInfo && level->QuestInfo.Triggers);
  EXPECT_EQ(level->MapInfo->sceneName, "level_garden");
  EXPECT_THAT(level->QuestInfo.Triggers->back().param, ElementsAre("180"));
  EXPECT_EQ(level->getTotalWave(0), 3);
  EXPECT_EQ(level->getTotalWave(1), -1);
  EXPECT_EQ(level->getTotalWave(-1), -1);

  const Model::Wave& boss = level->FindZone(0, 1)->waves.at(0);
  EXPECT_EQ(boss.monsters.at(0).KindKey(), "5003-3");
  EXPECT_FALSE(boss.monsters.at(0).ai_config);
  EXPECT_TRUE(boss.SubWaves.at(1).SpawnWaveForBossSkill);
  EXPECT_EQ(level->NPCLayer.at(0).npc_monster_info.name, "Tame bat");
  EXPECT_EQ(level->InteractiveObjLayer.at(0).param, "Landing");
}

TEST(LevelFileTest, AShippedLevelAsksForWhatItsPageTells) {
  const SampleSession session;
  const std::string table = *engine::Files::Read(ManagerOfflineIO::urlCsv());
  std::map<std::string, int> weather;  // by place
  for (const auto& reply : UtilCsvReader(table).getTableAndNew<ManagerOfflineIO::TypeOffline>()) {
    if (!reply.id.ends_with(".GetMobJsonLogic") && !reply.id.ends_with(".GetCSCInstanceJson")) continue;
    SCOPED_TRACE(reply.val);
    const auto level = InstanceSettingData::Parse(*ManagerOfflineIO::readData(reply.id, reply.val));
    const auto* page = GameTables().GetInstanceMobList(*engine::Text::ToInt64(reply.val));
    ASSERT_TRUE(level && page);
    EXPECT_EQ(weather.try_emplace(level->MapInfo->sceneName, page->globalbuff).first->second, page->globalbuff);
    const Model::QuestInfo& quest = level->QuestInfo;
    const auto limit = std::ranges::find(*quest.Triggers, "TimeLimit", &Model::QuestInfo::TriggerModel::type);
    EXPECT_THAT(limit->param, ElementsAre(std::to_string(page->time)));
    std::vector<std::string> placed;
    std::set<std::string> kinds, listed;
    Model::ForEachPlacement(level->EnemyLayer, level->NPCLayer, [&](const auto& each) {
      placed.push_back(each.statID);
      kinds.insert(each.KindKey());
    });
    const bool growsToThePage = std::ranges::all_of(placed, [](const auto& key) { return key.ends_with("-1"); });
    const auto list = [&](int64_t unit, int type, int unitLevel) {
      if (unit == 0) return;
      listed.insert(fmt::format("{}-{}", unit, type));
      EXPECT_THAT(placed, Contains(fmt::format("{}-{}-{}", unit, type, growsToThePage ? 1 : unitLevel)));
    };
    for (int i = 1; i <= 5; ++i) {
      list(page->mob(i), page->mob_type(i), page->mob_lv(i));
      list(page->npc(i), page->npc_type(i), page->npc_lv(i));
    }
    EXPECT_EQ(listed, kinds);
    if (page->instBonusType == 0) continue;
    EXPECT_EQ(quest.BonusType, page->instBonusType);
    EXPECT_FLOAT_EQ(static_cast<float>(quest.BonusParam), page->intstBonusParam);
    EXPECT_LT(quest.BonusParam, page->time);
  }
}

TEST(LevelFileTest, AValueOfTheWrongTypeFailsTheWholeFile) {
  engine::World world;
  for (const char* text : {"", "null", "[]", "{", R"({"MapInfo": 3})", R"({"MapInfo": {"sceneName": 7}})",
                           R"({"QuestInfo": {"sec": 1.5}})", R"({"QuestInfo": {"Triggers": [{"param": [1]}]}})",
                           R"({"EnemyLayer": {"areas": [{"zones": [{"navP": ["1"]}]}]}})"})
    EXPECT_FALSE(InstanceSettingData::Parse(text)) << text;
}

TEST(LevelFileTest, AbsentAndNullDifferFromEmpty) {
  engine::World world;
  const auto absent = InstanceSettingData::Parse(R"({"MapInfo": null, "QuestInfo": {"Triggers": null}, "new": 1})");
  const auto empty = InstanceSettingData::Parse(R"({"MapInfo": {}, "QuestInfo": {"Triggers": []}})");
  EXPECT_FALSE(absent->MapInfo || absent->QuestInfo.Triggers);
  EXPECT_TRUE(empty->MapInfo && empty->QuestInfo.Triggers);
}

TEST(LevelFileTest, AModeCanSetTheLevelOfEveryMonster) {
  using namespace TestLevel;
  engine::World world;
  const auto level = InstanceSettingData::Parse(Of(Wave("A", SubWaves(Wave("B"))), R"("NPCLayer": [
      {"npc_monster_info": {"statID": "2001-3-40"}}, {"npc_monster_info": {"statID": "2001"}}])"));
  level->SetMonsterLevel(55);
  std::vector<std::string> keys;
  ForEachPlacement(level->EnemyLayer, level->NPCLayer, [&](const auto& each) { keys.push_back(each.statID); });
  EXPECT_THAT(keys, ElementsAre("5001-1-55", "5001-1-55", "5001-1-55", "2001-3-55", "2001"));
}

TEST(LevelFileTest, AShortPlacementIsFilledUp) {
  const Model::Placement pose({3.5}, 2);
  EXPECT_EQ(pose.position, Vec3(3.5, 2, 0));
  EXPECT_EQ(pose.scale, Vec3(1));
}

TEST(LevelFileTest, NamesFollowTheirRules) {
  using Config::LevelCfg;
  engine::World world;
  EXPECT_EQ(LevelCfg::getLevelJsonFileName(1, 12), "level0112.json");
  EXPECT_EQ(LevelCfg::getLevelU3DScene(123, 4), "Level-Prod12304");
  EXPECT_FALSE(LevelCfg::generateLevelID(-1, 3));
  EXPECT_EQ(NameUtil::CombineDefaultGroupID(1, 2, 7), 230);
  EXPECT_EQ(NameUtil::GetOPName(*SceneObject::Create("Wall01 (3)")), "Wall01");
  for (const char* name : {"", "/etc/wall", "../wall", "a/../../b"}) EXPECT_FALSE(Model::IsAssetName(name)) << name;
}

TEST(LevelFileTest, TagsReachTheBirthRecord) {
  const struct {
    const char* text;
    bool camera;
    float seconds;
    bool warning;
    int barStyle;
  } cases[] = {{"cam_ani:1.5;boss_warning", true, 1.5f, true, 0},
               {"hp_bar_style2;cam_ani", true, 0, false, 2},
               {"hp_bar_style2;hp_bar_style1", false, 0, false, 1},
               {"boss_warning2;xcam_ani:soon", true, 0, false, 0}};
  for (const auto& [text, camera, seconds, warning, barStyle] : cases) {
    MonsterBornInfo born;
    born.ReadTags(text);
    EXPECT_EQ(std::tie(born.tag_triggerCameraAnimation, born.tag_triggerCameraAnimationDuration,
                       born.tag_triggerBossWarningUI, born.tag_hpBarStyle),
              std::tie(camera, seconds, warning, barStyle))
        << text;
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Level
