#include "engine/tween/Sequence.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/math/Curve.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/ui/Widget.h"

namespace engine {
namespace {

using testing::ElementsAre;

class TweenTest : public testing::Test {
 protected:
  Delegate<void()> Note(std::string text) {
    return [this, text] { calls.push_back(text); };
  }
  World world;
  std::vector<std::string> calls;
  Ref<SceneObject> object = SceneObject::Create("Box");
};

TEST_F(TweenTest, OfNoTimeTellsStartUpdateAndCompleteOnce) {
  float value = 0;
  Tween tween = Tween::Of(1.0f, 5.0f, 0, [&](float v) { value = v; });
  tween.OnStart(Note("start")).OnComplete(Note("complete"));
  tween.OnUpdate([&](float share) { calls.push_back("update " + std::to_string(share)); });
  EXPECT_TRUE(calls.empty());
  world.Steps(3);
  EXPECT_THAT(calls, ElementsAre("start", "update 1.000000", "complete"));
  EXPECT_EQ(value, 5);
  EXPECT_FALSE(tween.IsAlive());
}

TEST_F(TweenTest, EndsInSilenceWithWhatItBelongsTo) {
  struct Target : Object {
    void Set(float) {}
  };
  auto owner = std::make_unique<Target>();
  auto target = std::make_unique<Target>();
  const std::vector<Tween> tweens = {
      Tween::Move(object, {1, 0, 0}, 0.1f), Tween::Of(0, 1, 0.1f, [](int) {}).Owner(owner.get()),
      Tween::Of(0.0f, 1.0f, 0.1f, {target.get(), &Target::Set}), Tween::Of(0, 1, 0.1f, [](int) {})};
  for (Tween tween : tweens) tween.OnComplete(Note("complete"));
  Sequence sequence;
  sequence.Append(Tween::Scale(object, {2, 2, 2}, 0.1f).OnComplete(Note("part")))
      .AppendCallback(Note("sequence goes on"));
  world.Step(0.05);

  Destroy(object);
  owner.reset();
  target.reset();
  Tween(tweens[3]).Kill();
  for (const Tween& tween : tweens) EXPECT_FALSE(tween.IsAlive());
  world.Step(1);
  EXPECT_THAT(calls, ElementsAre("sequence goes on"));
}

TEST_F(TweenTest, ReadsItsStartBehindTheDelay) {
  Tween::Move(object, {10, 0, 0}, 1).By(Ease::Linear).Delay(0.5f);
  world.Step(0.25);
  object->SetPosition({6, 0, 0});
  world.Step(0.75);
  EXPECT_FLOAT_EQ(object->Position().x, 8);
  EXPECT_TRUE(Tween::IsMoving(object));
  Tween::KillAll(object);
  world.Step(1);
  EXPECT_FLOAT_EQ(object->Position().x, 8);
  EXPECT_FALSE(Tween::IsMoving(object));
}

TEST_F(TweenTest, RunsOnItsClockInPassesAndAlongCurves) {
  std::vector<int> steps;
  Tween::Of(0, 10, 1, [&](int v) { steps.push_back(v); }).By(Ease::Linear).Loops(2).Unscaled();
  float scaled = 0, curved = 0;
  Tween::Of(0.0f, 1.0f, 1, [&](float v) { scaled = v; });
  Tween::Of(0.0f, 10.0f, 1, [&](float v) { curved = v; })
      .Unscaled()
      .By(Curve{{{0, 0, 0, 3}, {0.5f, 1.5f, 3, -1}, {1, 1, -1, 0}}});
  Time::SetScale(0);
  world.Steps(2, 0.26);
  EXPECT_GT(curved, 14);
  world.Steps(4, 0.26);
  EXPECT_EQ(steps, (std::vector<int>{3, 5, 8, 10, 0, 3, 6}));  // whole numbers are rounded; a pass ends at its end
  EXPECT_EQ(scaled, 0);
  EXPECT_EQ(curved, 10);
}

TEST_F(TweenTest, TurnsTheShorterWay) {
  object->SetEulerAngles({0, 350, 0});
  Tween::Rotate(object, {0, 10, 0}, 1).By(Ease::Linear);
  world.Step(0.75);
  EXPECT_NEAR(object->EulerAngles().y, 5, 0.01);
}

TEST_F(TweenTest, FadesARectUntilItGoes) {
  Ref<Widget> widget = object->Add<Widget>();
  Tween fade = Tween::Fade(widget, 0, 1).By(Ease::Linear);
  world.Step(0.25);
  EXPECT_FLOAT_EQ(widget->Alpha(), 0.75f);
  EXPECT_TRUE(Tween::IsMoving(object));
  Destroy(widget);
  EXPECT_FALSE(fade.IsAlive());
  world.Step(1);
}

TEST_F(TweenTest, KeptOneGoesOnToANewEndFromWhereItStands) {
  float value = 0;
  int rounds = 0;
  Tween tween = Tween::Of(0.0f, 10.0f, 1, [&](float v) { value = v; }).By(Ease::Linear).Delay(0.5f).Keep();
  tween.OnComplete([&, tween]() mutable {
    if (++rounds > 1) return;
    tween.ChangeEnd(20.0f, 2);
    tween.Restart(false);
  });
  world.Step(1.5);
  EXPECT_EQ(value, 10);
  world.Step(1);
  EXPECT_FLOAT_EQ(value, 15);
  tween.ChangeEnd(0.0f);  // under way: as long as before
  world.Step(1);
  EXPECT_FLOAT_EQ(value, 7.5f);
  world.Step(1);
  EXPECT_EQ(value, 0);
  EXPECT_EQ(rounds, 2);
  EXPECT_FALSE(tween.IsPlaying());
  tween.Restart();
  EXPECT_TRUE(tween.IsPlaying());
}

TEST_F(TweenTest, SequenceHeldInACallbackKeepsTheLaterPartsWhole) {
  float third = 0;
  Sequence sequence;
  auto part = [](Delegate<void(float)> set) { return Tween::Of(0.0f, 1.0f, 0.1f, std::move(set)).By(Ease::Linear); };
  sequence.Append(part([](float) {}).OnStart(Note("1")).OnComplete(Note("1 done")));
  sequence.Append(part([](float) {}).OnComplete([&] { sequence.Pause(); }));
  sequence.Append(part([&](float v) { third = v; }).OnStart(Note("3")));
  sequence.AppendCallback(Note("end")).OnComplete(Note("complete"));
  world.Steps(3, 1);
  EXPECT_THAT(calls, ElementsAre("1", "1 done"));

  sequence.Play();
  world.Step(0.05);
  EXPECT_FLOAT_EQ(third, 0.5f);
  world.Step(0.05);
  EXPECT_THAT(calls, ElementsAre("1", "1 done", "3", "end", "complete"));
}

TEST_F(TweenTest, SequenceAppendsBehindWhatWasInserted) {
  Sequence sequence;
  for (float at : {0.0f, 0.1f}) {
    std::string name = at > 0 ? "b" : "a";
    sequence.Insert(at, Tween::Of(0, 1, 0.2f, [](int) {}).OnStart(Note(name)));
    sequence.AppendCallback(Note("behind " + name));
  }
  sequence.AppendInterval(0.5f).OnComplete(Note("complete"));
  world.Step(0.15);
  EXPECT_THAT(calls, ElementsAre("a", "b"));
  world.Step(0.15);
  EXPECT_THAT(calls, ElementsAre("a", "b", "behind a", "behind b"));
  sequence.Complete();
  EXPECT_EQ(calls.back(), "complete");
}

TEST(EaseTest, BeginsAt0AndEndsAt1) {
  for (int ease = 0; ease <= static_cast<int>(Ease::OutBounce); ++ease) {
    SCOPED_TRACE(ease);
    EXPECT_NEAR(Eased(Ease(ease), 0.0001f), 0, 0.001);
    EXPECT_NEAR(Eased(Ease(ease), 0.9999f), 1, 0.001);
  }
  EXPECT_FLOAT_EQ(Eased(Ease::InOutQuad, 0.75f), 0.875f);
  EXPECT_FLOAT_EQ(Eased(Ease::OutQuart, 0.5f), 0.9375f);
  EXPECT_GT(Eased(Ease::OutBack, 0.7f), 1);
  EXPECT_FLOAT_EQ(Eased(Ease::OutBounce, 1.5f / 2.75f), 0.75f);
}

}  // namespace
}  // namespace engine
