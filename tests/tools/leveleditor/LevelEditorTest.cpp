#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "support/DevWindow.h"
#include "support/Road.h"
#include "support/SampleBattle.h"
#include "tools/leveleditor/FileTool.h"
#include "tools/leveleditor/HierarchyTool.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/LevelEditorWindow.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/MobDesignStat.h"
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
  void PlaceBat(const Node& wave) {
    Press("tabs/Monsters");
    MobFilterDataModel& picker = MobFilterDataModel::GetInstance();
    std::ranges::find(picker.mobDataList, "mob_bat", &MobDataRow::modelName)->isSelected = true;
    Press("Monsters", "Place as enemies");
    const Node bat = Find("/LevelLayer/EnemyLayer/mob_bat");
    EXPECT_TRUE(workshop->MoveNode(bat, wave));
    bat->SetPosition({-13, 0, -2});
  }
  static std::string SavedLevel() {
    return engine::Files::Read(*LevelDesignConfig::GetSavedLevelJsonFilePath("LevelWarden")).value_or("");
  }

  Ref<LevelWorkshop> workshop;
  Ref<LevelEditorWindow> window;
};

Ref<unit::MonsterEntity> FindEnemy(const std::string& name) {
  for (const auto& monster : EntityPool::GetInstance().GetAllMonsterEntity()) {
    if (monster && !monster->isDead() && monster->bornInfo.givenName == name) return monster;
  }
  return nullptr;
}

TEST(LevelEditor, ADesignerMeetsInBattleWhatHeHasChanged) {
  Designer designer;
  designer.Open(kLevel);
  designer.Select("/LevelLayer/EnemyLayer/Area0/Z0/Waves/Wave0/mob_slime")->SetPosition({-12.5f, 0, 2});
  designer.Press("Add", "Add a wave");
  const Node wave = designer.window->selected;
  wave->SetSiblingIndex(1);
  designer.PlaceBat(wave);
  designer.Press("Fight");

  // He has pressed it too early.
  designer.WaitFor("Choose your team");
  designer.Tap("switches/editor");
  ASSERT_TRUE(designer.WaitUntil([] { return bool(engine::FindFirst<LevelWorkshop>()); }, "the editor", 40));
  ASSERT_TRUE(Find("/LevelLayer/EnemyLayer/Area0/Z0/Waves/Wave1/mob_bat"));
  designer.Press("Fight");

  designer.WaitFor("Choose your team");
  Road::PickTeam(designer);
  designer.Tap("right/fight");
  Ref<unit::MonsterEntity> slime;
  ASSERT_TRUE(designer.WaitUntil([&] { return bool(slime = FindEnemy("Slime 1")); }, "the first wave", 40));
  EXPECT_NEAR(slime->Owner()->Position().x, -12.5f, 0.1f);
  const auto clearsTheWay = [] {
    if (FindEnemy("mob_bat#000")) return true;
    for (const auto& enemy : EntityPool::GetInstance().GetAllEnemies()) enemy->ExecKillMe();
    return false;
  };
  EXPECT_TRUE(designer.WaitUntil(clearsTheWay, "the added wave", 20));

  designer.Back();
  designer.Tap("Confirm");
  ASSERT_TRUE(designer.WaitUntil([] { return bool(engine::FindFirst<LevelWorkshop>()); }, "the editor", 40));
  EXPECT_EQ(engine::FindFirst<LevelWorkshop>()->levelID, kLevel);
  designer.Press("Monsters", "Limit levels");
  EXPECT_GT(Find("/LevelLayer/EnemyLayer")->Get<EnemyAttr>()->lvMax, 1) << "the level's own range";
}

// Builds a level of one zone from nothing. Returns the file.
std::string BuildLevel() {
  Designer designer;
  designer.Open(kLevel);
  designer.Press("New");
  for (const char* zone : {"Z1", "Z2", "Z3"}) designer.workshop->DeleteNode(Find(zone));
  for (const char* wave : {"Wave1", "Wave2"}) designer.workshop->DeleteNode(Find(wave));
  designer.Select("/LevelLayer/EnemyLayer/Area1/Z0");
  const Node trigger = designer.workshop->PlacePart(LevelPart::Trigger, "ColliderTrigger", designer.window->selected);
  trigger->SetPosition({-15, 0, 0});
  trigger->SetEulerAngles({0, 90, 0});  // across the way
  designer.Press("Add", "Add an entry");
  designer.window->selected->SetPosition({-18.5f, 0, 0});
  designer.PlaceBat(Find("Wave0"));
  designer.Press("Save");
  return designer.SavedLevel();
}

TEST(LevelEditor, ANewLevelCanBeWon) {
  const std::string file = BuildLevel();
  SampleBattle battle;
  battle.UseLevel(file);
  battle.ChooseStory(kLevel);
  battle.Start();
  battle.Win();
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

TEST(LevelEditor, SavesNoLevelThatWouldLoseSomebody) {
  Designer designer;
  designer.Open(kLevel);
  designer.Press("Save");
  const std::string whole = designer.SavedLevel();
  LevelWorkshop& workshop = *designer.workshop;
  const Node zone = Find("/LevelLayer/EnemyLayer/Area0/Z0"), wave = Find("/LevelLayer/EnemyLayer/Area0/Z0/Waves/Wave0");
  const Node slime = wave->FindChild("mob_slime"), trigger = zone->FindChild("Triggers")->Child(0);
  EXPECT_FALSE(workshop.MoveNode(slime, zone->FindChild("Triggers")));
  EXPECT_FALSE(workshop.MoveNode(trigger, zone->FindChild("Walls")));
  slime->SetParent(Find("/LevelLayer/EnemyLayer"));  // where a new monster stands
  EXPECT_FALSE(workshop.SaveLevel());
  EXPECT_EQ(workshop.message, "Not saved: mob_slime must stand in a wave");
  EXPECT_TRUE(workshop.MoveNode(slime, wave));
  HierarchyTool::GetInstance().AppendWaves(zone, 1);
  EXPECT_FALSE(workshop.SaveLevel());
  EXPECT_EQ(workshop.message, "Not saved: Z0 has Waves twice");
  EXPECT_EQ(designer.SavedLevel(), whole);

  const std::string file = *LevelDesignConfig::GetSavedLevelJsonFilePath("LevelWarden");
  const std::string strange = engine::Text::Replace(whole, "\"mob_warden\"", "\"mob_dragon\"");
  ASSERT_TRUE(engine::Files::Write(file, strange));
  designer.Expect("mob_dragon");
  designer.Open(kLevel);
  designer.Press("Save");
  EXPECT_THAT(designer.workshop->message, testing::HasSubstr("mob_dragon"));
  EXPECT_EQ(designer.SavedLevel(), strange);
}

TEST(LevelEditor, ANewLevelHasNothingOfTheOneBefore) {
  Designer designer;
  designer.Open(kLevel);
  designer.workshop->PlacePart(LevelPart::Item, "lantern", nullptr);
  designer.Press("Monsters", "Count");
  designer.Press("New");
  EXPECT_EQ(MobDesignStat::GetInstance().Count(), 0);
  for (const char* layer : {"ItemLayer", "NPCLayer", "InteractiveObjLayer"})
    EXPECT_EQ(HierarchyTool::GetInstance().SearchLevelLayer(layer)->ChildCount(), 0) << layer;

  const Ref<EnemyAttr> enemies = Find("/LevelLayer/EnemyLayer")->Get<EnemyAttr>();
  enemies->lvMin = 7;
  enemies->lvMax = 9;
  designer.Press("Add", "Add areas");
  EXPECT_EQ(enemies->lvMin, 7);
  EXPECT_EQ(enemies->lvMax, 9);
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

  // What the file has no room for is not offered.
  using testing::Contains, testing::Not;
  EXPECT_THAT(LevelWorkshop::TemplatesOf(LevelPart::Wall), Not(Contains("barrier_after")));
  EXPECT_THAT(LevelWorkshop::TemplatesOf(LevelPart::Trigger), Not(Contains("ColliderTrigger_camera")));
}

TEST(LevelEditor, SeparatorsEndTheGroupsThatABossCalls) {
  Designer designer;
  designer.Open(kLevel);
  LevelWorkshop& workshop = *designer.workshop;
  const Node wave = Find("BossSkillWave0");  // two slimes, a separator and a bat
  const Node bat = wave->FindChild("mob_bat");
  const auto endGroup = [&] {
    designer.window->selected = wave->Child(0);
    designer.Press("Add", "End the group");
  };
  const std::pair<std::function<void()>, const char*> steps[] = {
      {[] {}, "False,1"},
      {[&] { workshop.DeleteNode(wave->Child(0)); }, "False,0"},
      {[&] { workshop.MoveNode(bat, Find("SubWave0")); }, "False"},
      {[&] { workshop.MoveNode(bat, wave); }, "False,0"},
      {[&] { workshop.DeleteNode(wave->FindChild("------")); }, "False"},
      {endGroup, "False,0"},
  };
  for (const auto& [change, groups] : steps) {
    change();
    designer.Press("Save");
    EXPECT_THAT(designer.SavedLevel(), testing::HasSubstr(fmt::format(R"("param": "{}")", groups)));
  }
}

TEST(LevelEditor, CountingGivesNoNameTwice) {
  Designer designer;
  designer.Open(kLevel);
  designer.PlaceBat(Find("BossSkillWave0"));
  designer.Press("Save");
  designer.Open(kLevel);
  designer.Press("Monsters", "Count");
  std::set<std::string> names;
  for (const auto& monster : FileTool::GetIORootNode()->GetAllInChildren<MonsterAttr>(true))
    EXPECT_TRUE(names.insert(monster->mName).second) << monster->mName;
}

TEST(LevelEditor, TriggersFollowAMonstersNewName) {
  Designer designer;
  designer.Open(3110002001);  // won by the death of the "Slime king" and the "Bell"
  designer.Press("Monsters", "Count");
  const Ref<MonsterAttr> king = Find("/LevelLayer/EnemyLayer/Area0/Z0/Waves/Wave0/mob_slime")->Get<MonsterAttr>();
  EXPECT_EQ(king->mName, "mob_slime#000");
  EXPECT_EQ(designer.workshop->questInfo.Triggers->front().param[1], "mob_slime#000,mob_bell#000");
}

}  // namespace
}  // namespace Tolvane::LevelDesign
