/*
 * Builds animator controllers from move texts and plays them on a small model, reading back the
 * transforms of its joints. Animate makes the objects first and then the controller, so that the
 * paths in the moves meet joints that exist. Show jumps straight to a frame of a state, while the
 * tests about transitions let the World step, because a change of state needs time to run.
 */
#include "engine/models/Moves.h"

#include <gmock/gmock.h>

#include "engine/animation/Animator.h"
#include "engine/app/World.h"
#include "engine/models/Model.h"
#include "engine/models/TestScripts.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

class MovesTest : public testing::Test {
 protected:
  Asset<AnimatorController> Build(const std::string& text) const {
    return BuildMoves("test", ModelScript("test.moves", "figure doll named root\n" + text), ScriptsOf({}), models_);
  }
  void Animate(const std::string& text) {
    Ref<SceneObject> unit = SceneObject::Create("unit");
    Model::BuildNamed("doll", models_, {}).MakeObjects(SceneObject::Create("root", unit));
    arm_ = unit->FindChild("root/hips/Upper Arm");
    stars_ = unit->FindChild("root/stars");
    animator_ = unit->Add<Animator>();
    animator_->SetController(Build(text));
  }
  void Show(const char* state, float frame) {
    animator_->Play(state);
    // Frames are counted at 30 a second, so frame 6 is 0.2 seconds into the state.
    animator_->Advance(frame / 30);
  }

  World world_;
  ScriptFinder models_ = ScriptsOf(
      {{"doll",
        R"(figure 8; joint hips; joint arm of hips at 1 0 0 turn 0 0 20 named "Upper Arm"; joint stars hidden)"}});
  Ref<Animator> animator_;
  Ref<SceneObject> arm_, stars_;
};

TEST_F(MovesTest, AStateLeavesNothingBehindInTheNext) {
  Animate(R"(pose raised  arm 0 0 90 at 0 1 0
             state rest;  key 0
             state wave;  key 0 raised stars shown;  key 6 raised arm 0 0 50 scale 2 2 2
             state greet like wave)");
  Show("greet", 0);
  EXPECT_TRUE(stars_->ActiveSelf());
  Show("greet", 6);
  EXPECT_NEAR(arm_->LocalEulerAngles().z, 50, 0.01f);
  // "at" is added to the model's place, 1 0 0 plus 0 1 0, while an angle replaces the model's: 50,
  // not 70. Key 6 names only a new angle and scale, so the place still comes from the pose.
  EXPECT_TRUE(Near(arm_->LocalPosition(), {1, 1, 0}));

  Show("wave", 3);
  // The key of "rest" names no joint, so the model's own values must be written for whatever
  // another state has moved, scaled or shown.
  Show("rest", 0);
  EXPECT_NEAR(arm_->LocalEulerAngles().z, 20, 0.01f) << "as in the model";
  EXPECT_TRUE(Near(arm_->LocalPosition(), {1, 0, 0}));
  EXPECT_TRUE(Near(arm_->LocalScale(), {1, 1, 1}));
  EXPECT_FALSE(stars_->ActiveSelf());
}

TEST_F(MovesTest, AMotionRunsThroughKeysOnItsWayAndNeverOvershoots) {
  Animate("state sway loop 20;  key 0 arm at 0 1 0;  key 2 arm at 0 2 0;  key 10 arm at 0 1 0;  key 15 arm at 0 0 0");
  auto heightAt = [&](float frame) {
    Show("sway", frame);
    return arm_->LocalPosition().y;
  };
  // The keys lie between 0 and 2, and so must the curve, within 0.001. Forty frames cover the loop
  // of 20 twice.
  for (int frame = 0; frame < 40; ++frame) EXPECT_NEAR(heightAt(float(frame)), 1, 1.001f) << frame;
  EXPECT_GT(heightAt(20.25f) - heightAt(19.75f), 0.1f) << "no halt where the loop closes";
  EXPECT_NEAR(heightAt(2.1f), heightAt(1.9f), 0.02f) << "at rest where it turns";
}

TEST_F(MovesTest, OneStateFollowsAnotherByItself) {
  Animate("state rest loop 9; key 0;  state wave then rest; key 0; key 6 arm 0 0 90;  start wave");
  // "wave" ends with its last key at frame 6: after 5 steps it still plays, after 8 it has given
  // way.
  world_.Steps(5);
  EXPECT_EQ(animator_->State(), "wave");
  world_.Steps(3);
  EXPECT_EQ(animator_->State(), "rest");
}

TEST_F(MovesTest, ParametersChooseTheWayAtTheEndOfALoop) {
  Animate(R"(parameter mood;  parameter free
             state rest loop 9; key 0
             state wave then rest; key 0; key 6 arm 0 0 90
             way rest wave mood 2 free 1)");
  animator_->SetInt("mood", 2);
  // Twenty steps pass the end of the loop of 9 twice, and still one condition alone must not open
  // the way.
  world_.Steps(20);
  EXPECT_EQ(animator_->State(), "rest") << "one condition does not hold";
  animator_->Play("rest");
  animator_->SetBool("free", true);
  // Both conditions hold now, but 5 steps stay inside the loop. After 13 its end has passed, and
  // "wave", 6 frames long, has not yet returned to "rest".
  world_.Steps(5);
  EXPECT_EQ(animator_->State(), "rest");
  world_.Steps(8);
  EXPECT_EQ(animator_->State(), "wave");
}

TEST_F(MovesTest, MistakesAreRefusedWithTheirLine) {
  // Joints and poses share one set of names. Keys start at 0, rise strictly and stay within the
  // loop, and a state can only refer to those above it.
  const std::pair<const char*, const char*> cases[] = {
      {"pose a  leg 0 0 0", "line 2: there is no joint or pose \"leg\""},
      {"pose a  arm 0 0", "line 2: a number is missing"},
      {"pose arm", "the name \"arm\" is taken"},
      {"key 0", "a key follows a state"},
      {"state a; key 3", "keys rise from frame 0"},
      {"state a; key 0; key 4; key 4", "keys rise from frame 0"},
      {"state a loop 4; key 0; key 5", "keys rise from frame 0"},
      {"state a loop 0", "at least one frame"},
      {"state a", "the state \"a\" has no keys"},
      {"state a then a", "there is no state \"a\" before this line"},
      {"state a; key 0; state a", "there is a state \"a\" already"},
      {"state a forever", "unknown word \"forever\""},
      {"use", "ends too early"},
  };
  for (auto [line, refusal] : cases) {
    std::string text = line;
    EXPECT_THAT(RefusalOf([&] { Build(text); }), testing::HasSubstr(refusal)) << line;
  }
}

}  // namespace
}  // namespace engine
