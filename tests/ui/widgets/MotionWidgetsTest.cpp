#include <gmock/gmock.h>

#include "battle/fx/camera/CameraEffects.h"
#include "battle/fx/camera/ScreenWipeWithOneCamara.h"
#include "engine/content/Resources.h"
#include "engine/render/Graphics.h"
#include "engine/render/Image.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "engine/render/TrailRenderer.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiStage.h"
#include "support/TestLog.h"
#include "ui/items/UIResSpriteExGrid.h"
#include "ui/widgets/layout/Followers.h"
#include "ui/widgets/layout/ScreenAdapters.h"
#include "ui/widgets/layout/UIFocusHelper.h"
#include "ui/widgets/layout/retired/UITestPanel.h"
#include "ui/widgets/motion/Movers.h"
#include "ui/widgets/motion/UIRandomAnim.h"
#include "ui/widgets/motion/retired/UIAnimGroup.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using engine::Screen;

using MotionTest = engine::UiStage;

TEST_F(MotionTest, TheRouletteStopsOnTheChosenPosition) {
  std::vector<Ref<SceneObject>> places;
  for (int i = 0; i < 4; ++i) places.push_back(Place(root_, {100 * i, 0}));
  const auto roulette = root_->Add<UIRandomAnim>();
  roulette->select = Place(root_, {});
  std::vector<Ref<SceneObject>> results;
  roulette->OnAnimComplete = [&](Ref<SceneObject> place) { results.push_back(place); };

  roulette->PlayAnim(places, places[1]);
  Step(5);
  roulette->PlayAnim(places, places[2]);
  Step(64);  // 22 steps take 2.2 s
  EXPECT_THAT(results, testing::ElementsAre(places[1]));
  Step(4);
  EXPECT_THAT(results, testing::ElementsAre(places[1], places[2]));
  EXPECT_NEAR(roulette->select->LocalPosition().x, 200, 0.1);

  roulette->Owner()->SendMessage("PlayAnim", {engine::Value::List{places[3]}, places[3]});  // as a script does
  Step();
  EXPECT_EQ(results.back(), places[3]);
  engine::TestLog log;
  roulette->PlayAnim(places, root_);
  roulette->PlayAnim({}, places[0]);
  EXPECT_EQ(log.Count("参数无效"), 2);
}

TEST_F(MotionTest, AGroupSlidesItsChildrenInOneAfterTheOther) {
  const auto group = Place(root_, {})->Add<UIPositionAnimGroup>();
  const Ref<SceneObject> first = Place(group->Owner(), {10, 20});
  const Ref<SceneObject> second = Place(group->Owner(), {10, 60});
  group->from = -500;
  group->delay = 0.1f;
  group->PlayForward();
  EXPECT_EQ(first->LocalPosition(), Vec3(-500, 20, 0));
  Step(2);
  EXPECT_GT(first->LocalPosition().x, -500);
  EXPECT_EQ(second->LocalPosition().x, -500);
  Step(10);
  EXPECT_EQ(second->LocalPosition(), Vec3(0, 60, 0));
  group->PlayReverse();
  EXPECT_EQ(second->LocalPosition().x, 0);
  Step(12);
  EXPECT_EQ(second->LocalPosition().x, -500);
}

TEST_F(MotionTest, AMoverCarriesOneCopyToEachTarget) {
  const auto mover = Place(root_, {})->Add<TargetMoveTo>();
  std::string events;
  mover->beginEvent.Add([&] { events += "begin "; });
  mover->endEvent.Add([&] { events += "end"; });
  const Ref<SceneObject> coin = Place(root_, {300, 0});
  EXPECT_FALSE(mover->Move(coin, nullptr));
  const Ref<SceneObject> copy = mover->Move(coin, coin);
  Step(12);
  EXPECT_EQ(events, "begin end");
  EXPECT_NEAR(root_->ToLocal(copy->Position()).x, 300, 0.1);
  mover->Owner()->SendMessage("Move", {coin, root_});  // as a script does
  Step(12);
  EXPECT_NEAR(root_->ToLocal(copy->Position()).x, 0, 0.1);
}

TEST_F(MotionTest, AWobbleStaysInItsLimitsAndRestsWhilePaused) {
  const auto wobble = Place(root_, {})->Add<BrownianMotion>();
  const auto tilt = [&] { return engine::Angle(wobble->Owner()->Forward(), {0, 0, 1}); };
  std::set<float> tilts;
  for (int second = 0; second < 10; ++second) {
    Step(30);
    tilts.insert(tilt());
  }
  EXPECT_EQ(tilts.size(), 10u);
  EXPECT_LT(*tilts.rbegin(), 13);
  wobble->Pause(0, true);
  Step(150);
  EXPECT_EQ(tilt(), 0);
  wobble->Play(0);
  Step(150);
  EXPECT_GT(tilt(), 0);
}

TEST_F(MotionTest, ScalesFollowTheScreensShape) {
  const auto element = Place(root_, {})->Add<UIScaleAdaptive>();
  element->fromScale = 0.9f;
  element->toScale = 1.2f;
  const auto effect = Place(root_, {})->Add<UIScaleParticles>();
  effect->Owner()->SetLocalScale(Vec3(2));
  const std::tuple<int, int, float, float> cases[] = {{1334, 750, 1, 1.05f},
                                                      {2000, 1000, 0.9f, 1},
                                                      {2100, 1000, 0.9f, 1},
                                                      {1024, 768, 1.2f, 1.15f},
                                                      {1600, 1000, 1.08f, 1.09f}};
  for (const auto& [width, height, elementScale, effectFactor] : cases) {
    Screen::Set(width, height);
    Step();
    EXPECT_NEAR(element->Owner()->LocalScale().y, elementScale, 0.002) << width;
    EXPECT_NEAR(effect->Owner()->LocalScale().z, 2 * effectFactor, 0.002) << width;
  }
}

TEST_F(MotionTest, WidgetsAndClipsGrowWithTheScreen) {
  Screen::Set(2000, 1000);
  const auto widget = AddWidget(root_, {}, 200, 100);
  const auto odd = AddWidget(widget->Owner(), {}, 135, 100);
  const auto adapter = widget->Owner()->Add<UIScreenAutoSize>();
  EXPECT_EQ(Vec2(widget->Width(), widget->Height()), Vec2(366, 100));
  EXPECT_EQ(odd->Width(), 302);

  Screen::Set(1334, 1000);
  adapter->_autoSizeScale = true;
  adapter->SetEnabled(true);
  EXPECT_EQ(Vec2(widget->Width(), widget->Height()), Vec2(700, 350));

  for (const engine::Clipping mode : {engine::Clipping::Soft, engine::Clipping::ConstrainOnly}) {
    const auto panel = Place(root_, {})->Add<engine::Panel>();
    panel->SetClipMode(mode);
    panel->SetBaseRegion({0, 0, 400, 300});
    panel->Owner()->SetActive(false);
    panel->Owner()->Add<UIScreenAutoSize4Panel>()->_autoPivot = engine::Side::TopLeft;
    panel->Owner()->SetActive(true);
    EXPECT_EQ(panel->BaseRegion(),
              mode == engine::Clipping::Soft ? engine::Vec4(200, -275, 400, 550) : engine::Vec4(0, 0, 400, 300));
  }
}

TEST_F(MotionTest, FocusPositionsFollowAResizedWindow) {
  EXPECT_EQ(UIFocusHelper::GetUIRoot_localPosByWorldPos({1000, 1, 0}), Vec3(0, 375, 0));
  Screen::Set(1024, 768);
  EXPECT_NEAR(UIFocusHelper::GetUIRoot_localPosByWorldPos({1000, 1, 0}).y, 500.25, 0.01);
  EXPECT_NEAR(UIFocusHelper::GetUIRoot_localPosByScreenPos({612, 384, 0}).x, 130.27, 0.01);
}

TEST_F(MotionTest, APlaneFillsItsCamerasView) {
  Screen::Set(1920, 1080);
  const auto plane = SceneObject::Create("Plane")->Add<UIClipPlaneWidget>();
  plane->cam = SceneObject::Create("Camera")->Add<engine::Camera>();
  plane->Owner()->SetPosition({6, 0, 8});
  Step();
  EXPECT_EQ(Vec2(plane->Width(), plane->Height()), Vec2(20, 11));
  EXPECT_NEAR(plane->Owner()->Position().z, 10, 0.001);
}

TEST_F(MotionTest, FollowersKeepInStep) {
  const Ref<SceneObject> target = AddWidget(root_, {100, 0}, 10, 10)->Owner();
  const auto prompt = AddWidget(root_, {}, 10, 10)->Owner()->Add<TargetPrompt>();
  prompt->target = target;
  const auto trail = target->Add<engine::TrailRenderer>();
  target->Add<TrailControl>();
  const auto marker = Place(root_, {})->Add<ViewPosCorr>();
  marker->cam = camera_;
  marker->target = target;
  const auto twin = Place(root_, {})->Add<WidgetSync>();
  twin->target = target;
  twin->targetByCamera = camera_;
  target->SetLocalScale(Vec3(2));
  Step();
  EXPECT_EQ(prompt->Owner()->Get<engine::Widget>()->Alpha(), 1);
  EXPECT_EQ(trail->EndWidth(), 2);
  EXPECT_NEAR(marker->Owner()->LocalPosition().x, 100, 0.1);
  EXPECT_EQ(twin->Owner()->Get<engine::Widget>()->Alpha(), 1);

  target->SetLocalScale(Vec3(1));
  target->SetLocalPosition({0, 100, 0});
  Step();
  EXPECT_EQ(prompt->Owner()->Get<engine::Widget>()->Alpha(), 0);
  EXPECT_EQ(trail->EndWidth(), 1);
  target->SetActive(false);
  Step();
  EXPECT_EQ(twin->Owner()->Get<engine::Widget>()->Alpha(), 0);
}

TEST_F(MotionTest, TheOlderHelpersRun) {
  engine::TestLog log;
  const auto changer = root_->Add<DepthChanger>();
  changer->uw1 = Place(root_, {}, "Sparks")->Add<UIParticlePanel>();
  changer->uw2 = Place(root_, {})->Add<engine::Panel>();
  root_->SendMessage("ChangeDepth", {std::string("1")});
  const auto sprite = AddWidget<engine::Sprite>(root_, {}, 10, 10);
  sprite->Owner()->Add<UIBasicSpriteAnim>()->fillAmount = 0.25f;
  sprite->Owner()->Add<UIScaleWhenOffsetZ>();
  sprite->Owner()->Add<UIScreenAdapting>();
  Step();
  EXPECT_EQ(changer->uw1->Depth(), 3);
  EXPECT_EQ(sprite->FillAmount(), 0.25f);
  EXPECT_EQ(log.Count("name:Sparks"), 1);

  const auto panel = Place(root_, {})->Add<UITestPanel>();
  panel->Fill();
  EXPECT_EQ(panel->Owner()->Get<UIResSpriteExGrid>()->Data().size(), 500u);
}

// The still is red, and the live view has turned blue since.
class WipeTest : public testing::Test {
 protected:
  WipeTest() {
    Screen::Set(64, 36);
    camera_->Owner()->SetPosition({3, 20, -7});
    camera_->Owner()->SetEulerAngles({40, 30, 0});
    camera_->SetBackground({1, 0, 0, 1});
  }
  void TurnBlue() { camera_->SetBackground({0, 0, 1, 1}); }
  static void ExpectRed(float share) {
    if (!engine::Graphics::Instance().HasContext()) return;
    const engine::Image picture = engine::Graphics::Instance().Capture();
    for (size_t pixel : {size_t{0}, picture.rgba.size() - 4}) {
      EXPECT_NEAR(picture.rgba[pixel] / 255.0, share, 0.08);
      EXPECT_NEAR(picture.rgba[pixel + 2] / 255.0, 1 - share, 0.08);
    }
  }
  void ExpectCameraAsItWas() {
    EXPECT_FALSE(camera_->Target());
    EXPECT_FALSE(wipe_->Enabled());
    EXPECT_EQ(engine::FindAll<engine::Camera>().size(), 1u);
    ExpectRed(0);
  }

  engine::World world_{{.offscreen = true}};
  Ref<engine::Camera> camera_ = SceneObject::Create("Camera")->Add<engine::Camera>();
  Ref<ScreenWipeWithOneCamara> wipe_ = SceneObject::Create("Wipe")->Add<ScreenWipeWithOneCamara>();
};

TEST_F(WipeTest, ACrossFadeGoesFromTheStillToTheLiveView) {
  camera_->StartRoutine(wipe_->CrossFade(camera_, 1));
  TurnBlue();
  world_.Steps(1);
  ExpectRed(1);
  world_.Steps(15);
  EXPECT_NEAR(wipe_->Alpha(), 0.5, 0.01);
  ExpectRed(0.5);
  world_.Steps(17);
  ExpectCameraAsItWas();
}

TEST_F(WipeTest, ADreamWipeWavesAndLeavesTheCameraAsItWas) {
  wipe_->GenTex2D();
  TurnBlue();
  camera_->StartRoutine(wipe_->DreamWipe(camera_, 1, 3, 25));
  const engine::Mesh& strips = *engine::Find("Plane")->Get<engine::MeshRenderer>()->Shape();
  EXPECT_EQ(strips.triangles.size(), 18u * 90);
  EXPECT_EQ(strips.vertices[20].x, -1);
  world_.Steps(1);
  ExpectRed(1);
  world_.Steps(14);
  EXPECT_NEAR(strips.vertices[20].x, -1 + 0.5 * std::sin(20 * 0.25 * 25 / 90 + 0.5), 0.02);
  ExpectRed(0.38f);
  world_.Steps(17);
  ExpectCameraAsItWas();
  EXPECT_TRUE(engine::Find("/Plane"));
}

TEST_F(WipeTest, AStoppedOrInstantWipeCleansUpToo) {
  wipe_->GenTex2D(camera_);
  TurnBlue();
  camera_->StartRoutine(wipe_->DreamWipe(camera_, 1, 0.07f, 25));
  world_.Steps(3);
  camera_->StopRoutines();
  world_.Steps(1);
  ExpectCameraAsItWas();

  camera_->StartRoutine(wipe_->DreamWipe(camera_, 0, 0.07f, 25));
  world_.Steps(2);
  camera_->StartRoutine(wipe_->CrossFade(camera_, 0));
  world_.Steps(3);
  ExpectCameraAsItWas();
}

TEST_F(WipeTest, TheOutlineRestsDuringATransition) {
  if (!engine::Graphics::Instance().HasContext()) GTEST_SKIP() << "an outline stays off where nothing can be drawn";
  const Ref<SceneObject> source = engine::Resources::Load<SceneObject>("effects/outline_camera");
  const auto outline = engine::Instantiate(source, camera_->Owner())->Get<OutlineCam>();
  wipe_->CameraSetup(camera_, true);
  EXPECT_FALSE(outline->Enabled());
  wipe_->CameraCleanup(camera_);
  EXPECT_TRUE(outline->Enabled());
}

TEST_F(WipeTest, TheStillFollowsTheScreensSize) {
  wipe_->GenTex2D(camera_);
  Screen::Set(80, 60);
  wipe_->GenTex2D(camera_);
  EXPECT_EQ(wipe_->Still()->Width(), 80);
}

TEST_F(WipeTest, AnAlphaControlRampsItsOwnMaterial) {
  const auto shared = engine::Resources::Load<engine::Material>("effects/reveal");
  const auto renderer = SceneObject::Create("Mesh")->Add<engine::MeshRenderer>();
  renderer->SetMaterials({shared});
  renderer->Owner()->Add<AlphaControl>();
  world_.Steps(70);
  EXPECT_NEAR(renderer->SharedMaterial()->GetFloat("_p"), 0.99, 0.011);
  EXPECT_EQ(shared->GetFloat("_p"), 0);
}

}  // namespace
}  // namespace Tolvane
