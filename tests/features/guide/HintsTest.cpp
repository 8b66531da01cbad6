// Hints, pictures, the phone and the marks of lessons.
#include <gmock/gmock.h>

#include "engine/render/LineRenderer.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/TextureWidget.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "features/guide/hints/PhoneDialogLayer.h"
#include "features/guide/hints/PicLayer.h"
#include "features/guide/hints/PicTextLayer.h"
#include "features/guide/hints/TeachingLayer.h"
#include "support/Stagehand.h"
#include "support/TestLessons.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

using engine::Side;
using enum PicTextLayer::ArrowStyle;
using CloseStyle = PicTextLayer::CloseStyle;
using ArrowCloseStyle = PicTextLayer::ArrowCloseStyle;
using Target = PicTextLayer::ArrowPositionStyle;
using Layer = PicLayer::PicInsertLayer;

class HintsTest : public testing::Test {
 protected:
  HintsTest() {
    engine::Find("/ui")->SetPosition({1000, 0, 0});  // as in the lobby
    player.Show(
        R"({"name": "target", "template": "ui/kit/button", "btnType": "confirmpanel_ok", "position": [200, -100, 0]})");
    player.Part<ButtonEx>("target")->onClick.Add([this] { ++clicks; });
  }

  static Stage& TheStage() { return *Stage::GetExistedInstance(); }
  static PicTextLayer& Hint() { return *TheStage().picTextLayer; }
  static PicLayer& Picture() { return *TheStage().picLayer; }
  static PhoneDialogLayer& Phone() { return *TheStage().dialogLayer; }
  static Vec2 PlaceOf(const Ref<engine::Anchor>& part) { return part->Owner()->LocalPosition(); }
  int ClicksAfterTap(Vec2 pixel) {
    player.FingerDown(pixel);
    player.FingerUp(pixel);
    return std::exchange(clicks, 0);
  }

  Stagehand player;
  TestLessons lessons;
  int clicks = 0;
};

TEST_F(HintsTest, TheArrowsTipLiesAtItsPlace) {
  // From the tip to the bubble's middle, as shares of half its size, and on which side of it the arrow stands
  const struct {
    PicTextLayer::ArrowStyle style;
    Vec2 way;
    float turn;
  } cases[] = {{Left, {1, 0}, 180},   {LeftTop, {1, -1}, 180},   {LeftBottom, {1, 1}, 180},
               {Right, {-1, 0}, 0},   {RightTop, {-1, -1}, 0},   {RightBottom, {-1, 1}, 0},
               {Top, {0, -1}, 90},    {TopLeft, {1, -1}, 90},    {TopRight, {-1, -1}, 90},
               {Bottom, {0, 1}, 270}, {BottomLeft, {1, 1}, 270}, {BottomRight, {-1, 1}, 270}};
  constexpr float kArrow = 72, kFromCorner = kArrow / 2 + 10;
  for (const auto& each : cases) {
    Hint().Show("Win all three fights of a quarter, and its chest is yours.", 30, 40, each.style, 5, Target::Anchor, "",
                Side::Center, ArrowCloseStyle::NoClose);
    const engine::Widget& bubble = *Hint().spriteBG;
    const Vec2 half = Vec2(bubble.Width(), bubble.Height()) / 2.0f;
    const bool isUpright = each.style >= Top;
    Vec2 middle = each.way * (half + kArrow);
    (isUpright ? middle.x : middle.y) =
        isUpright ? each.way.x * (half.x - kFromCorner) - 5 : each.way.y * (half.y - kFromCorner) - 5;
    const Vec2 actual = Vec2(bubble.Owner()->LocalPosition()) - Vec2(30, 40);
    EXPECT_LT(glm::distance(actual, middle), 1.5f)
        << static_cast<int>(each.style) << ": " << actual.x << " " << actual.y;
    EXPECT_NEAR(Hint().spriteArrow->Owner()->LocalEulerAngles().z, each.turn, 0.1f);
  }
  player.Wait(0.1f);
  player.Settle();
}

TEST_F(HintsTest, AHintWaitsForASlidingButton) {
  const Ref<SceneObject> target = player.Part("target");
  Hint().Show("Tap here.", 0, 0, Left, 0, Target::ButtonEX, "confirmpanel_ok", Side::Center, ArrowCloseStyle::Screen);
  for (int i = 0; i < 10; ++i) {
    target->SetLocalPosition({-400 + i * 20, 50, 0});
    player.world.Steps(1);
    EXPECT_FALSE(player.Sees("Tap here."));
  }
  player.world.Steps(3);
  EXPECT_TRUE(player.Sees("Tap here."));
  EXPECT_LT(glm::distance(PlaceOf(Hint().trsPosition), Vec2(-220, 50)), 0.1f);
}

TEST_F(HintsTest, ThePlayerClosesThem) {
  const Vec2 aside = {20, 20}, target = player.PixelOf("target");
  Hint().Show("Signs", "Tap the sign above a lit stone.", PicTextLayer::Style::Vertical, 0, 0, CloseStyle::Button,
              false);
  player.Wait(1);
  EXPECT_EQ(ClicksAfterTap(aside) + ClicksAfterTap(target), 0);
  EXPECT_FALSE(Hint().isNext());
  player.Tap("place/close");
  EXPECT_TRUE(Hint().isNext());
  EXPECT_FALSE(player.Sees("Tap the sign"));

  Hint().Show("", "Only a text.", PicTextLayer::Style::Text, 0, 0, CloseStyle::Screen, false);
  EXPECT_FALSE(Hint().isNext());
  player.Wait(1);
  EXPECT_EQ(ClicksAfterTap(aside), 0);
  EXPECT_TRUE(Hint().isNext());

  Hint().Show("", "Stays.", PicTextLayer::Style::Text, 0, 250, CloseStyle::NoClose, false);
  player.Wait(1);
  EXPECT_EQ(ClicksAfterTap(target), 1);
  EXPECT_TRUE(player.Sees("Stays."));

  player.Expect("ButtonEX 参数为空！");
  player.Expect("Mob 参数为空！");
  for (const Target kind : {Target::ButtonEX, Target::Mob})
    Hint().Show("x", 0, 0, Left, 0, kind, "", Side::Center, ArrowCloseStyle::Screen);
}

TEST_F(HintsTest, ABubbleBeyondTheScreenIsScaledDown) {
  const auto scaleAt = [&](float x) {
    Hint().Show("Win all three fights of a quarter, and its chest is yours.", x, 0, Right, 0, Target::Anchor, "",
                Side::Center, ArrowCloseStyle::NoClose);
    player.Wait(0.1f);
    return Hint().trsPosition->Owner()->LocalScale().x;
  };
  EXPECT_EQ(scaleAt(0), 1);
  EXPECT_NEAR(scaleAt(-300), 667.0f / (300 + 72 + static_cast<float>(Hint().spriteBG->Width())), 0.01f);

  std::string rows;
  for (int i = 0; i < 30; ++i) rows += "Tap the sign above a lit stone.\n";
  Hint().Show("", rows, PicTextLayer::Style::Text, 0, 0, CloseStyle::Button, false);
  player.Wait(1);
  player.Tap("place/close");
  EXPECT_TRUE(Hint().isNext());
}

TEST_F(HintsTest, PicturesPopInOnce) {
  player.Expect("调用不符合预定规则");
  player.Expect("调用顺序不符合约定");
  Picture().Change("Belfry", Layer::Conversation, 0, 0);
  EXPECT_FALSE(Picture().picTex->Owner()->ActiveSelf());
  Picture().InsertBegin("Belfry", Layer::Conversation, 10, 20);
  Picture().InsertBegin("Belfry", Layer::Teaching, 0, 0);
  EXPECT_EQ(Picture().picTex->Depth(), Stage::ConversationPicDepth);
  EXPECT_TRUE(TheStage().IsAnythingOnStageStillRunningAnim());
  EXPECT_LT(Picture().picTex->Owner()->LocalScale().x, 0.8f);
  player.Wait(0.6f);
  EXPECT_EQ(Picture().picTex->Owner()->LocalScale().x, 1);
  Picture().ShowPic("Gate", Layer::Dialog, 0, 0, false, 0);
  EXPECT_FALSE(Picture().IsRunningAnim());
  EXPECT_TRUE(Picture().isShowingPicOfCertainLayer(Layer::Dialog));

  Picture().ShowPic("Belfry", Layer::Dialog, 0, 0, false, 1);
  Picture().LetInstantFinish();
  player.Wait(0.5f);
  EXPECT_EQ(Picture().picTex->Owner()->LocalScale().x, 1);
  EXPECT_TRUE(Picture().IsRunningAnim()) << "the bar is not finished";
  EXPECT_NEAR(Picture()._slider->Value(), 0.5f, 0.1f);
  player.Wait(0.6f);
  EXPECT_FALSE(Picture().IsRunningAnim());
}

TEST_F(HintsTest, ACallIsTypedOnceItsBoxIsThere) {
  Phone().Begin(0, 100);
  Phone().Speak("Can you hear me?");
  player.Wait(0.3f);
  EXPECT_FALSE(Phone().textUI->GetIsRunningAnim());
  player.Wait(0.25f);
  EXPECT_TRUE(Phone().textUI->GetIsRunningAnim());
  Phone().Speak("Hello?");
  EXPECT_EQ(Phone().textUI->dialogLabel->Text(), "Hello?");
  Picture().ShowPic("Belfry", Layer::Dialog, 0, 0, false, 0);
  TheStage().ForceClear();
  EXPECT_FALSE(Phone().GetIsRunning());
  EXPECT_FALSE(Picture().IsRunning());

  Phone().Begin(0, 0);
  EXPECT_FALSE(TheStage().IsAnythingOnStageStillRunningAnim()) << "the last call ended in the middle of a line";
  Phone().Speak("Again");
  TheStage().LetInstantFinish();
  player.world.Steps(3);
  EXPECT_TRUE(Phone().textUI->GetIsRunningAnim());
  player.Expect(" dialog已经begin，不应重复初始化");
  Phone().Begin(0, 0);
}

TEST_F(HintsTest, TeachingMarksLieAtTheirObject) {
  TeachingLayer& layer = *TheStage().teachingLayer;
  layer.Begin();
  layer.ShowWord("Here", {10, 20, 0}, {5, 5, 0}, engine::Alignment::Left);
  EXPECT_EQ(layer.teachingLabel->Owner()->LocalPosition(), Vec3(15, 25, 0));
  layer.ShowLine({0, 0, 0}, {0, 0}, {100, 40});
  const std::vector<Vec3>& line = layer.teachingLine->frontLine->Points();
  ASSERT_EQ(line.size(), 5u);
  EXPECT_TRUE(engine::Near(line[2], {65, 14, 0}));
  layer.ShowMask({1, 2}, {0, 0, 0}, true);
  const auto square = layer.maskTex->Picture();
  layer.ShowMask({1, 2}, {0, 0, 0}, true);
  EXPECT_EQ(layer.maskTex->Picture(), square);
  EXPECT_EQ(layer.maskTex->Owner()->LocalScale(), Vec3(2, 4, 2));
  layer.ShowMask({1, 2}, {0, 0, 0}, false);
  EXPECT_NE(layer.maskTex->Picture(), square);
  layer.Hide();
  EXPECT_FALSE(player.Sees("Here"));
  layer.End();
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide::Content
