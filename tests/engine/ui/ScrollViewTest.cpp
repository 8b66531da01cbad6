#include "engine/ui/ScrollView.h"

#include "UiStage.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/ProgressBar.h"

namespace engine {
namespace {

// Ten items of 100 units below each other, of which 300 units are seen.
class ScrollViewTest : public UiStage {
 protected:
  ScrollViewTest() {
    panel_->SetClipMode(Clipping::Soft);
    panel_->SetBaseRegion({0, 0, 200, 300});
    view_->movement = ScrollView::Vertical;
    for (int i = 0; i < 10; ++i) {
      Ref<Widget> item = AddArea(view_->Owner(), {0, 100 - i * 100}, 200, 100);
      item->Owner()->Add<DragScrollView>();
      EventListener::Get(item->Owner())->onClick += [this, i](Ref<SceneObject>) { clicked_ = i; };
    }
    Step();
  }
  float Place() const { return view_->Owner()->LocalPosition().y; }  // 0 at the top, 700 at the end

  Ref<Panel> panel_ = UiStage::Place(root_, {0, 0})->Add<Panel>();
  Ref<ScrollView> view_ = panel_->Owner()->Add<ScrollView>();
  int clicked_ = -1;
};

TEST_F(ScrollViewTest, ADragScrollsAndDoesNotClick) {
  Click({0, 0});
  EXPECT_EQ(clicked_, 1);
  clicked_ = -1;
  Touch(InputEvent::Down, {0, 0});
  Touch(InputEvent::Move, {0, 12});
  EXPECT_TRUE(view_->IsDragging());
  EXPECT_EQ(Place(), 0) << "a smooth start leaves out the way to the drag";
  Touch(InputEvent::Move, {0, 42});
  EXPECT_NEAR(Place(), 30, 0.1f);
  EXPECT_NEAR(panel_->ClipOffset().y, -30, 0.1f);
  Step(10);
  Touch(InputEvent::Up, {0, 42});
  EXPECT_EQ(clicked_, -1);
  Step(5);
  EXPECT_NEAR(Place(), 30, 0.5f) << "held still before it was let go";

  Touch(InputEvent::Down, {0, 200});
  EXPECT_FALSE(view_->IsDragging());
  EXPECT_FALSE(UiEvents::Touch().pressed) << "items outside the clip are not hit";
}

TEST_F(ScrollViewTest, ItRunsOnAndSpringsBack) {
  int finished = 0;
  view_->OnDragFinished += [&] { ++finished; };
  Touch(InputEvent::Down, {0, -100});
  for (int y = -80; y <= 60; y += 20) Touch(InputEvent::Move, {0, y});
  float released = Place();
  Touch(InputEvent::Up, {0, 60});
  EXPECT_EQ(finished, 1);
  Step(60);
  EXPECT_GT(Place(), released + 50);
  EXPECT_LT(Place(), 700);

  view_->ResetPosition();
  Touch(InputEvent::Down, {0, 100});
  Touch(InputEvent::Move, {0, 80});
  Touch(InputEvent::Move, {0, 60});
  Touch(InputEvent::Move, {0, 0});
  EXPECT_NEAR(Place(), -20 - 30, 0.5f) << "beyond the end a drag counts half";
  Touch(InputEvent::Up, {0, 0});
  Step(60);
  EXPECT_NEAR(Place(), 0, 0.01f);

  Touch(InputEvent::Move, {0, 0}, -1);
  Input::Feed({.kind = InputEvent::Wheel, .wheel = -2});
  Step(60);
  EXPECT_NEAR(Place(), 200, 5) << "the wheel";
}

TEST_F(ScrollViewTest, AFingerThatStopsItDoesNotClick) {
  Touch(InputEvent::Down, {0, -100});
  for (int y = -80; y <= 60; y += 20) Touch(InputEvent::Move, {0, y});
  Touch(InputEvent::Up, {0, 60});
  Step(3);
  Click({0, 0});
  EXPECT_EQ(clicked_, -1);
  const float stopped = Place();
  Step(30);
  EXPECT_EQ(Place(), stopped);
  Click({0, 0});
  EXPECT_NE(clicked_, -1);
}

TEST_F(ScrollViewTest, AFingerThatCatchesItOnTheWayBackFromBeyondItsEndDoesNotClick) {
  Touch(InputEvent::Down, {0, 100});
  for (int y = 80; y >= -100; y -= 20) Touch(InputEvent::Move, {0, y});
  Touch(InputEvent::Up, {0, -100});
  Click({0, 0});
  EXPECT_EQ(clicked_, -1);
  Step(60);
  EXPECT_NEAR(Place(), 0, 0.01f);
  Click({0, 0});
  EXPECT_NE(clicked_, -1);
}

TEST_F(ScrollViewTest, ScrollsAfterTwoFingersHaveHeldOneItem) {
  for (int finger : {1, 2}) Touch(InputEvent::Down, {0, 0}, finger);
  for (int finger : {2, 1}) Touch(InputEvent::Up, {0, 0}, finger);
  Touch(InputEvent::Down, {0, 0});
  Touch(InputEvent::Move, {0, 12});
  Touch(InputEvent::Move, {0, 42});
  EXPECT_NEAR(Place(), 30, 0.1f);
}

TEST_F(ScrollViewTest, AmountsAndBars) {
  Ref<Widget> track = AddWidget(root_, {150, 0}, 10, 300);
  Ref<ScrollBar> bar = track->Owner()->Add<ScrollBar>();
  bar->foreground = AddWidget(track->Owner(), {0, 0}, 10, 300);
  view_->verticalBar = bar;
  Ref<ScrollView> second = view_;  // its Start has run: it takes the bar when told
  bar->onChange.Add({second, &ScrollView::UpdatePosition});
  view_->UpdateBars(true);
  EXPECT_EQ(bar->Value(), 0);
  EXPECT_NEAR(bar->BarSize(), 0.3f, 0.001f);
  view_->SetDragAmount(0, 1, true);
  EXPECT_EQ(Place(), 700);
  EXPECT_EQ(bar->Value(), 1);
  view_->SetDragAmount(0, 0.5f, false);
  EXPECT_EQ(Place(), 350);
  EXPECT_EQ(bar->Value(), 1);
  view_->MoveRelative({0, -175, 0});
  EXPECT_NEAR(bar->Value(), 0.25f, 0.001f);
  bar->SetValue(0.5f);
  EXPECT_NEAR(Place(), 350, 0.01f) << "the view follows the bar";
  EXPECT_EQ(bar->foreground->Height(), 90);

  view_->contentPivot = Side::Bottom;
  view_->ResetPosition();
  EXPECT_NEAR(Place(), 700, 0.01f);
  Destroy(view_->Owner()->Child(9));
  view_->ResetPosition();
  EXPECT_NEAR(Place(), 600, 0.01f) << "without the child that has just gone";
}

TEST_F(ScrollViewTest, ABarShowsWhereTheViewCanMoveOn) {
  AddArea(view_->Owner(), {0, 0}, 400, 100);  // wider than the view, which only moves up and down
  for (Ref<ProgressBar>* bar : {&view_->horizontalBar, &view_->verticalBar})
    *bar = AddWidget(root_, {150, 0}, 10, 300)->Owner()->Add<ScrollBar>();
  view_->UpdateBars(true);
  Step(20);
  EXPECT_EQ(view_->horizontalBar->Alpha(), 0);
  EXPECT_EQ(view_->verticalBar->Alpha(), 1);
}

TEST_F(ScrollViewTest, ABarFollowsTheSizeOfTheView) {
  const Ref<ScrollBar> bar = AddWidget(root_, {150, 0}, 10, 300)->Owner()->Add<ScrollBar>();
  view_->verticalBar = bar;
  view_->UpdateBars(true);
  bar->SetAlpha(0);
  const Ref<Widget> frame = AddWidget(root_, {0, 0}, 200, 700);
  panel_->bottomAnchor = {.target = frame->Owner()};
  Step(20);
  EXPECT_NEAR(bar->BarSize(), 0.5f, 0.001f);
  frame->SetHeight(500);
  Step(2);
  EXPECT_NEAR(bar->BarSize(), 0.4f, 0.001f) << "also when it can be seen already";
}

TEST_F(ScrollViewTest, ContentThatFitsNeedNoDrag) {
  for (int i = 9; i > 1; --i) Destroy(view_->Owner()->Child(i));
  view_->SetDragAmount(0, 1, false);
  EXPECT_EQ(Place(), 0) << "nothing is hidden that it could be scrolled to";
  view_->disableDragIfFits = true;
  Touch(InputEvent::Down, {0, 100});
  Touch(InputEvent::Move, {0, 50});
  EXPECT_FALSE(view_->IsDragging());
  EXPECT_EQ(Place(), 0);
  Touch(InputEvent::Up, {0, 50});

  view_->MoveRelative({0, 150, 0});  // as when it was longer
  Touch(InputEvent::Down, {0, 120});
  Touch(InputEvent::Up, {0, 120});
  Step(60);
  EXPECT_NEAR(Place(), 0, 0.01f) << "a touch brings it back";
}

TEST_F(ScrollViewTest, AListThatWasNotScrolledStaysThoughAGlowJutsOut) {
  for (int i = 9; i > 1; --i) Destroy(view_->Owner()->Child(i));
  view_->disableDragIfFits = true;
  // In the second view the list begins higher than it was laid out; in the third, glow and items are larger than the
  // view.
  for (auto [middle, more] : {std::pair(0, 0), {10, 0}, {0, 90}}) {
    panel_->SetBaseRegion({0, middle, 200, 300});
    Ref<Widget> last = AddArea(view_->Owner(), {0, -50 - more / 2}, 200, more);
    view_->ResetPosition();
    EXPECT_EQ(Place(), middle);
    Ref<Widget> glow = AddArea(view_->Owner(), {0, 100}, 200, 150);
    Touch(InputEvent::Down, {0, -20});
    Touch(InputEvent::Up, {0, -20});
    Step(60);
    EXPECT_FALSE(view_->RestrictWithinBounds(true));
    EXPECT_EQ(Place(), middle);
    Destroy(glow->Owner());
    Destroy(last->Owner());
  }
}

TEST_F(ScrollViewTest, WhenTheFirstItemsAreGoneTheNextComeIntoView) {
  view_->ResetPosition();
  for (int i : {1, 0}) Destroy(view_->Owner()->Child(i));
  EXPECT_TRUE(view_->RestrictWithinBounds(true));
  EXPECT_EQ(Place(), 200);
}

TEST_F(ScrollViewTest, WhatSticksOutSidewaysDoesNotSlowADrag) {
  panel_->SetBaseRegion({-20, 0, 200, 300});
  Touch(InputEvent::Down, {0, 0});
  Touch(InputEvent::Move, {0, 12});
  Touch(InputEvent::Move, {0, 42});
  EXPECT_NEAR(Place(), 30, 0.1f);
}

TEST_F(ScrollViewTest, APlaceSetByCodeEndsTheRun) {
  Touch(InputEvent::Down, {0, -100});
  for (int y = -80; y <= 60; y += 20) Touch(InputEvent::Move, {0, y});
  Touch(InputEvent::Up, {0, 60});
  view_->ResetPosition();
  Step(30);
  EXPECT_NEAR(Place(), 0, 0.01f);
}

TEST_F(ScrollViewTest, AnItemIsShownAsNearToTheMiddleAsTheEndsAllow) {
  for (auto [item, place] : {std::pair(5, 400), {9, 700}, {0, 0}}) {
    view_->ScrollTo(view_->Owner()->Child(item));
    EXPECT_EQ(Place(), place) << item;
  }
}

TEST_F(ScrollViewTest, CodeMovesItByTheContentOfThatMoment) {
  view_->SetDragAmount(0, 1, false);
  Destroy(view_->Owner()->Child(9));
  EXPECT_TRUE(view_->RestrictWithinBounds(true));
  EXPECT_EQ(Place(), 600);
  AddWidget(view_->Owner(), {0, -900}, 200, 100);
  view_->SetDragAmount(0, 1, false);
  EXPECT_EQ(Place(), 800);
  view_->Owner()->SetActive(false);
  view_->ResetPosition();
  EXPECT_EQ(Place(), 0) << "also while it is hidden";
}

}  // namespace
}  // namespace engine
