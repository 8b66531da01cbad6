#include <gmock/gmock.h>
#include <imgui/imgui.h>

#include <nlohmann/json.hpp>

#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/ZoneState.h"
#include "engine/devgui/DevGui.h"
#include "engine/input/Screen.h"
#include "support/SampleBattle.h"
#include "support/TestLog.h"
#include "tools/debug/windows/DebugScene.h"
#include "tools/debug/windows/GUIPlus.h"

namespace Tolvane {
namespace {

using GUIPlus = DebugTools::GUIPlus;
using testing::ElementsAre;

std::vector<float> Numbers(const engine::Rect& rect) { return {rect.x, rect.y, rect.width, rect.height}; }

TEST(GUIPlus, WindowsTakeAShareOfTheScreen) {
  engine::World world;
  engine::Screen::Set(1920, 1080);
  EXPECT_FLOAT_EQ(GUIPlus::GUI_OVERALL_SCALE(), 1.92f);
  EXPECT_THAT(Numbers(GUIPlus::GUI_WindowRect()), testing::Pointwise(testing::FloatEq(), {10, 120, 768, 864}));
  GUIPlus::refreshScale();
  EXPECT_FLOAT_EQ(GUIPlus::GUI_OVERALL_SCALE(), 1.68f);
  EXPECT_THAT(Numbers(GUIPlus::GUI_WindowRect()), testing::Pointwise(testing::FloatEq(), {10, 10, 672, 756}));
}

TEST(GUIPlus, ADropDownListOpensOnAClickAndTakesOneEntry) {
  engine::World world;
  GUIPlus::DropDownList list("Buff", {"first", "second", "third"}, 100, 20);
  int chosen = -1;
  ImVec2 button, second;
  const Delegate<void()> draw = [&] {
    GUIPlus::BeginWindow("Test", 1);
    const ImVec2 corner = ImGui::GetCursorScreenPos();
    const float scale = GUIPlus::GUI_OVERALL_SCALE();
    chosen = list.DrawField();
    button = ImVec2(corner.x + 170 * scale, corner.y + 10 * scale);
    second = ImVec2(corner.x + 150 * scale, corner.y + 55 * scale);
    list.DrawList();
    ImGui::End();
  };
  engine::DevGui::OnDraw() += draw;
  const auto picture = [&] { world.Step(1 / 30.0, true); };
  const auto click = [&](ImVec2 place) {
    for (const bool isDown : {false, true, false}) {
      ImGui::GetIO().MousePos = place;
      ImGui::GetIO().MouseDown[0] = isDown;
      picture();
    }
    picture();
  };
  picture();
  picture();
  click(button);
  click(button);
  click(second);
  EXPECT_EQ(chosen, 0) << "it has been closed again";
  click(button);
  click(second);
  EXPECT_EQ(chosen, 1);
}

TEST(CSVModel, ReadsRowsUpToALineThatBeginsWithAComma) {
  engine::World world;
  DebugTools::CSVModel& table = DebugTools::CSVModel::GetInstance();
  const std::vector<std::string> header = {"ID,kind,ID", "int,int,int", "a,b,c"};
  const auto with = [&](std::vector<std::string> rows) {
    rows.insert(rows.begin(), header.begin(), header.end());
    return rows;
  };
  table.SetData(with({"1, 2,3,left out", "4", ",,", "5,6,7"}));
  EXPECT_EQ(table.GetLineCount(), 2);
  EXPECT_EQ(table.GetData(1, 0), " 2");
  EXPECT_EQ(table.GetData(2, 1), "");
  EXPECT_EQ(table.GetData(0, 2), "");
  EXPECT_EQ(table.GetCollIdxByName("ID"), 0);
  EXPECT_EQ(table.GetCollIdxByName("id"), -1);
  EXPECT_EQ(table.GetCollIdxByName(""), -1);
  for (const auto& rows : {std::vector<std::string>{}, {",,"}, {"1,2,3"}}) {
    table.SetData(with(rows));
    EXPECT_EQ(table.GetLineCount(), 0);
  }
  table.SetData({"ID"});
  EXPECT_EQ(table.GetCollIdxByName("ID"), 0);
}

TEST(DebugTools, SpawnsAMonsterIntoARunningBattle) {
  SampleBattle battle;
  const Ref<DebugTools> tools = SceneObject::Create("tools")->Add<DebugTools>();
  tools->Owner()->KeepAcrossScenes();
  ASSERT_FALSE(tools->MonsterSelectData.empty());
  battle.Start();
  battle.EnterZone(0);
  ASSERT_TRUE(battle.StepUntil([&] { return !battle.Enemies().empty(); }));
  const size_t before = battle.Enemies().size();

  using Mirel::Level::BattleFieldManager;
  const auto* wave = BattleFieldManager::GetInstance().GetZoneInBattle()->currWaveInBattle();
  ASSERT_TRUE(wave);
  const auto& placement = wave->monsters.front();
  tools->GUI_MOB_selectedRank = placement.MobType() - 1;
  tools->GUI_MOB_levelText = placement.statID.substr(placement.statID.rfind('-') + 1);
  tools->DoCheckAndSpawn({.id = placement.MobId()});
  battle.Steps(2);
  EXPECT_EQ(battle.Enemies().size(), before + 1);

  tools->DoSpawnMonsterDataFromWeb({{"Mobs", {{{"M", {std::to_string(placement.MobId()), placement.opName}}}}}});
  battle.Steps(2);
  EXPECT_EQ(battle.Enemies().size(), before + 2);

  tools->GUI_MOB_levelText = "many";
  tools->DoCheckAndSpawn({.id = placement.MobId()});
  for (const char* odd : {"{}", "[]", R"({"Mobs": []})", R"({"Mobs": [{"M": ["x", 1]}]})"})
    tools->DoSpawnMonsterDataFromWeb(DebugTools::Json::parse(odd));
  battle.Steps(2);
  EXPECT_EQ(battle.Enemies().size(), before + 2);
}

TEST(DebugTools, ARefusalHasNoData) {
  engine::World world;
  EXPECT_EQ(DebugTools::GetNoErrorData(R"({"ErrCode": "", "Content": {"Content": "{\"Mobs\": []}"}})"),
            DebugTools::Json::parse(R"({"Mobs": []})"));
  for (const char* refusal : {R"({"ErrCode": "E5", "Content": {"Content": "{}"}})", "{}", "[]", "no JSON"})
    EXPECT_FALSE(DebugTools::GetNoErrorData(refusal)) << refusal;
}

TEST(DebugScene, HidesAGroupAndShowsItAgainInEachScene) {
  engine::World world;
  const Ref<SceneObject> interface = SceneObject::Create("UI Root (3D)");
  const Ref<DebugScene> scene = SceneObject::Create("scene")->Add<DebugScene>();
  constexpr int kInterfaceParts = 4;
  for (int visit = 0; visit < 2; ++visit) {
    const Ref<SceneObject> chat = SceneObject::Create("UIChat", interface);
    scene->Toggle(kInterfaceParts);
    EXPECT_FALSE(chat->ActiveSelf());
    scene->Toggle(kInterfaceParts);
    EXPECT_TRUE(chat->ActiveSelf());
    scene->Toggle(kInterfaceParts);
    engine::DestroyNow(chat);  // the scene ends with it hidden
  }
}

}  // namespace
}  // namespace Tolvane
