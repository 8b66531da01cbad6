#include "battle/units/input/InputReciver.h"

#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/HeroOnField.h"
#include "battle/units/input/HitBox.h"
#include "core/PausePool.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiCamera.h"
#include "engine/ui/UiRoot.h"
#include "engine/ui/UiTree.h"
#include "engine/ui/Widget.h"

namespace Tolvane {
namespace {

using engine::InputEvent;

// A button of 200 by 200 pixels in the middle of the screen's upper half.
void AddButton() {
  const Ref<SceneObject> root = SceneObject::Create("hud");
  root->SetLayer(engine::LayerNumber("BattleUI"));
  root->Add<engine::UiRoot>();
  root->Add<engine::Panel>();
  const Ref<SceneObject> eye = engine::AddChild(root);
  eye->SetLocalPosition({0, 0, -700});
  const Ref<engine::Camera> camera = eye->Add<engine::Camera>();
  camera->SetOrthographic(true);
  camera->SetOrthographicSize(1);
  camera->SetCullingMask(1u << root->Layer());
  eye->Add<engine::UiCamera>();
  const Ref<SceneObject> button = engine::AddChild(root);
  button->SetLocalPosition({0, 200, 0});
  button->Add<engine::Widget>();
  button->Add<engine::BoxCollider>()->SetSize({200, 200, 0});
}

// The camera looks down along +z; the screen has 1334 by 750 pixels, and three servants' buttons.
class TouchTest : public HeroOnField {
 protected:
  TouchTest() {
    const Ref<SceneObject> rig = SceneObject::Create("camera");
    rig->SetTag("MainCamera");
    camera = rig->Add<engine::Camera>();
    rig->Add<CameraControlSuper>();
    const Ref<SceneObject> touches = SceneObject::Create("touches");
    touches->Add<HitBox>();
    input = touches->Add<InputReciverMkII>();
    EnterHero();
    CameraControlSuper::instance()->reset();
    field.Steps(1);
  }

  void Feed(InputEvent::Kind kind, Vec2 position, int finger = 0) {
    engine::Input::Feed({.kind = kind, .finger = finger, .position = position});
    field.Steps(1);
  }
  void Down(Vec2 position) { Feed(InputEvent::Down, position); }
  void Move(Vec2 position) { Feed(InputEvent::Move, position); }
  void Up(Vec2 position) { Feed(InputEvent::Up, position); }
  Vec2 PixelOf(const Ref<Entity>& unit) const { return camera->WorldToScreen(unit->centerPosition()); }
  bool IsRunning() const { return hero->stateMngr.Is(CLState::RunToDir_Hero); }

  Ref<Entity> AddMonsterAt(Vec2 pixel) {
    const engine::Ray ray = camera->ScreenToRay(pixel);
    const Vec3 center = ray.origin + ray.direction * *engine::Hit(ray, engine::Plane{{0, 1, 0}, {0, 1, 0}});
    return field.AddMonster({center.x, 0, center.z});
  }

  Ref<engine::Camera> camera;
  Ref<InputReciverMkII> input;
};

TEST_F(TouchTest, ADragRunsUntilTheFingerLifts) {
  Down({400, 400});
  Move({410, 400});
  EXPECT_FALSE(input->isSliding) << "ten pixels are still a tap";
  Move({600, 400});
  EXPECT_EQ(input->mouseStartPoint, Vec2(517.5f, 400)) << "dragged along at the stick's radius";
  field.Steps(kSecond);
  EXPECT_NEAR(hero->feetPosition().x, 5, 0.3f);
  EXPECT_GT(hero->fixedForward().x, 0.9f);

  Up({600, 400});
  const Vec3 stop = hero->feetPosition();
  field.Steps(kSecond);
  EXPECT_FALSE(input->isSliding || IsRunning());
  EXPECT_TRUE(engine::Near(hero->feetPosition(), stop));
}

TEST_F(TouchTest, TheOriginStaysInItsRectangleWhereverTheFingerGoes) {
  for (auto layout : {MngrData::UIBattleSkillTypeEnum::Line, MngrData::UIBattleSkillTypeEnum::Round}) {
    MngrData::instance().SetUIBattleSkillType(layout);
    Down({400, 400});
    for (Vec2 finger : {Vec2(0, 400), {0, 0}, {700, 0}, {1334, 0}, {1200, 100}, {1334, 750}, {0, 750}, {-50, 900}}) {
      Move(finger);
      const Vec2 origin = input->mouseStartPoint;
      EXPECT_TRUE(input->reachRect);
      EXPECT_EQ(origin, glm::clamp(origin, Vec2(98.5f, 98.5f), Vec2(1235.5f, 561.5f))) << finger.x << " " << finger.y;
      EXPECT_TRUE(IsRunning());
    }
    Up({0, 0});
  }
}

TEST_F(TouchTest, TheRectangleFollowsTheScreen) {
  engine::Screen::Set(2668, 1500);
  field.Steps(1);
  EXPECT_EQ(input->rect, (engine::Rect{197, 197, 2274, 926}));
}

TEST_F(TouchTest, ALockedStickKeepsItsOrigin) {
  MngrData::instance().SetIsLockJoyStick(true);
  Down({400, 400});
  Move({1300, 50});
  EXPECT_EQ(input->mouseStartPoint, Vec2(400, 400));
  EXPECT_TRUE(IsRunning());
}

TEST_F(TouchTest, ATapAttacksTheMonsterUnderIt) {
  AddMonsterAt({100, 300});
  const Ref<Entity> monster = AddMonsterAt({300, 200});
  Down(PixelOf(monster));
  Up({600, 600});
  field.Steps(kSecond);
  EXPECT_FALSE(hero->isTargetLocked()) << "the finger lifted elsewhere";

  Down(PixelOf(monster));
  Up(PixelOf(monster));
  ASSERT_TRUE(StepUntilCast());
  EXPECT_EQ(casts.back().target, monster);
}

TEST_F(TouchTest, ATapCountsWhileAnotherFingerRests) {
  const Ref<Entity> monster = AddMonsterAt({300, 200});
  Down({1100, 150});  // on a skill button
  Feed(InputEvent::Down, PixelOf(monster), 1);
  Feed(InputEvent::Up, PixelOf(monster), 1);
  ASSERT_TRUE(StepUntilCast());
  EXPECT_EQ(casts.back().target, monster);
}

TEST_F(TouchTest, AFingerOnASkillButtonOrWidgetNeitherAttacksNorRuns) {
  AddButton();
  for (Vec2 pixel : {Vec2(1100, 150), Vec2(667, 640)}) {
    AddMonsterAt(pixel);
    field.Steps(2);
    Down(pixel);
    Up(pixel);
    Down(pixel);
    Move({400, 400});
    field.Steps(5);
    EXPECT_FALSE(hero->isTargetLocked() || IsRunning()) << pixel.x;
    Up({400, 400});
  }
  EXPECT_TRUE(input->IsCurrPointInSkillBtnRegion({774, 210}));
  EXPECT_FALSE(input->IsCurrPointInSkillBtnRegion({773, 210}));
}

TEST_F(TouchTest, ATapCountsEvenIfItsMonsterLeavesWithinAFrame) {
  const Ref<Entity> monster = AddMonsterAt({300, 200});
  const Vec2 pixel = PixelOf(monster);
  Down(pixel);
  monster->Owner()->SetPosition(monster->feetPosition() + Vec3(0, 0, 3));
  Up(pixel);
  ASSERT_TRUE(StepUntilCast());
  EXPECT_EQ(casts.back().target, monster);
}

TEST_F(TouchTest, ATapCountsForTheMonsterItBeganOn) {
  const Ref<Entity> monster = AddMonsterAt({300, 200});
  const Vec2 pixel = PixelOf(monster);
  Down(pixel);
  monster->Owner()->SetPosition(monster->feetPosition() + Vec3(0, 0, 3));
  AddMonsterAt({300, 200});
  field.Steps(5);
  Up(pixel);
  ASSERT_TRUE(StepUntilCast());
  EXPECT_EQ(casts.back().target, monster);
}

TEST_F(TouchTest, WhoHasLeftARestingFingerIsNotAttacked) {
  for (const bool isThereAtFirst : {false, true}) {
    Ref<Entity> monster = isThereAtFirst ? AddMonsterAt({300, 200}) : nullptr;
    Down({300, 200});
    field.Steps(kSecond);
    if (!monster) monster = AddMonsterAt({300, 200});
    field.Steps(2);
    monster->Owner()->SetPosition(monster->feetPosition() + Vec3(0, 0, 8));
    field.Steps(5 * kSecond);
    Up({300, 200});
    field.Steps(kSecond);
    EXPECT_FALSE(hero->isTargetLocked()) << isThereAtFirst;
  }
}

TEST_F(TouchTest, ASecondFingerDoesNotSteerAndAPauseLiftsTheFirst) {
  Down({400, 400});
  Feed(InputEvent::Down, {600, 600}, 1);
  Feed(InputEvent::Move, {700, 600}, 1);
  EXPECT_FALSE(IsRunning());
  Move({400, 450});
  EXPECT_TRUE(IsRunning());

  PausePool::PauseButton();
  field.Steps(1);
  PausePool::ResumeButton();
  const Vec3 stop = hero->feetPosition();
  field.Steps(kSecond);
  EXPECT_FALSE(IsRunning());
  EXPECT_LT(glm::distance(hero->feetPosition(), stop), 0.01f);
}

TEST_F(TouchTest, AThumbSteersWhileAPalmRests) {
  Down({5, 300});
  field.Steps(kSecond);
  Feed(InputEvent::Down, {400, 400}, 1);
  Feed(InputEvent::Move, {450, 400}, 1);
  EXPECT_TRUE(IsRunning());
  Up({5, 300});
  EXPECT_TRUE(IsRunning());
}

TEST_F(TouchTest, AThumbSteersThatComesDownAsTheOtherLifts) {
  Down({400, 400});
  engine::Input::Feed({.kind = InputEvent::Up, .finger = 0, .position = {400, 400}});
  Feed(InputEvent::Down, {600, 400}, 1);
  Feed(InputEvent::Move, {650, 400}, 1);
  EXPECT_TRUE(IsRunning());
}

TEST_F(TouchTest, AFingerThatStaysDownWhileTheAreaIsOffSteersNoMore) {
  Down({400, 400});
  Move({450, 400});
  HitBox::GetInstance()->Owner()->SetActive(false);
  EXPECT_FALSE(IsRunning());
  HitBox::GetInstance()->Owner()->SetActive(true);
  Move({500, 400});
  EXPECT_FALSE(IsRunning());
}

TEST_F(TouchTest, ADragDuringAStunRunsAfterItOnlyWhileTheFingerIsDown) {
  for (bool lifts : {true, false}) {
    hero->stateMngr.stateMngrOOC.addState(CLStateOOC::stun);
    Down({400, 400});
    Move({450, 400});
    if (lifts) Up({450, 400});
    EXPECT_FALSE(IsRunning());
    hero->stateMngr.stateMngrOOC.subState(CLStateOOC::stun);
    EXPECT_EQ(IsRunning(), !lifts);
  }
}

}  // namespace
}  // namespace Tolvane
