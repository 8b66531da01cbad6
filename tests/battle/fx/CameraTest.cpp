#include "Looks.h"
#include "audio/AudioManager.h"
#include "battle/fx/SkillAnimManager.h"
#include "battle/fx/camera/CameraControl.h"
#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/fx/camera/CameraEffects.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/fx/camera/ScreenWipeWithOneCamara.h"
#include "battle/hud/BattleUI.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/TestLevel.h"
#include "battle/levels/modes/StoryModes.h"
#include "battle/units/Hierarchy.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/PausePool.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Texture.h"
#include "engine/scene/Layers.h"
#include "engine/ui/UiCamera.h"
#include "support/SampleBattle.h"
#include "support/TestField.h"

namespace Tolvane {
namespace {

using engine::Camera;
using Mirel::Core::Manager::Audio::AudioManager;

TEST(BattleRigTest, ItNarrowsShakesAndStandsStillInAPauseExceptForTheBoss) {
  SampleBattle battle;
  battle.Start();
  battle.Wait(2);
  CameraControlSuper& rig = *CameraControlSuper::instance();
  const auto place = [&] { return rig.Owner()->Position(); };
  const Vec3 rest = place();

  EXPECT_EQ(rig.mainCamera()->FieldOfView(), 40);
  rig.setOffsetSkill(rig.skillOffset);
  battle.Steps(10);
  EXPECT_EQ(rig.mainCamera()->FieldOfView(), 35);
  EXPECT_THAT(place(), IsAt(rest + rig.skillOffset, 0.01f));
  rig.setOffsetSkillOff();
  battle.Steps(3);
  rig.setOffsetSkill(rig.skillOffset);
  battle.Steps(1);
  EXPECT_NEAR(rig.mainCamera()->FieldOfView(), 36.1f, 0.1f) << "the next aim goes on from there";
  rig.setOffsetSkillOff();
  battle.Steps(10);
  EXPECT_EQ(rig.mainCamera()->FieldOfView(), 40);

  const Vec3 up(0, 1, 0);
  rig.Owner()->SendMessage("setOffsetScene", {up});  // as a script does
  battle.Steps(10);
  EXPECT_THAT(place(), IsAt(rest + up, 0.01f));
  rig.reset();

  rig.setShake(1, 5, 0, 2, 0.3f);
  battle.Steps(1);
  const Vec3 shaken = place();
  EXPECT_THAT(shaken, IsAt(rest - rig.Owner()->Up() * (29 / 30.0f), 0.01f));
  PausePool::PauseButton();
  battle.Steps(10);
  EXPECT_EQ(place(), shaken);

  CameraControllBoss::instance()->StartMoveToTarget("boss", {10, 0, 0}, 0.2f);
  battle.Wait(2);
  EXPECT_THAT(place(), IsAt(Vec3(10, 0, 0) + rig.offset, 0.1f));
}

TEST(BattleRigTest, AMonsterThatDiesDuringItsShotGivesTheViewBack) {
  SampleBattle battle;
  battle.Start();
  battle.EnterZone(0);
  battle.Wait(2);
  CameraControllBoss::instance()->StartMoveToTarget("Slime 1", {10, 0, 0}, 0.2f);
  battle.Kill("Slime 2");
  battle.Wait(0.5f);
  EXPECT_TRUE(CameraControllBoss::IsShotRunning());
  battle.Kill("Slime 1");
  battle.Wait(0.5f);
  EXPECT_FALSE(CameraControllBoss::IsShotRunning() || BattleUI::Screen()->isHide());
}

TEST(BattleRigTest, TheWayBetweenThePlazasIsSeenFromTheSide) {
  SampleBattle battle;
  battle.Start();
  const Vec3& offset = CameraControlSuper::instance()->offset;
  const Vec3 first = offset;
  for (const auto& [x, expected] : {std::pair(-5.0f, Vec3(-3.5f, 7.5f, -10.5f)), std::pair(5.0f, first)}) {
    HeroEntity::instance->Owner()->SetPosition({x, 0, 0});
    battle.Wait(1.5f);
    EXPECT_EQ(offset, expected);
  }
}

TEST(BattleRigTest, TheVolumesOfALevelsFileTurnItInEachRun) {
  SampleBattle battle;
  battle.UseLevel(TestLevel::Of(TestLevel::Wave("First"), R"("InteractiveObjLayer": [
    {"name": "Turn", "type": 2, "param": "-3,7,-10;0.5;False;", "PRS": [-5, 1, 0, 0, 1, 4, 8]},
    {"name": "Back", "type": 2, "param": "0,0,0;0.5;False;", "PRS": [5, 1, 0, 0, 1, 4, 8]}])"));
  battle.Start();
  const Vec3& offset = CameraControlSuper::instance()->offset;
  const Vec3 first = offset;
  const auto offsetAt = [&](float x) {
    HeroEntity::instance->Owner()->SetPosition({x, 0, 0});
    battle.Wait(1.5f);
    return offset;
  };
  EXPECT_EQ(offsetAt(-5), Vec3(-3, 7, -10));
  battle.Restart();
  EXPECT_EQ(offset, first);
  EXPECT_EQ(offsetAt(-5), Vec3(-3, 7, -10));
  EXPECT_EQ(offsetAt(5), first);
}

class CutInTest : public testing::Test {
 protected:
  static constexpr int64_t kServant = 1002, kSkill = 5325;

  CutInTest() {
    battle_.Choose(Mirel::Playmode::PlayModeMngr::GetInstance().GetNewStoryLine(SampleBattle::kLevel), {kServant});
    battle_.Start();
  }

  void Tap() {
    for (const auto kind : {engine::InputEvent::Down, engine::InputEvent::Up}) {
      engine::Input::Feed({.kind = kind, .position = {600, 600}});
      battle_.Steps(1);
    }
  }

  static void ExpectCutIn(bool plays) {
    EXPECT_EQ(SkillAnimManager::IsPlaying(), plays);
    EXPECT_EQ(PausePool::SkillPaused(), plays);
    EXPECT_EQ(BattleUI::Screen()->isHide(), plays);
    EXPECT_EQ(Hierarchy::callskillCamera()->ActiveAndEnabled(), plays);
    EXPECT_EQ(Hierarchy::mainsceneCamera()->Enabled(), !plays);
    EXPECT_EQ(Hierarchy::BattleUICamera()->Enabled(), !plays);
    EXPECT_EQ(AudioManager::GetCurrentMixxerSnapshotName(), plays ? "CutScene" : "Battle");
  }

  SampleBattle battle_;
};

TEST_F(CutInTest, ASkillPlaysItToItsEndAndThenStrikes) {
  battle_.EnterZone(0);
  battle_.Wait(2);
  const Ref<Entity> target = battle_.Enemies().back();
  HeroEntity::instance->currentTarget = target;
  ASSERT_TRUE(HeroEntity::instance->ReleaseSkill(kSkill));
  const auto health = [&] { return target ? target->GetHPRate() : 0; };
  const auto before = health();
  ASSERT_GT(before, 0);
  battle_.Wait(1.5f);
  ExpectCutIn(true);
  EXPECT_EQ(health(), before);
  battle_.Wait(0.5f);
  ExpectCutIn(false);
  EXPECT_TRUE(battle_.StepUntil([&] { return health() < before; }, 2));
}

TEST_F(CutInTest, ATapSkipsItAfterASecondEveryTime) {
  for (int round = 0; round < 2; ++round) {
    SkillAnimManager::SwitchToCallSkillCamera("sv_2");
    battle_.Wait(0.7f);
    Tap();
    ExpectCutIn(true);
    battle_.Wait(0.4f);
    Tap();
    ExpectCutIn(false);
  }
}

TEST_F(CutInTest, NeitherASecondOneNorABrokenOneNorARestartLeavesTheBattleHeld) {
  SkillAnimManager::SwitchToCallSkillCamera("sv_2");
  SkillAnimManager::SwitchToCallSkillCamera("sv_404");
  SkillAnimManager::SwitchToCallSkillCamera("nonsense");
  battle_.Steps(2);
  ExpectCutIn(false);

  PausePool::PauseSkill();
  SkillAnimManager::SwitchToCallSkillCamera("sv_2");
  battle_.Wait(2);
  EXPECT_TRUE(!SkillAnimManager::IsPlaying() && PausePool::SkillPaused());
  PausePool::ResumeSkill();

  SkillAnimManager::SwitchToCallSkillCamera("sv_2");
  battle_.Restart();
  ExpectCutIn(false);
}

TEST(CameraEffectsTest, AWallInTheLineOfSightTurnsSeeThroughAndBack) {
  TestField field;
  SceneObject::Create("rig")->Add<CameraControlSuper>();
  const auto wall = AddPart({});
  wall->Owner()->Add<engine::BoxCollider>();
  wall->Owner()->Add<engine::SphereCollider>();
  wall->Owner()->SetPosition({0, 4.25f, -4.25f});
  const auto watcher = SceneObject::Create("watcher")->Add<CutNearCameraRenderer>();
  field.Steps(5);
  EXPECT_EQ(NumberOf(wall, "_Alpha"), 0.7f);
  EXPECT_EQ(FigureMaterial()->Program()->Name(), "Kelvarn2/Model");
  watcher->Owner()->SetPosition({9, 0, 0});
  field.Steps(1);
  EXPECT_EQ(NumberOf(wall, "_Alpha"), 1);
}

TEST(CameraEffectsTest, TheViewIsWholeAfterAShakeEvenIfThatIsStopped) {
  engine::World world;
  EXPECT_FALSE(ScreenShake::GetInstance());
  const auto camera = SceneObject::Create("camera")->Add<Camera>();
  camera->Owner()->Add<engine::UiCamera>();
  const engine::Rect whole = camera->Viewport();
  for (const bool isStopped : {false, true}) {
    const auto shake = ScreenShake::GetInstance();
    shake->Begin();
    world.Steps(5);
    EXPECT_NE(camera->Viewport(), whole);
    if (isStopped) shake->Stop();
    world.Steps(12);
    EXPECT_TRUE(!shake && camera->Viewport() == whole);
  }
}

TEST(CameraEffectsTest, OneDissolveRunsAtATime) {
  engine::World world;
  const auto wipe = SceneObject::Create("wipe")->Add<ScreenWipeWithOneCamara>();
  const auto dream = SceneObject::Create("dream")->Add<DreamWipe>();
  dream->camera = dream->Owner()->Add<Camera>();
  world.Steps(1);
  dream->DoWipeMessage(2);
  EXPECT_FALSE(dream->inProgress);
  dream->Owner()->SendMessage("DoWipeMessage", {std::string("3")});  // as a clip's event does
  world.Steps(30);
  dream->DoWipeMessage(3);
  EXPECT_TRUE(dream->inProgress);
  world.Steps(30);
  EXPECT_FALSE(dream->inProgress);

  engine::Screen::Set(80, 60);
  dream->DoWipeMessage(3);
  EXPECT_EQ(wipe->Still()->Width(), 80);  // a new still each time
}

TEST(CameraEffectsTest, AnOutlineLiesAroundItsObjectAndNotOnIt) {
  engine::World world({.offscreen = true});
  if (!engine::Graphics::Instance().HasContext()) GTEST_SKIP() << "nothing can be drawn here";
  const auto outline = Spawn("effects/outline_camera")->Get<OutlineCam>();
  const auto camera = outline->Owner()->Get<Camera>();
  const Ref<SceneObject> ball = Spawn("models/effects/bullet");
  ball->SetPosition({0, 0, 2});
  ball->SetLayer(engine::LayerNumber("NeedOutline"), true);
  const auto pictureAt = [&](float x) {
    world.Steps(1);
    return engine::Graphics::Instance().Capture({camera->WorldToScreen({x, 0, 2}).x, 375, 1, 1}).rgba;
  };
  const auto inside = pictureAt(0), beside = pictureAt(0.18f), away = pictureAt(0.5f);
  outline->SetEnabled(false);
  EXPECT_EQ(pictureAt(0), inside);
  EXPECT_NE(pictureAt(0.18f), beside);
  EXPECT_EQ(pictureAt(0.5f), away);
}

TEST(CameraControlTest, ItBacksAwayUntilItsTargetsAreInView) {
  engine::World world;
  const Ref<SceneObject> rig = SceneObject::Create("rig");
  const auto camera = SceneObject::Create("camera", rig)->Add<Camera>();
  const auto control = rig->Add<CameraControl>();
  control->moveSpeed = 0;
  control->targetsInView = {SceneObject::Create("target")->Add<engine::BoxCollider>()};
  world.Steps(1);
  control->ShowAllTarget();
  EXPECT_EQ(control->closeDistance, CameraControl::closeDistanceMin);

  control->targetsInView[0]->Owner()->SetPosition({9, 0, 0});
  control->ShowAllTarget();
  world.Steps(1);
  EXPECT_NEAR(camera->WorldToViewport({9, 0, 0}).x, 0.9f, 1e-3f);

  const CameraManager& cameras = CameraManager::GetInstance();
  EXPECT_THAT(cameras.UIPos2World({667, 375, 4}), IsAt(Vec3(0, 1, 0), 0.01f));
  EXPECT_NEAR(cameras._uiCamera->WorldToScreen(cameras.WorldPos2UI({0, 1, 0})).x, 667, 1);
}

}  // namespace
}  // namespace Tolvane
