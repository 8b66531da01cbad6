#include "features/lobby/HeroInteraction.h"

#include <gtest/gtest.h>

#include "core/GlobalObjects.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiCamera.h"
#include "engine/ui/UiEvents.h"
#include "features/lobby/LiuLiAnimStateComponet.h"
#include "features/lobby/MainUIRoot.h"
#include "features/lobby/retired/InteractionUtils.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ObservablePlayer.h"
#include "support/Player.h"
#include "ui/widgets/ConfirmPanel.h"

namespace Tolvane {
namespace {

using Gesture = GestureResult::GestureTypes;

class HeroInteractionTest : public testing::Test {
 protected:
  HeroInteractionTest() {
    player.EnterLobby();
    hero = GlobalObjects::MainUIRoot->HeroContainer;
    interaction = hero->Get<HeroInteraction>();
    animator = hero->GetInChildren<engine::Animator>();
  }
  Ref<SceneObject> Region(const std::string& name) const {
    for (const auto& region : hero->GetAllInChildren<engine::Collider>(true)) {
      if (region->Owner()->Name() == name) return region->Owner();
    }
    return nullptr;
  }
  void Make(Gesture gesture, const std::string& region) {
    std::vector<Vec2> track{{0, 100}, {0, 0}};  // downwards
    interaction->OnGetGesture(GestureResult(
        "", gesture, std::make_shared<GestureResult::Points>(track),
        std::make_shared<GestureResult::Colliders>(GestureResult::Colliders{Region(region)->Get<engine::Collider>()})));
  }

  Player player;
  Ref<SceneObject> hero;
  Ref<HeroInteraction> interaction;
  Ref<engine::Animator> animator;
};

TEST_F(HeroInteractionTest, AnswersAGestureUntilAHigherOneComes) {
  using enum GestureResult::GestureTypes;
  struct Case {
    const char* name;
    std::vector<Gesture> gestures;  // on her body
    const char* state;
  };
  const Case cases[] = {{"one tap", {Click}, "wave"},
                        {"a second one changes nothing", {Click, Click}, "wave"},
                        {"three in a row", {Click, Click, Click}, "cheer"},
                        {"three in a row after others", {Click, Swipe, Click, Click, Click}, "cheer"},
                        {"an unanswered one forgets those before", {Swipe, Click}, "wave"},
                        {"nothing overrides three in a row", {Click, Click, Click, LongPress}, "cheer"},
                        {"an unclear one begins anew", {Click, Unknown, LongPress}, "wave"}};
  for (const Case& each : cases) {
    interaction->Init();
    animator->Play("Idle");
    for (const Gesture gesture : each.gestures) Make(gesture, "body");
    EXPECT_EQ(animator->State(), each.state) << each.name;
  }
}

TEST_F(HeroInteractionTest, NeedsTheInteractionAndTheRightRegion) {
  animator->Play("Idle");
  Make(Gesture::Swipe, "head");
  EXPECT_EQ(animator->State(), "Idle") << "the bow is still locked";
  CurrentPlayer().GetActionById(2)->Unlock = true;
  Make(Gesture::Swipe, "body");
  EXPECT_EQ(animator->State(), "Idle");
  Make(Gesture::Swipe, "head");
  EXPECT_EQ(animator->State(), "bow");
}

TEST_F(HeroInteractionTest, FeelsTouchesOnlyInTheCloseUp) {
  auto touchHead = [&] {
    const Vec2 pixel = engine::Camera::Main()->WorldToScreen(Region("head")->Position());
    player.FingerDown(pixel);
    player.FingerUp(pixel);
  };
  player.Tap("buttons/hero");
  player.WaitFor("Gestures");
  touchHead();
  EXPECT_EQ(animator->State(), "laugh");
  player.WaitUntil([&] { return animator->State() == "Idle"; }, "the end of her laugh");
  Mirel::View::Panel::ConfirmPanel::GetInstance()->OpenPanel("A window", "before her", {});
  player.Settle();
  touchHead();
  EXPECT_EQ(animator->State(), "Idle");
  player.Back();
  player.Back();
  player.WaitFor("Summon");
  EXPECT_FALSE(Region("head")->Get<engine::Collider>()->Enabled());
}

TEST_F(HeroInteractionTest, MakesASmallMoveNowAndThen) {
  for (const char* resting : {"standby", "Idle"}) {
    animator->Play(resting);
    player.WaitUntil([&] { return animator->State() != resting; }, "a small move", 6);
    player.WaitUntil([&] { return animator->State() == resting; }, "the end of the move", 6);
  }
}

TEST_F(HeroInteractionTest, TheFestivalComesNearWhileItIsOn) {
  const Ref<LiuLiAnimStateComponet> festival = engine::FindFirst<LiuLiAnimStateComponet>();
  const Ref<engine::Animator> model = festival->Owner()->Get<engine::Animator>();
  auto& play = CurrentUser().getActivityPlay();
  play.SetActOpen(false);
  festival->Open();
  EXPECT_EQ(model->State(), "back");
  play.SetActOpen(true);
  festival->Open();
  player.WaitUntil([&] { return model->State() == "standbyOpen"; }, "the balloon", 12);
}

TEST_F(HeroInteractionTest, InputSleepsForItsTimeAndIsNotProlonged) {
  const Ref<engine::UiCamera> camera = engine::UiEvents::View()->Owner()->Get<engine::UiCamera>();
  InteractionUtils::Sleep(1);
  InteractionUtils::Sleep(60);
  EXPECT_FALSE(camera->UseTouch() || camera->UseMouse() || camera->UseKeys() || camera->UseController());
  player.Wait(1.2f);
  EXPECT_TRUE(camera->UseTouch() && camera->UseMouse() && camera->UseKeys() && camera->UseController());
}

}  // namespace
}  // namespace Tolvane
