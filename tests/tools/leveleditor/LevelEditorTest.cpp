#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/levels/PlayModeMngr.h"
#include "battle/units/MonsterEntity.h"
#include "engine/files/Files.h"
#include "engine/ui/PopupList.h"
#include "support/DevWindow.h"
#include "support/SampleBattle.h"
#include "tools/debug/battle/DebugBattle.h"
#include "tools/leveleditor/FileTool.h"
#include "tools/leveleditor/HierarchyTool.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/LevelEditorWindow.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/MobFilterDataModel.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"

namespace Tolvane::LevelDesign {
namespace {

using engine::Find;
using Node = Ref<SceneObject>;

constexpr int64_t kLevel = 3110002002;

// The scene "WorkShopScene", as the first one of a developer's program.
struct Designer : Player {
  Designer() : Player({.scene = "WorkShopScene", .developer = true}) {
    Expect("触发器标识不合法，重新命名");  // a new monster gets its name
    WaitUntil([] { return bool(FileTool::GetIORootNode()); }, "the first level");
    workshop = engine::FindFirst<LevelWorkshop>();
    window = engine::FindFirst<LevelEditorWindow>();
  }
  void Press(const std::string& button) { DevWindow(*this, "Level editor").Press(button); }
  void Press(const std::string& tab, const std::string& button) {
    Press("tabs/" + tab);
    DevWindow(*this, "Level editor/" + tab).Press(button);
  }
  void Open(int64_t level) {
    ASSERT_TRUE(SelectLevelDataModel::GetInstance().SelectLevel(level));
    Press("Open");
    ASSERT_EQ(workshop->levelID, level) << workshop->message;
  }
  Node Select(const char* path) { return window->selected = Find(path); }

  Ref<LevelWorkshop> workshop;
  Ref<LevelEditorWindow> window;
};

// Moves a slime, and adds a wave with one bat. Returns the file.
std::string ChangeLevel() {
  Designer designer;
  designer.Open(kLevel);
  designer.Select("/LevelLayer/EnemyLayer/Area0/Z0/Waves/Wave0/mob_slime")->SetPosition({-12.5f, 0, 2});
  designer.Press("Add", "Add a wave");
  const Node wave = designer.window->selected;
  wave->SetSiblingIndex(1);

  designer.Press("tabs/Monsters");
  MobFilterDataModel& picker = MobFilterDataModel::GetInstance();
  std::ranges::find(picker.mobDataList, "mob_bat", &MobDataRow::modelName)->isSelected = true;
  designer.Press("Monsters", "Place as enemies");
  const Node bat = Find("/LevelLayer/EnemyLayer/mob_bat");
  EXPECT_TRUE(designer.workshop->MoveNode(bat, wave));
  bat->SetPosition({-13, 0, -2});

  designer.Press("Save");
  return engine::Files::Read(*LevelDesignConfig::GetSavedLevelJsonFilePath("LevelWarden")).value_or("");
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
  designer.Press("New");
  const Node waves = Find("/LevelLayer/EnemyLayer/Area1/Z2/Waves");
  const Node stray = SceneObject::Create("SubWave0", waves);
  designer.Press("Save");
  EXPECT_EQ(workshop.message, "Z2中存在不合法的节点SubWave0，关卡不能导出!!");
  EXPECT_FALSE(workshop.MoveNode(waves, stray));
  workshop.DeleteNode(stray);
  EXPECT_TRUE(workshop.SaveLevel()) << workshop.message;
  workshop.DeleteNode(FileTool::GetIORootNode());
  EXPECT_FALSE(workshop.SaveLevel());
  EXPECT_EQ(workshop.message, "There is no level to save");
}

TEST(LevelEditor, APartGoesWhereTheFileLooksForIt) {
  Designer designer;
  const Node zone = Find("/LevelLayer/EnemyLayer/Area0/Z1");
  struct {
    LevelPart kind;
    const char* name;
    const char* group;
  } cases[] = {{LevelPart::Wall, "barrier", "Walls"},
               {LevelPart::Trigger, "ColliderTrigger", "Triggers"},
               {LevelPart::Trigger, "NavMarker", "Z1"},
               {LevelPart::Item, "lantern", "ItemLayer"},
               {LevelPart::JumpPoint, "", "InteractiveObjLayer"},
               {LevelPart::CameraTurn, "", "InteractiveObjLayer"}};
  for (const auto& [kind, name, group] : cases) {
    const std::vector<std::string> templates = LevelWorkshop::TemplatesOf(kind);
    EXPECT_TRUE(*name == 0 || std::ranges::count(templates, name) == 1) << name;
    const Node part = designer.workshop->PlacePart(kind, name, zone->FindChild("Waves"));
    ASSERT_TRUE(part) << group;
    EXPECT_EQ(part->Parent()->Name(), group);
  }
  EXPECT_FALSE(designer.workshop->PlacePart(LevelPart::Wall, "barrier", nullptr));
}

TEST(LevelEditor, TriggersFollowAMonstersNewName) {
  Designer designer;
  designer.Open(3110002001);  // won by the death of the "Slime king"
  designer.Press("Monsters", "Count");
  const Ref<MonsterAttr> king = Find("/LevelLayer/EnemyLayer/Area0/Z0/Waves/Wave0/mob_slime")->Get<MonsterAttr>();
  EXPECT_EQ(king->mName, "mob_slime#000");
  EXPECT_EQ(designer.workshop->questInfo.Triggers->front().param[1], "mob_slime#000");
}

TEST(LevelEditor, FightingSavesAndTurnsToTheLocalFile) {
  Designer designer;
  designer.Open(kLevel);
  designer.Press("Fight");
  EXPECT_TRUE(Mirel::Playmode::PlayModeDebugHooks::Instance().isUseLocalInstJson);
  designer.WaitFor("Choose your team");
  EXPECT_EQ(engine::FindFirst<DebugBattle>()->levelDetailPL->Data().As<int64_t>(), kLevel);
  EXPECT_EQ(LevelDesignConfig::FindLevelJsonFile("LevelWarden"),
            LevelDesignConfig::GetSavedLevelJsonFilePath("LevelWarden"));
}

}  // namespace
}  // namespace Tolvane::LevelDesign
