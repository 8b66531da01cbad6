#include "engine/ui/UiTween.h"

#include "UiStage.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

class UiTweenTest : public UiStage {
 protected:
  float Alpha() const { return widget_->Alpha(); }
  Ref<Widget> widget_ = AddWidget(root_, {0, 0}, 100, 100);
  int finished_ = 0;
};

TEST_F(UiTweenTest, GoesFromThePresentValueAndEndsOnce) {
  widget_->SetAlpha(0.5f);
  Time::SetScale(0);
  Ref<TweenAlpha> tween = TweenAlpha::Begin(widget_->Owner(), 1, 0);
  tween->onFinished.Add([&] { finished_ += UiTween::Current() == tween; });
  Step(15);
  EXPECT_NEAR(Alpha(), 0.25f, 0.001f) << "on time of its own";
  EXPECT_EQ(TweenAlpha::Begin(widget_->Owner(), 0.5f, 1), tween);
  tween->onFinished.Add([&] { ++finished_; });
  Step(14);
  EXPECT_EQ(finished_, 0);
  Step();
  EXPECT_EQ(Alpha(), 1);
  Step(10);
  EXPECT_EQ(finished_, 1);
  EXPECT_FALSE(tween->Enabled());

  tween->PlayReverse();
  Step(15);
  EXPECT_NEAR(Alpha(), 0.25f, 0.001f) << "back to where it began";
  tween->duration = 0;
  tween->PlayForward();
  Step();
  EXPECT_EQ(Alpha(), 1);

  finished_ = 0;
  TweenAlpha::Begin(widget_->Owner(), 0, 0)->onFinished.Add([&] { ++finished_; });
  Destroy(widget_->Owner());
  Step();
  EXPECT_EQ(finished_, 0) << "nobody hears of what is destroyed";
}

TEST_F(UiTweenTest, WaitsAndTurnsAndBends) {
  Ref<TweenPosition> tween = TweenPosition::Begin(widget_->Owner(), 0.1f, {30, 0, 0});
  tween->delay = 0.1f;
  auto x = [&] { return std::round(widget_->Owner()->LocalPosition().x); };
  Step(3);
  EXPECT_EQ(x(), 0);
  Step(2);
  EXPECT_EQ(x(), 20);
  tween->ResetToBeginning();
  EXPECT_EQ(x(), 0);
  Step(3);
  EXPECT_EQ(x(), 0) << "its delay is ahead again";

  tween->delay = 0;
  tween->style = UiTween::PingPong;
  Step(4);
  EXPECT_EQ(x(), 20);
  tween->style = UiTween::Loop;
  tween->PlayForward();
  Step(2);
  EXPECT_EQ(x(), 10);

  tween->ResetToBeginning();
  tween->curve.keys = {{0, 0}, {1, 2}};
  tween->curve.Straighten();
  Step(2);
  EXPECT_EQ(x(), 40) << "beyond the end";
}

TEST_F(UiTweenTest, EachMovesItsValue) {
  Ref<SceneObject> object = widget_->Owner();
  TweenScale::Begin(object, 0, {2, 2, 2});
  TweenRotation::Begin(object, 0, {0, 0, 90});
  TweenColor::Begin(object, 0, {1, 0, 0, 1});
  TweenWidth::Begin(object, 0, 50);
  TweenHeight::Begin(object, 0, 60);
  Step();
  EXPECT_EQ(object->LocalScale(), Vec3(2));
  EXPECT_NEAR(object->LocalEulerAngles().z, 90, 0.01f);
  EXPECT_EQ(widget_->Tint(), (Color{1, 0, 0, 1}));
  EXPECT_EQ(widget_->Width(), 50);
  EXPECT_EQ(widget_->Height(), 60);
}

}  // namespace
}  // namespace engine
