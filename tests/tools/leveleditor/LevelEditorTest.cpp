#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/levels/PlayModeMngr.h"
#include "battle/units/MonsterEntity.h"
#include "engine/files/Files.h"
#include "support/Player.h"
#include "support/SampleBattle.h"
#include "tools/leveleditor/FileTool.h"
#include "tools/leveleditor/HierarchyTool.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/LevelWorkshop.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/MobFilterDataModel.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"

namespace Tolvane::LevelDesign {
namespace {

using engine::Find;
using Node = Ref<SceneObject>;

constexpr int64_t kLevel = 3110002002;
constexpr const char* kFirstZone = "/LevelLayer/EnemyLayer/Area0/Z0";

// The scene "WorkShopScene", as the first one of a developer's program.
struct Designer : Player {
  Designer() : Player({.scene = "WorkShopScene", .developer = true}) {
    Expect("触发器标识不合法，重新命名");  // a new monster gets its name
    WaitUntil([] { return bool(engine::FindFirst<LevelWorkshop>()); }, "the workshop");
    workshop = engine::FindFirst<LevelWorkshop>();
  }
  bool Open(int64_t level) { return SelectLevelDataModel::GetInstance().SelectLevel(level) && workshop->OpenLevel(); }
  Ref<SceneObject> PlaceBat(const Node& wave) {
    MobFilterDataModel& picker = MobFilterDataModel::GetInstance();
    picker.PrepareLevelMobsData(workshop->levelID);
    std::ranges::find(picker.mobDataList, "mob_bat", &MobDataRow::modelName)->isSelected = true;
    workshop->LoadMarkedMonsters(false);
    const Node bat = Find("/LevelLayer/EnemyLayer/mob_bat");
    EXPECT_TRUE(workshop->MoveNode(bat, wave));
    return bat;
  }

  Ref<LevelWorkshop> workshop;
};

// Moves a slime, and adds a wave with one bat. Returns the file.
std::string ChangeLevel() {
  Designer designer;
  EXPECT_TRUE(designer.Open(kLevel)) << designer.workshop->message;
  const Node waves = Find(kFirstZone)->FindChild("Waves");
  waves->FindChild("Wave0/mob_slime")->SetPosition({-12.5f, 0, 2});
  const Node wave = HierarchyTool::GetInstance().AppendWave(waves);
  designer.PlaceBat(wave)->SetPosition({-13, 0, -2});
  wave->SetSiblingIndex(1);
  designer.Wait(1);
  EXPECT_TRUE(designer.workshop->SaveLevel()) << designer.workshop->message;
  return engine::Files::Read(*LevelDesignConfig::FindLevelJsonFile("LevelWarden")).value_or("");
}

TEST(LevelEditor, ADesignerMeetsInBattleWhatHeHasChanged) {
  const std::string file = ChangeLevel();
  SampleBattle battle;
  battle.UseLevel(file);
  battle.ChooseStory(kLevel);
  battle.Start();  // in the first zone
  ASSERT_TRUE(battle.StepUntil([&] { return battle.Enemies().size() == 4; }));
  EXPECT_EQ(battle.Find("Slime 1")->Owner()->Position().x, -12.5f);
  battle.KillEnemies();
  ASSERT_TRUE(battle.StepUntil([&] { return !battle.Enemies().empty(); }));
  EXPECT_THAT(battle.EnemyNames(), testing::ElementsAre("mob_bat#000"));
}

TEST(LevelEditor, SaysWhyItDoesNotSave) {
  Designer designer;
  LevelWorkshop& workshop = *designer.workshop;
  EXPECT_FALSE(workshop.NewLevel());
  EXPECT_FALSE(workshop.SaveLevel());
  EXPECT_EQ(workshop.message, "There is no level to save");

  SelectLevelDataModel::GetInstance().SelectLevel(kLevel);
  ASSERT_TRUE(workshop.NewLevel());
  const Node waves = Find("/LevelLayer/EnemyLayer/Area1/Z2/Waves");
  const Node stray = SceneObject::Create("SubWave0", waves);
  EXPECT_FALSE(workshop.SaveLevel());
  EXPECT_EQ(workshop.message, "Z2中存在不合法的节点SubWave0，关卡不能导出!!");
  EXPECT_FALSE(workshop.MoveNode(waves, stray));
  workshop.DeleteNode(stray);
  EXPECT_TRUE(workshop.SaveLevel()) << workshop.message;
}

TEST(LevelEditor, TriggersFollowAMonstersNewName) {
  Designer designer;
  ASSERT_TRUE(designer.Open(3110002001));  // won by the death of the "Slime king"
  designer.workshop->CountMonsters();
  const Ref<MonsterAttr> king = Find(kFirstZone)->FindChild("Waves/Wave0/mob_slime")->Get<MonsterAttr>();
  EXPECT_EQ(king->mName, "mob_slime#000");
  EXPECT_EQ(designer.workshop->questInfo.Triggers->front().param[1], "mob_slime#000");
}

TEST(LevelEditor, FightingSavesAndTurnsToTheLocalFile) {
  Designer designer;
  designer.Expect("debugforbattle");
  designer.Expect("DebugForBattle");
  ASSERT_TRUE(designer.Open(kLevel));
  ASSERT_TRUE(designer.workshop->FightLevel());
  EXPECT_TRUE(Mirel::Playmode::PlayModeDebugHooks::Instance().isUseLocalInstJson);
  EXPECT_EQ(SelectLevelDataModel::GetInstance().levelToFight, kLevel);
  EXPECT_EQ(LevelDesignConfig::FindLevelJsonFile("LevelWarden"),
            LevelDesignConfig::GetSavedLevelJsonFilePath("LevelWarden"));
}

}  // namespace
}  // namespace Tolvane::LevelDesign
