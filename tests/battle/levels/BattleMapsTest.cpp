// The map of a level scene and the camera that looks at it.
#include <gtest/gtest.h>

#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/hud/BattleUI.h"
#include "battle/levels/TestLevel.h"
#include "battle/levels/runtime/BattleMaps.h"
#include "battle/levels/runtime/InteractiveObject.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/input/InputReciver.h"
#include "engine/animation/Animator.h"
#include "engine/content/Resources.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "support/SampleBattle.h"
#include "support/TestBattle.h"
#include "support/TestLog.h"

namespace Tolvane::Mirel::Level {
namespace {

TEST(BattleMapsTest, OnlyTheFirstPieceIsActiveWithItsDoorAsItAsks) {
  engine::World world;
  const Ref<SceneObject> folder = SceneObject::Create("MapFolder");
  folder->Add<MapManager>();
  engine::TestLog log;
  Battle3DMapManager::GetInstance().OnLoadIn();
  EXPECT_EQ(log.Count("缺少map文件"), 1);

  const Ref<MapData> first = SceneObject::Create("first", folder)->Add<MapData>();
  const Ref<SceneObject> second = SceneObject::Create("second", folder);
  const Ref<SceneObject> door = SceneObject::Create("door", first->Owner());
  const Ref<engine::Collider> blocker = door->Add<engine::BoxCollider>();
  const Ref<engine::Animator> animator = door->Add<engine::Animator>();
  first->door = door->Add<KeepOut>();
  first->protal = SceneObject::Create("portal", first->Owner());
  first->disable();

  Battle3DMapManager::GetInstance().OnLoadIn();
  EXPECT_TRUE(first->Owner()->ActiveSelf() && !second->ActiveSelf());
  EXPECT_TRUE(first->protal->ActiveSelf() && !blocker->Enabled());
  first->closeDoor();
  EXPECT_TRUE(!first->protal->ActiveSelf() && blocker->Enabled());

  first->door->StopOpen();
  EXPECT_EQ(animator->Speed(), 1);
  first->door->StopClosed();
  first->closeDoor();
  EXPECT_EQ(animator->Speed(), 0) << "a closed door does not move again";
}

TEST(BattleMapsTest, TheTimerShowsTheRemainingTime) {
  engine::World world;
  const Ref<engine::Label> label = SceneObject::Create("time")->Add<engine::Label>();
  label->Owner()->Add<Timer>();
  for (const auto& [seconds, text] : {std::pair(125, "02:05"), {-1, "00:00"}}) {
    UseQuest(seconds);
    world.Steps(2);
    EXPECT_EQ(label->Text(), text);
  }
}

TEST(BattleMapsTest, ASceneAnimationPlaysOnceAndIsUndoneByARestart) {
  SampleBattle battle;
  battle.UseLevel(TestLevel::Of(""));
  battle.Start();
  const Ref<SceneObject> figure = engine::Instantiate(engine::Resources::Load<SceneObject>("figures/mob_slime"));
  const Ref<engine::Animator> animator = figure->Get<engine::Animator>();
  const std::string before = animator->State();
  animator->SetSpeed(0);

  const Ref<SceneObject> box = SceneObject::Create("box");
  box->Add<engine::BoxCollider>();
  const Ref<GUtilSceneAnimator> trigger = box->Add<GUtilSceneAnimator>();
  trigger->view = figure;
  trigger->animatorState = "attack";
  box->SetPosition({-18, 0.5f, 3});
  HeroEntity::instance->Owner()->SetPosition({-18, 0, 3});
  battle.Steps(3);
  EXPECT_EQ(animator->State(), "attack");
  EXPECT_FALSE(box->ActiveSelf());

  battle.Restart();
  EXPECT_EQ(animator->State(), before);
  EXPECT_TRUE(box->ActiveSelf());
}

// A unit that is thrown up again in the air rises far above a fence.
TEST(BattleMapsTest, NobodyIsThrownOutOfTheField) {
  for (const int64_t level : {3110001001, 3110002002, 3110002004}) {  // a quay, the belfry's square, a terrace
    SampleBattle battle;
    battle.ChooseStory(level);
    battle.Start();
    HeroEntity::instance->ExecKnockIntoAir({0, 14, 4});
    battle.Wait(3);
    EXPECT_LT(HeroEntity::instance->feetPosition().z, 7) << level;
  }
}

TEST(BattleMapsTest, ATapOnTheGroundPicksTheMonsterBesideIt) {
  SampleBattle battle;
  battle.UseLevel(TestLevel::Of(TestLevel::Wave("Slime")));
  battle.Start();
  battle.EnterZone(0);
  battle.Wait(3);  // until the camera stands still
  const Ref<Entity> monster = battle.Find("Slime");
  for (const auto& [metres, picked] : {std::pair(1.0f, monster), {1.5f, nullptr}}) {
    const Vec3 beside = monster->feetPosition() + Vec3(metres, 0, 0);
    engine::Input::Feed({.kind = engine::InputEvent::Move, .position = engine::Camera::Main()->WorldToScreen(beside)});
    battle.Steps(1);
    EXPECT_EQ(InputReciverMkII::instance->SelectMonsterByPos(), picked) << metres;
  }
}

TEST(BattleCameraTest, ItTrailsTheHeroAndVisitsTheBoss) {
  SampleBattle battle;
  battle.Start();
  const CameraControlSuper& rig = *CameraControlSuper::instance();
  const auto isOver = [&](Vec3 point) { return glm::distance(rig.Owner()->Position() - rig.offset, point) < 1; };
  EXPECT_TRUE(isOver(HeroEntity::instance->feetPosition()));

  battle.EnterZone(1);
  EXPECT_TRUE(BattleUI::Screen()->isHide());
  EXPECT_TRUE(battle.StepUntil([&] { return rig.targetPosition().x > 16; }, 1));
  ASSERT_TRUE(battle.StepUntil([] { return !CameraControllBoss::IsShotRunning(); }, 5));
  battle.Wait(1);
  EXPECT_TRUE(isOver(HeroEntity::instance->feetPosition()));
  EXPECT_FALSE(BattleUI::Screen()->isHide());
}

TEST(BattleCameraTest, AVolumeSwingsItToANewOffset) {
  SampleBattle battle;
  battle.Start();
  InteractiveObject::GenerateObjectFromJson({}, {"turn", 2, "6,9,0;0.5;False;", {-18, 0.5, -3}});
  battle.Steps(1);
  HeroEntity::instance->Owner()->SetPosition({-18, 0, -3});
  battle.Wait(0.25f);
  const Vec3& offset = CameraControlSuper::instance()->offset;
  EXPECT_TRUE(offset.x > 0 && offset.z < 0);
  battle.Wait(0.5f);
  EXPECT_EQ(offset, Vec3(6, 9, 0));
}

}  // namespace
}  // namespace Tolvane::Mirel::Level
