// The stage: what it darkens, where it points, and what it lets through.
#include <gtest/gtest.h>

#include "assets/AssetsManager.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "features/guide/GuideLessonProgressMoniter.h"
#include "features/guide/Stage.h"
#include "features/guide/stage/FocusLayer.h"
#include "features/guide/stage/LogLayer.h"
#include "features/guide/stage/ScreenMask.h"
#include "support/Stagehand.h"
#include "support/TestLessons.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/motion/GuideAnimUtil.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

using engine::Vec4;
using Style = Stage::FocusStyle;

class StageTest : public testing::Test {
 protected:
  StageTest() { engine::Find("/ui")->SetPosition({1000, 0, 0}); }  // as in the lobby

  static Stage& TheStage() { return *Stage::GetExistedInstance(); }
  static FocusLayer& Layer() { return *TheStage().focusLayer; }

  void Focus(const std::string& part, Style style, int offsetX = 0, int offsetY = 0, const std::string& tip = "") {
    TheStage().RoundReset();
    TheStage().TryHideExtraScreenMask();
    TheStage().FocusTrigger(player.Part(part), tip, style, offsetX, offsetY);
    player.world.Steps(3);
  }
  static Vec2 PlaceOf(const Ref<SceneObject>& object) { return object->LocalPosition(); }
  static Vec4 Hole() { return {Layer().focusX, Layer().focusY, Layer().focusW, Layer().focusH}; }

  Stagehand player;
  TestLessons lessons;
};

// Positions pass through the world, which costs a little.
void ExpectNear(Vec4 actual, Vec4 expected) {
  EXPECT_LT(glm::distance(actual, expected), 0.05f)
      << actual.x << " " << actual.y << " " << actual.z << " " << actual.w;
}

TEST_F(StageTest, AFocusLeavesOnlyItsTargetFree) {
  player.Show(
      R"({"name": "target", "template": "ui/kit/button", "position": [200, -100, 0], "width": 100, "height": 40},
                 {"name": "other", "template": "ui/kit/button", "position": [-200, 100, 0]},
                 {"name": "box", "position": [0, 200, 0], "components": [{"type": "BoxCollider", "size": [60, 80, 1]}]})");
  std::string clicks;
  for (const char* name : {"target", "other"})
    player.Part<ButtonEx>(name)->onClick.Add([&clicks, name] { clicks += name; });

  Focus("target", Style::Default, 10, -20);
  ExpectNear(Hole(), {142, -72, 116, 56});
  ExpectNear({PlaceOf(Layer().clickPoint), 0, 0}, {210, -120, 0, 0});
  for (const char* name : {"target", "other"}) {
    player.FingerDown(player.PixelOf(name));
    player.FingerUp(player.PixelOf(name));
  }
  EXPECT_EQ(clicks, "target");

  const struct {
    const char* target;
    Style style;
    bool isDark, points, drags;
  } cases[] = {{"target", Style::ClickFocus, false, true, false},
               {"target", Style::DragHand, false, false, true},
               {"target", Style::Invisible, false, false, false},
               {"target", Style::InvisibleMaskButShowClick, false, true, false},
               {"target", Style::None, false, false, false},
               {"box", Style::Default, true, true, false},
               {"box", Style::ClickFocus, true, true, false},
               {"box", Style::DragHand, true, false, true},
               {"box", Style::InvisibleMaskButShowClick, false, true, false}};
  for (const auto& each : cases) {
    Focus(each.target, each.style);
    const std::string what = fmt::format("{} {}", each.target, static_cast<int>(each.style));
    EXPECT_EQ(Layer().dynamicMask->ActiveSelf(), each.isDark) << what;
    EXPECT_EQ(Layer().clickPoint->ActiveSelf(), each.points) << what;
    EXPECT_EQ(player.Sees("DragAnim"), each.drags) << what;
  }
  ExpectNear(Hole(), {-38, 248, 76, 96});
}

TEST_F(StageTest, ATipStandsTowardsTheMiddle) {
  const struct {
    Vec2 target, way;  // from the pointer to the tip
    engine::Side corner;
  } cases[] = {{{300, 200}, {-40, -40}, engine::Side::TopRight},
               {{300, -200}, {-40, 40}, engine::Side::BottomRight},
               {{-300, 200}, {60, -60}, engine::Side::TopLeft},
               {{-300, -200}, {60, 60}, engine::Side::BottomLeft}};
  player.Show(R"({"name": "target", "template": "ui/kit/button"})");
  for (const auto& each : cases) {
    player.Part("target")->SetLocalPosition(Vec3(each.target, 0));
    Focus("target", Style::Default, 0, 0, "Tap here to set out.");
    ExpectNear({PlaceOf(Layer().tipObj) - each.target, 0, 0}, {each.way, 0, 0});
    EXPECT_EQ(Layer().tipBg->Pivot(), each.corner);
  }
  Focus("target", Style::Default, 0, 0,
        "The lanterns went out all at once, from the harbour up to the old belfry. Somebody walked through the mist "
        "and took the first flame with them, and nobody has seen the keeper since. Light each lantern on the way!");
  player.Wait(1);
  EXPECT_EQ(Layer().tipText->FittedSize(), Layer().tipText->FontSize());
}

TEST_F(StageTest, TheFocusFollowsATargetThatIsMadeAnew) {
  const std::string kTarget = R"({"name": "target", "template": "ui/kit/button", "position": [200, -100, 0]})";
  player.Show(kTarget);
  Focus("target", Style::Default);
  engine::DestroyNow(engine::Find("/ui/stage"));
  player.world.Steps(2);
  player.Show(kTarget);
  player.Part("target")->SetLocalPosition({-200, 50, 0});
  TheStage().FollowTrigger(player.Part("target"));
  player.world.Steps(2);
  ExpectNear({PlaceOf(Layer().clickPoint), 0, 0}, {-200, 50, 0, 0});

  TheStage().TryCancelAutoFocus();
  TheStage().FollowTrigger(player.Part("target"));
  player.Part("target")->SetLocalPosition({0, 0, 0});
  player.world.Steps(2);
  ExpectNear({PlaceOf(Layer().clickPoint), 0, 0}, {-200, 50, 0, 0});
}

TEST_F(StageTest, AFocusedItemIsScrolledIntoView) {
  std::string rows;
  for (int i = 0; i < 12; ++i)
    rows += fmt::format(
        R"({}{{"name": "row{}", "template": "ui/kit/entry", "components": [{{"type": "DragScrollView"}}]}})",
        i > 0 ? "," : "", i);
  player.Show(R"({"name": "list", "template": "ui/kit/list", "position": [-200, 200, 0], "cellWidth": 400, "perLine": 1,
                  "view/grid/position": [200, -50, 0], "view/grid/children": [)" +
              rows + "]}");
  const auto isSeen = [&](const std::string& row) {
    const float y = player.Part("list/view/grid/" + row)->Position().y;
    const auto corners = player.Part<engine::Panel>("list/view")->WorldCorners();
    return y > corners[0].y && y < corners[1].y;
  };
  const Ref<SceneObject> view = player.Part("list/view");
  const Vec3 unscrolled = view->LocalPosition();
  Focus("list/view/grid/row1", Style::Default);
  EXPECT_EQ(view->LocalPosition(), unscrolled);
  for (const char* row : {"row7", "row11", "row0"}) {
    Focus(fmt::format("list/view/grid/{}", row), Style::Default);
    EXPECT_TRUE(isSeen(row)) << row;
  }
  Focus("list/view/grid/row7", Style::Default);
  EXPECT_NEAR(view->LocalPosition().y - unscrolled.y, 700, 1) << "it takes the first one's place";
}

TEST_F(StageTest, MasksBlockTouches) {
  player.Show(R"({"name": "target", "template": "ui/kit/button"})");
  int clicks = 0, taps = 0;
  player.Part<ButtonEx>("target")->onClick.Add([&clicks] { ++clicks; });
  ScreenMask& mask = *TheStage().screenMask;
  mask.screenMaskCollider->Get<ButtonEx>()->onClick.Add([&taps] { ++taps; });
  const auto tap = [&] {
    player.Wait(0.5f);  // a quicker one would be half of a double click
    player.FingerDown(player.PixelOf("target"));
    player.FingerUp(player.PixelOf("target"));
    return std::pair(std::exchange(clicks, 0), std::exchange(taps, 0));
  };
  EXPECT_EQ(tap(), std::pair(1, 0));
  TheStage().ShowScreenMask(true);
  EXPECT_FALSE(mask.shadowMask->ActiveSelf());
  EXPECT_EQ(tap(), std::pair(0, 1));
  TheStage().RoundReset();
  EXPECT_EQ(tap(), std::pair(0, 0));
  TheStage().ForceClear();
  EXPECT_EQ(tap(), std::pair(0, 0)) << "the protection stays";
  TheStage().ShowScreenMask(false);
  EXPECT_TRUE(mask.shadowMask->ActiveSelf());
  TheStage().Init();
  EXPECT_EQ(tap(), std::pair(1, 0));
}

TEST_F(StageTest, OneStageOutlivesTheScenes) {
  const Ref<Stage> stage = Stage::GetExistedInstance();
  engine::Instantiate(stage->Owner());
  EXPECT_EQ(Stage::GetInstance(), stage);
  stage->MoveIntoRoot();
  for (int i = 0; i < 2; ++i) {
    engine::Scenes::Load("Kit");
    player.world.Steps(3);
    ASSERT_TRUE(stage);
  }
  engine::Find("/ui")->SetName("UI Root (3D)");
  stage->MoveIntoMainUICamera();
  EXPECT_EQ(stage->Owner()->Path(), "UI Root (3D)/myStage0");
  EXPECT_EQ(stage->Owner()->LocalScale(), Vec3(1));
}

TEST_F(StageTest, ALongLogOpensAtItsEnd) {
  LogLayer& log = *TheStage().logLayer;
  const int depth = log.label->Depth();
  log.AddLog("Lumi\nThe lanterns went out.");
  for (int i = 0; i < 2; ++i) {
    log.SetWidget(600);
    log.ShowOrHide(true);
    player.world.Steps(2);
  }
  EXPECT_EQ(log.label->Depth(), depth + 610);
  EXPECT_EQ(log.scrollView->contentPivot, engine::Side::TopLeft);
  EXPECT_EQ(log.sliderWidge->Alpha(), 0);
  for (int i = 0; i < 30; ++i) log.AddLog("Mira\nAll of them?");
  log.ShowOrHide(true);
  player.world.Steps(2);
  EXPECT_EQ(log.sliderWidge->Alpha(), 1);
  EXPECT_LT(glm::distance(log.label->WorldCorners()[0], log.panel->WorldCorners()[0]), 0.1f);
  log.Clear();
  EXPECT_FALSE(log.Owner()->ActiveSelf());
  EXPECT_EQ(log.label->Text(), "");
}

TEST_F(StageTest, TheLogOpensFromItsButton) {
  const auto button =
      AssetsManager::LoadResources("UI/Prefab/GuideLayers/logButton", AssetsManager::AssetsType::UnCare);
  engine::AddChild(player.Show(""), button);
  player.Tap("Log");
  EXPECT_TRUE(player.WaitFor("Story so far"));
  player.Tap("box/close");
  EXPECT_FALSE(TheStage().logLayer->Owner()->ActiveSelf());
}

TEST_F(StageTest, TheDevelopersButtonGivesWayToTheirInput) {
  player.Show(R"({"name": "start", "template": "ui/kit/button", "components": [{"type": "startTree"}]},
                 {"name": "lesson", "template": "ui/kit/input", "active": false})");
  GuideLessonProgressMoniter::GetInstance()->subfixInput = player.Part<engine::TextInput>("lesson");
  player.Tap("start");
  EXPECT_FALSE(player.Part("start")->ActiveSelf());
  EXPECT_TRUE(player.Part("lesson")->ActiveSelf());
}

TEST(GuideAnimUtilTest, RisesFast) {
  EXPECT_EQ(GuideAnimUtil::QuickFadeIn4LerpRatio(0), 0);
  EXPECT_EQ(GuideAnimUtil::QuickFadeIn4LerpRatio(1), 1);
  EXPECT_NEAR(GuideAnimUtil::QuickFadeIn4LerpRatio(0.5f), 0.683f, 0.001f);
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide::Content
