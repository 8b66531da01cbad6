// The parts that developers place in their scenes by hand.
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "engine/http/Http.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/ui/PopupList.h"
#include "support/TestLog.h"
#include "support/TestTables.h"
#include "tools/debug/tests/BlockGizmo.h"
#include "tools/debug/tests/MapBoxCollider.h"
#include "tools/debug/tests/SceneTests.h"
#include "tools/debug/tests/ShowFPS.h"

namespace Tolvane {
namespace {

using engine::Input;
using engine::KeyCode;
using engine::TestLog;
using engine::World;
using testing::ElementsAre;

void Press(World& world, KeyCode key) {
  Input::Feed({.kind = engine::InputEvent::KeyDown, .key = key});
  world.Steps(1);
  Input::Feed({.kind = engine::InputEvent::KeyUp, .key = key});
  world.Steps(1);
}

// Eight cells in two rows, seen from above.
class MapBoxColliderTest : public testing::Test {
 protected:
  void SetUp() override {
    grid->boxColliderData.mapSizeX = 4;
    grid->boxColliderData.mapSizeY = 2;
    grid->boxColliderData.uvData.assign(8, {.allView = {4, 0}, .y = 5});
    const Ref<SceneObject> eye = SceneObject::Create("eye");
    eye->SetTag("MainCamera");
    eye->SetPosition({0, 10, 0});
    eye->SetEulerAngles({90, 0, 0});
    camera = eye->Add<engine::Camera>();
    world.Steps(1);
  }
  void Click(Vec3 place) { grid->Click(Vec2(camera->WorldToScreen(place))); }

  World world;
  Ref<MapBoxCollider> grid = SceneObject::Create("grid")->Add<MapBoxCollider>();
  Ref<engine::Camera> camera;
};

TEST_F(MapBoxColliderTest, CellsLieRowByRowAroundTheMiddle) {
  EXPECT_EQ(grid->GetPositionByIndex(5), Vec3(-0.5f, 0.5f, 0.5f));
  grid->Owner()->SetPosition({7, 0, 0});
  EXPECT_EQ(grid->GetPositionByIndex(-1), Vec3(7, 0, 0));
  EXPECT_EQ(grid->GetPositionByIndex(8), Vec3(7, 0, 0));
  EXPECT_EQ(grid->Shape()->vertices.size(), 32u);
  EXPECT_EQ(grid->Shape()->uv[3], Vec2(2.0f / 3));  // the far corner of tile 4
  EXPECT_EQ(grid->Owner()->Get<engine::BoxCollider>()->Size(), Vec3(4, 0.1f, 2));
}

TEST_F(MapBoxColliderTest, AClickSelectsACellAndShowsItsNextTile) {
  Click({1.9f, 0, 0.9f});
  EXPECT_EQ(grid->editorIndex, 7) << "the far edge belongs to the last cell";
  EXPECT_EQ(grid->Shape()->colors[28], Color(1, 0, 0, 1));
  EXPECT_EQ(grid->Shape()->colors[27], Color(1, 1, 1, 1));
  EXPECT_EQ(grid->boxColliderData.uvData[7].nowIndex, 1);
  Click({1.9f, 0, 0.9f});
  EXPECT_EQ(grid->boxColliderData.uvData[7].nowIndex, 1) << "there it stays";
  Click({50, 0, 0});
  EXPECT_EQ(grid->editorIndex, 7);
}

TEST_F(MapBoxColliderTest, ACellHoldsOneObject) {
  TestLog log;
  grid->objectData.objects = {{2, "sample/fountain"}, {2, "sample/walker"}, {3, "sample/nothing"}};
  grid->isDraw = true;
  world.Steps(1);
  EXPECT_EQ(log.Count("The same object in the collider index"), 1);
  ASSERT_EQ(grid->Owner()->ChildCount(), 1);
  EXPECT_EQ(grid->Owner()->Child(0)->Position(), grid->GetPositionByIndex(2));
}

TEST(DynamicColliderView, MarksTheBlocksAmongItsChildren) {
  using namespace Assets::Script::Mirel::Level::Map;
  const World world;
  const Ref<SceneObject> walls = SceneObject::Create("walls");
  const Ref<SceneObject> block = SceneObject::Create("block 1", walls), other = SceneObject::Create("door", walls);
  const Ref<SceneObject> inner = SceneObject::Create("block 2", other);
  const auto view = walls->Add<DynamicColliderView>();
  const auto marked = [&] {
    return std::vector<size_t>{block->GetAll<BlockGizmo>().size(), other->GetAll<BlockGizmo>().size(),
                               inner->GetAll<BlockGizmo>().size()};
  };
  view->enable = true;
  view->OnDrawGizmos();
  view->OnDrawGizmos();
  EXPECT_THAT(marked(), ElementsAre(1, 0, 0));
  view->enable = false;
  view->OnDrawGizmos();
  EXPECT_THAT(marked(), ElementsAre(0, 0, 0));
}

TEST(ShowFPS, MeasuresOverHalfASecond) {
  World world;
  const auto counter = SceneObject::Create("counter")->Add<ShowFPS>();
  counter->FPS = 60;
  world.Steps(1, 1 / 60.0);
  EXPECT_EQ(engine::Time::TargetRate(), 60);
  EXPECT_EQ(counter->Text(), "FPS:0.00");
  world.Steps(90, 1 / 60.0);
  EXPECT_THAT(counter->f_Fps, testing::DoubleNear(60, 2));
  engine::Time::SetScale(0);
  const std::string last = counter->Text();
  world.Steps(60, 1 / 20.0);
  EXPECT_EQ(counter->Text(), last);
}

TEST(SceneTests, TheAimScalesWithTheScreen) {
  World world;
  const auto aim = SceneObject::Create("test")->Add<testAim>();
  for (Ref<SceneObject>* part : {&aim->aimGo, &aim->targetGO, &aim->container3D}) *part = SceneObject::Create("part");
  aim->targetGO->Add<engine::BoxCollider>()->SetSize({40, 20, 1});
  aim->targetGO->SetPosition({1, 0, 0});
  world.Steps(1);
  EXPECT_NEAR(aim->container3D->LocalScale().x, 1, 1e-5);
  Press(world, KeyCode::A);
  EXPECT_NEAR(aim->aimGo->LocalPosition().x, 375 - 20, 0.01);
  EXPECT_NEAR(aim->aimGo->LocalPosition().y, 10, 0.01);
  engine::Screen::Set(2048, 1536);
  world.Steps(1);
  EXPECT_NEAR(aim->container3D->LocalScale().y, 0.7496, 1e-4);
}

TEST(SceneTests, TheTestLevelOpensOnceAfterThreeSeconds) {
  World world;
  TestLog log;
  SceneObject::Create("init")->Add<AppInit>();
  world.Steps(85);
  EXPECT_EQ(log.Count("scene open"), 0);
  world.Steps(120);
  EXPECT_EQ(log.Count("scene open"), 1);
}

TEST(SceneTests, TreesGoBackToTheirPool) {
  World world;
  TestLog log;
  const auto test = SceneObject::Create("trees")->Add<TestMain>();
  world.Steps(1);
  Press(world, KeyCode::A);
  EXPECT_TRUE(engine::Find("cube1"));
  EXPECT_EQ(test->count, 2);
  EXPECT_EQ(log.Count("cache :["), 2);
  Press(world, KeyCode::B);
  EXPECT_TRUE(engine::Find("cube2"));
  EXPECT_EQ(log.Count("after destroy :[end]"), 1);
}

TEST(SceneTests, AchievementsAreListedByTheirTexts) {
  World world;
  UseTables(
      {{"Achievement", "ID,achievement_desc\n1,71\n2,72"}, {"Dictionary", "ID,content_chinese\n71,Win\n72,Lose"}});
  const auto test = SceneObject::Create("achievements")->Add<TestServantClick>();
  test->PopupList = SceneObject::Create("list");
  const auto list = test->PopupList->Add<engine::PopupList>();
  world.Steps(1);
  EXPECT_THAT(list->Items(), ElementsAre("Win", "Lose"));
}

TEST(SceneTests, TheRobotRunsAndJumpsOncePerPress) {
  World world;
  const Ref<SceneObject> floor = SceneObject::Create("floor");
  floor->Add<engine::BoxCollider>()->SetSize({100, 1, 10});
  const Ref<SceneObject> robot = SceneObject::Create("robot");
  robot->SetPosition({0, 1.5f, 0});
  robot->Add<RobotControl>();
  world.Steps(3);
  const auto body = robot->Get<engine::Body>();
  Input::Feed({.kind = engine::InputEvent::KeyDown, .key = KeyCode::Space});
  world.Steps(1, 0.001);  // no step of the physics in this frame
  EXPECT_LE(body->velocity.y, 0);
  world.Steps(1);
  EXPECT_GT(body->velocity.y, 5);
  world.Steps(90);
  EXPECT_LT(robot->Position().y, 1.6f) << "a held key is no second jump";

  Input::Feed({.kind = engine::InputEvent::KeyDown, .key = KeyCode::Left});
  world.Steps(10);
  EXPECT_LT(robot->Position().x, -1);
  EXPECT_FALSE(robot->Get<Robot>()->FacesRight());
}

TEST(SceneTests, TheLoginTestNeedsItsOptionsAndHidesThePassword) {
  World world;
  TestLog log;
  std::vector<std::string> urls;
  engine::Http::Answer([&](const engine::HttpRequest& request) {
    urls.push_back(request.Url());
    return engine::HttpReply{.body = "welcome"};
  });
  SceneObject::Create("login")->Add<AGMF_Test>();
  Press(world, KeyCode::Space);
  EXPECT_THAT(urls, ElementsAre());
  engine::Options::Set("loginTestServer", "login.test");
  engine::Options::Set("loginTestName", "ann");
  engine::Options::Set("loginTestPassword", "135790");
  Press(world, KeyCode::Space);
  world.Steps(2);
  EXPECT_THAT(urls, ElementsAre("https://login.test/long-wisdom/services/v1/index/loginAndUserInfo"));
  EXPECT_EQ(log.Count("135790"), 0);
  EXPECT_EQ(log.Count("\"loginName\": \"ann\""), 1);
  EXPECT_EQ(log.Count("welcome"), 1);
}

TEST(SceneTests, ALessonStartsOnlyInItsScene) {
  World world;
  TestLog log;
  SceneObject::Create("lesson")->Add<ChooseLesson2Test>()->testName = ChooseLesson2Test::TestLessonNameSet::Theatre01;
  world.Steps(1);
  EXPECT_EQ(log.Count("调用此 指令时 必须在 特定场景的界面中 才生效"), 1);
}

}  // namespace
}  // namespace Tolvane
