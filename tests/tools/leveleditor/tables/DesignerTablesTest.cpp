#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "engine/render/Texture.h"
#include "support/TestContent.h"
#include "support/TestLog.h"
#include "support/TestTables.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/AblitySettings.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/MobDesignStat.h"
#include "tools/leveleditor/tables/MobFilterDataModel.h"
#include "tools/leveleditor/tables/SceneInfo.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"

namespace Tolvane::LevelDesign {
namespace {

using testing::ElementsAre;
using Config = LevelDesignConfig;

// An installation whose designer tables the test writes.
class DesignerTables : public testing::Test {
 protected:
  // The program itself never writes there.
  static void Ship(const std::string& path, const std::string& text) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    std::ofstream(path) << text;
  }
  static void Write(const std::string& file, const std::string& text) { Ship(Config::CSVFolderPath() + file, text); }
  static std::string Filter(const std::string& row) {
    return row + std::string(104 - 1 - std::ranges::count(row, ','), ',');
  }

  engine::TestContent content_;
  engine::World world{{.data = content_.Data()}};
  engine::TestLog log;
};

TEST_F(DesignerTables, ALevelKnowsItsMonstersTheirLevelsAndItsPlayer) {
  Write("InstanceMobFilter.csv", "a\nb\nc\n" + Filter("101,2,5,10,3002,3001") + "\n" + Filter(",9,9,9") +
                                     "\n102,1,2,3\n" + Filter("101,7,7,7") + "\n" + Filter("103,one,5,10") + "\n");
  UseTables({{"Mob", "ID,model,developer_name\n3001,mob_bat,Bat\n3002,mob_slime,Slime\n"}});

  const LevelMobFilter& filter = LevelMobFilter::GetInstance();
  EXPECT_TRUE(filter.isInited);
  EXPECT_EQ(filter.GetMobIDSetString(101), "3002,3001");
  EXPECT_EQ(filter.GetPlayerCfgID(101), 2);
  // Lines are counted as an editor does.
  EXPECT_EQ(log.Count("InstanceMobFilter.csv:6: there is no column"), 1) << log.All();
  EXPECT_EQ(log.Count("InstanceMobFilter.csv:7: the key 101 is taken"), 1);
  EXPECT_EQ(log.Count("InstanceMobFilter.csv:8: \"one\""), 1);
  EXPECT_EQ(filter.GetMobLvRange(999).max, 0);
  EXPECT_EQ(log.Count("mobFilterInfoDict id miss:999"), 1);

  MobFilterDataModel& picker = MobFilterDataModel::GetInstance();
  EXPECT_FALSE(picker.IsDataReady(101));
  picker.PrepareLevelMobsData(101);
  EXPECT_TRUE(picker.IsDataReady(101));
  ASSERT_EQ(picker.mobDataList.size(), 2u);
  EXPECT_EQ(picker.mobDataList[0].mobName, "Bat");  // by id
  EXPECT_EQ(picker.mobDataList[0].currLv, 5);
  EXPECT_TRUE(picker.IsMobInFilter("mob_slime"));
  EXPECT_FALSE(picker.IsAnyMobSelected());

  EXPECT_EQ(DataQuery().GetLevelMobDataList("3001,,x,3009", {}).size(), 1u);
  EXPECT_EQ(log.Count("不存在于怪物表中,ID=3009"), 1);
}

TEST_F(DesignerTables, ALevelIsChosenBySetAndPlace) {
  UseTables({{"InstanceSet", "ID,instance_set_type\n1,1\n2,2\n"},
             {"Instance",
              "ID,instance_set_attached,instance_type,instance_mob_config\n"
              "11,1,2,first\n12,1,2,second\n21,2,5,third\n"}});
  Ship(Config::GetLevelJsonOutputFilePath("first"), "{}");
  engine::Files::Write(*Config::GetSavedLevelJsonFilePath("second"), "{}");

  SelectLevelDataModel& model = SelectLevelDataModel::GetInstance();
  EXPECT_FALSE(model.isSelectedLevelValid());
  model.currLevelDetailIdx = 2;
  EXPECT_EQ(model.currLevelDetailID(), -1);  // the set has two
  model.currLevelDetailIdx = 1;
  EXPECT_EQ(model.currLevelDetailID(), 12);
  EXPECT_TRUE(model.isSelectedLevelJsonFileExist());  // saved by the editor

  model.currLevelSetIdx = 1;
  ASSERT_EQ(model.getCurrLevelDetailDataList()->size(), 1u);
  EXPECT_EQ(model.currLevelDetailIdx, -1);
  EXPECT_EQ(model.lastLevelDetailIdx, 1);
  model.currLevelDetailIdx = 0;
  model.getCurrLevelDetailDataList();
  EXPECT_EQ(model.getCurrLevelDetialAttachedName(), "third");
  EXPECT_EQ(model.currLevelDetailDataRow()->get(2), "");

  EXPECT_FALSE(model.SelectLevel(99));
  EXPECT_TRUE(model.SelectLevel(11));
  EXPECT_EQ(model.currLevelSetID(), 1);
  EXPECT_EQ(model.currLevelDetailDataRow()->get(2), "存在");
  model.RefreshData();
  EXPECT_FALSE(model.isSelectedLevelValid());
}

TEST_F(DesignerTables, ASavedLevelComesBeforeTheShippedOneAndNamesCannotLeaveTheFolder) {
  EXPECT_FALSE(Config::FindLevelJsonFile("a"));
  Ship(Config::GetLevelJsonOutputFilePath("a"), "{}");
  EXPECT_EQ(Config::FindLevelJsonFile("a"), Config::GetLevelJsonOutputFilePath("a"));
  engine::Files::Write(*Config::GetSavedLevelJsonFilePath("a"), "{}");
  EXPECT_EQ(Config::FindLevelJsonFile("a"), Config::GetSavedLevelJsonFilePath("a"));
  for (const char* name : {"", "../../../a"}) EXPECT_FALSE(Config::GetSavedLevelJsonFilePath(name)) << name;
}

TEST_F(DesignerTables, ScenesHaveTheirPictures) {
  Ship(Config::SceneNameFilePath(), "garden\r\n\r\n cave \r\n");
  Ship(Config::GetSceneJpgImgFilePath("garden"), engine::Image::Black(40, 20).Jpeg(90));
  SceneInfo& scenes = SceneInfo::GetInstance();
  EXPECT_THAT(scenes.sceneNames, ElementsAre("garden", "", "cave"));
  EXPECT_EQ(scenes.currTexture->Width(), 40);
  scenes.sceneNameIndex = 2;  // without a picture
  scenes.RefreshTextureImg();
  EXPECT_EQ(scenes.currTexture->Width(), SceneInfo::imgWidth);
  scenes.SetCurrSceneImg(1);
  EXPECT_EQ(log.Count("相关图片尚未设置"), 1);
  scenes.SetCurrSceneImg(3);
  EXPECT_EQ(log.Count(" 传入的Index 不合法"), 1);
}

TEST(ShippedDesignerTables, AreReadWithoutAnError) {
  engine::World world;
  engine::TestLog log;
  SelectLevelDataModel& model = SelectLevelDataModel::GetInstance();
  ASSERT_TRUE(model.SelectLevel(3110002002));
  EXPECT_TRUE(model.isSelectedLevelJsonFileExist());
  EXPECT_EQ(model.dataProvider.GetLevelMobDataList(3110002002).size(), 3u);
  for (const auto& [set, levels] : model.levelDetailDataMap) {
    for (const LevelDetailDataRow& level : levels) EXPECT_TRUE(level.isJsonFileExist) << level.id;
  }
  EXPECT_EQ(SceneInfo::GetInstance().currSceneName(), "level_garden");
  SceneInfo::GetInstance().sceneNames = {"WorkShopScene"};
  EXPECT_EQ(SceneInfo::GetInstance().currSceneName(), "WorkShopScene4RunTest");
  EXPECT_EQ(log.Count("skipped") + log.Count("没找到") + log.Count("异常"), 0) << log.All();
}

TEST(ServantAblitySetting, CombinesItsEquipment) {
  EXPECT_EQ((ServantAblitySetting{.eqList = {true, false, true, false, false, true}}).GetCombinedEquips(), 37);
}

// Placed monsters

class MobDesignStatTest : public testing::Test {
 protected:
  Ref<MonsterAttr> Place(const char* object, const std::string& name, int kind = 1, int id = 31) {
    const Ref<MonsterAttr> monster = SceneObject::Create(object)->Add<MonsterAttr>();
    monster->mName = name;
    monster->mobTypeID = kind;
    monster->id = id;
    return monster;
  }
  engine::World world;
  MobDesignStat& stat = MobDesignStat::GetInstance();
};

TEST_F(MobDesignStatTest, TriggerNamesAreUnique) {
  struct {
    const char* object;
    const char* name;
    const char* result;
  } cases[] = {{"goblin", "goblin#001", "goblin#001"},
               {"goblin (2)", "goblin#001", "goblin#000"},
               {"goblin(3)", "goblin#1", "goblin#002"},
               {"goblin", "abc", "abc"},
               {"goblin", "", "goblin#003"},
               {"goblin", "怪#一二三", "怪#一二三"}};
  std::vector<Ref<MonsterAttr>> placed;
  for (const auto& [object, name, result] : cases) {
    placed.push_back(Place(object, name));
    stat.MobName4Trigger_CheckMonsterNames(placed.back());
    EXPECT_EQ(placed.back()->mName, result);
    EXPECT_EQ(stat.MobName4Trigger_GetMonsterAttrByName(result), placed.back());
  }
  // The name of a monster that is gone is free again.
  engine::DestroyNow(placed[0]->Owner());
  EXPECT_EQ(stat.MobName4Trigger_GetAllNames().size(), 5u);
  const Ref<MonsterAttr> next = Place("goblin", "goblin#001");
  stat.MobName4Trigger_CheckMonsterNames(next);
  EXPECT_EQ(next->mName, "goblin#001");
}

TEST_F(MobDesignStatTest, CountsByKindAndTellsWhatIsTooMuch) {
  EXPECT_FALSE(stat.IsBossValid());
  for (int id = 1; id <= 17; ++id) {
    EXPECT_EQ(stat.IsEliteValid(), id <= 17) << id;  // there are id - 1 kinds
    stat.AddValid(Place("mob", "", 2, id));
  }
  EXPECT_FALSE(stat.IsEliteValid());
  const Ref<MonsterAttr> boss = Place("mob", "", 3);
  stat.AddValid(boss);
  stat.AddValid(Place("mob", "", 3));
  EXPECT_FALSE(stat.IsBossValid());
  stat.ChangeMobType(boss, 3, 1);
  EXPECT_TRUE(stat.IsBossValid());
  EXPECT_EQ(stat.Count(), 19);
  EXPECT_EQ(stat.MonsterStatics().back().ID, "31_0");
  EXPECT_EQ(stat.MonsterStatics().back().list.size(), 2u);

  EXPECT_TRUE(stat.IsMobWithinValidNode());
  stat.AddInvalid(boss);
  EXPECT_EQ(stat.GetFirstInvalidMobName(), "mob");
  stat.Clear();
  EXPECT_EQ(stat.Count(), 0);
  EXPECT_FALSE(stat.MobName4Trigger_GetAllNames().empty());
}

}  // namespace
}  // namespace Tolvane::LevelDesign
