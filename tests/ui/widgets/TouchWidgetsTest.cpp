#include <gmock/gmock.h>

#include "core/GlobalObjects.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/UiStage.h"
#include "support/TestLog.h"
#include "ui/widgets/retired/SwitchButton.h"
#include "ui/widgets/touch/GestureListener.h"
#include "ui/widgets/touch/GridBaseOnOffset.h"
#include "ui/widgets/touch/ScrollViewBaseOnOffset.h"
#include "ui/widgets/touch/UIButtonLongPressTick.h"
#include "ui/widgets/touch/UIScreenClick.h"
#include "ui/widgets/touch/retired/HeroId.h"
#include "ui/widgets/touch/retired/SpecialScrollView.h"
#include "ui/widgets/touch/retired/TouchHelpers.h"

namespace Tolvane {
namespace {

using engine::InputEvent;
using testing::ElementsAre;

class TouchTest : public engine::UiStage {
 protected:
  Ref<engine::Panel> AddClip(float width, float height) {
    const Ref<engine::Panel> panel = Place(root_, {})->Add<engine::Panel>();
    panel->SetClipMode(engine::Clipping::Soft);
    panel->SetBaseRegion({0, 0, width, height});
    return panel;
  }
  Ref<engine::ScrollBar> AddBar() { return Place(root_, {600, 0})->Add<engine::ScrollBar>(); }
};

// Five cards, 100 apart.
class OffsetListTest : public TouchTest {
 protected:
  OffsetListTest() {
    for (int i = 0; i < 5; ++i) AddArea(list_, {}, 200, 90)->Owner()->Add<UIDragScrollViewBaseOnOffset>();
    grid_ = list_->Add<GridBaseOnOffset>();
    grid_->arrangement = engine::Grid::Vertical;
    grid_->cellHeight = 100;
    grid_->reset();
    view_ = list_->Add<ScrollViewBaseOnOffset>();
    view_->movement = engine::ScrollView::Vertical;
    view_->dragEffect = engine::ScrollView::Momentum;
    view_->smoothDragStart = false;
    view_->onDragFinished = [this] { ++releases_; };
    Step();
    grid_->SetOffset(100);
    Step(30);
  }

  void DragUp(float way, int frames) {
    Touch(InputEvent::Down, {});
    for (int i = 1; i <= frames; ++i) Touch(InputEvent::Move, {7, way * i / frames});
  }

  Ref<SceneObject> list_ = AddClip(300, 300)->Owner();
  Ref<GridBaseOnOffset> grid_;
  Ref<ScrollViewBaseOnOffset> view_;
  int releases_ = 0;
};

TEST_F(OffsetListTest, FollowsTheFingerAndGlidesToTheNearestSlot) {
  DragUp(130, 5);
  EXPECT_NEAR(grid_->offset(), 230, 0.2);
  EXPECT_TRUE(view_->isDragging());
  Step(15);
  Touch(InputEvent::Up, {7, 130});
  EXPECT_EQ(releases_, 1);
  EXPECT_GT(grid_->offset(), 200);
  Step(60);
  EXPECT_EQ(grid_->offset(), 200);
  EXPECT_EQ(grid_->chosenIndex(), 2);

  EXPECT_EQ(list_->Child(2)->LocalScale(), Vec3(1));
  EXPECT_NEAR(list_->Child(0)->LocalPosition().y, 183.33, 0.01);
  EXPECT_FLOAT_EQ(list_->Child(0)->LocalScale().x, 0.8f);
  EXPECT_FLOAT_EQ(list_->Child(0)->Get<engine::Widget>()->Alpha(), 0.84f);
}

TEST_F(OffsetListTest, AFlickCarriesItOnButNotBeyondTheLastSlot) {
  DragUp(240, 2);
  Touch(InputEvent::Up, {7, 240});
  Step(60);
  EXPECT_EQ(grid_->offset(), 400);
}

TEST_F(OffsetListTest, ATouchAfterAGlideDoesNotThrowTheList) {
  int arrivals = 0;
  grid_->SetFree(true);
  grid_->setTarget(3);
  grid_->onFinished = [&] { ++arrivals; };
  Step(60);
  EXPECT_EQ(arrivals, 1);
  Click({});
  Step(60);
  EXPECT_EQ(grid_->offset(), 300);
}

TEST_F(OffsetListTest, HalfWayRoundsToTheEvenSlot) {
  for (const auto& [offset, slot] : {std::pair{150, 2}, {250, 2}, {-80, 0}}) {
    grid_->SetOffset(offset);
    grid_->refreshTarget();
    EXPECT_EQ(grid_->chosenIndex(), slot) << offset;
  }
  EXPECT_EQ(grid_->checkOffset(), 80);
  view_->checkOffset(true);
  EXPECT_EQ(grid_->offset(), 0);
}

TEST_F(OffsetListTest, DragsAtHalfSpeedWhileTheContentIsOutside) {
  view_->dragEffect = engine::ScrollView::MomentumAndSpring;
  grid_->SetOffset(0);
  Step();
  DragUp(60, 2);
  EXPECT_NEAR(grid_->offset(), 30, 0.2);
}

TEST_F(OffsetListTest, IgnoresPressesWithoutAnAxisAndOnlyStopsForTheWheel) {
  view_->movement = engine::ScrollView::Custom;
  view_->customMovement = {};
  view_->disableDragIfFits = true;
  DragUp(60, 2);
  Touch(InputEvent::Up, {7, 60});
  EXPECT_EQ(releases_, 0);
  grid_->SetFree(true);
  view_->Scroll(3);
  EXPECT_FALSE(grid_->free());
  EXPECT_EQ(grid_->offset(), 100);
}

TEST_F(OffsetListTest, DragAmountsMoveTheClipAndTheBar) {
  view_->verticalScrollBar = AddBar();
  view_->ResetPosition();
  EXPECT_NEAR(view_->panel()->FinalRegion().y + 150, view_->bounds().max.y, 0.01);
  EXPECT_NEAR(view_->verticalScrollBar->Value(), 0, 0.001);
  view_->verticalScrollBar->SetValue(1);
  view_->UpdatePosition();
  EXPECT_NEAR(view_->panel()->FinalRegion().y - 150, view_->bounds().min.y, 0.01);
  EXPECT_NEAR(list_->LocalPosition().y, -view_->panel()->ClipOffset().y, 0.01);
  EXPECT_NEAR(view_->verticalScrollBar.As<engine::ScrollBar>()->BarSize(), 300 / view_->bounds().Size().y, 0.001);
}

TEST_F(TouchTest, AListWithoutChildrenLaysOutNothing) {
  const auto grid = Place(root_, {})->Add<GridBaseOnOffset>();
  grid->cellWidth = 0;
  Step();
  grid->SetFree(true);
  Step(60);
  EXPECT_EQ(grid->offset(), 0);
}

TEST_F(TouchTest, TheSpecialViewStopsShortOfTheTopAndLeadsASpring) {
  const Ref<engine::Panel> panel = AddClip(300, 300);
  AddArea(panel->Owner(), {}, 200, 1000);
  const auto view = panel->Owner()->Add<SpecialScrollView>();
  view->movement = engine::ScrollView::Vertical;
  view->verticalBar = AddBar();
  Step();
  view->ResetPosition();
  EXPECT_NEAR(panel->FinalRegion().y, 500 - 150 - 20, 0.01);
  EXPECT_NEAR(view->verticalBar->Value(), 0, 0.001);
  view->SetDragAmount(0, 0.5f, true);
  EXPECT_NEAR(view->verticalBar->Value(), 0.5, 0.001);
  panel->Owner()->Add<engine::PanelSpring>()->ve = false;
  view->UpdateBars(false);
  EXPECT_NEAR(view->verticalBar->Value(), 370.0 / 680, 0.001);
}

TEST_F(TouchTest, TellsGesturesApart) {
  using enum GestureResult::GestureTypes;
  using Direction = GestureResult::SwipeDirectionTypes;
  struct Case {
    std::vector<Vec2> points;
    int heldFrames;
    GestureResult::GestureTypes gesture;
    Direction direction = Direction::Unknown;
  };
  const Case cases[] = {
      {{{0, 0}, {6, 0}}, 0, GestureResult::GestureTypes::Click},
      {{{300, 0}}, 0, Unknown},  // beside the figure
      {{{0, 0}, {30, 0}}, 0, Unknown},
      {{{0, 0}, {20, 60}}, 0, Swipe, Direction::Up},
      {{{0, 0}, {-60, 20}}, 0, Swipe, Direction::Left},
      {{{0, 0}}, 30, LongPress},
      {{{0, 0}, {100, 0}, {0, 0}}, 30, Knead},
      {{{0, 0}, {400, 0}}, 30, Unknown},
  };
  AddArea(root_, {}, 100, 100)->Owner()->SetTag("Figure");
  camera_->Owner()->Get<engine::UiCamera>()->SetEventMask(0);  // the figure is no control
  const auto listener = root_->Add<GestureListener>();
  listener->cam = camera_;
  listener->eventTag = "Figure";
  int decided = 0;
  std::optional<GestureResult> ended;
  listener->OnGetGesture += [&](const GestureResult&) { ++decided; };
  listener->OnEnded += [&](const GestureResult& result) { ended = result; };
  Step();
  for (const Case& each : cases) {
    SCOPED_TRACE(&each - cases);
    decided = 0;
    Touch(InputEvent::Down, each.points.front());
    for (Vec2 point : each.points) Touch(InputEvent::Move, point);
    Step(each.heldFrames);
    EXPECT_EQ(decided, each.heldFrames > 0 ? 1 : 0);
    Touch(InputEvent::Up, each.points.back());
    EXPECT_EQ(decided, 1);
    EXPECT_EQ(ended.value().gestureTypes, each.gesture);
    EXPECT_EQ(ended.value().swipeDirection, each.direction);
  }

  ended.reset();
  Touch(InputEvent::Down, {300, 0});  // a palm that rests beside the figure
  Touch(InputEvent::Down, {}, 1);
  Touch(InputEvent::Up, {}, 1);
  EXPECT_EQ(ended.value().gestureTypes, Click);
  Touch(InputEvent::Up, {300, 0});

  ended.reset();
  listener->SetEnabled(false);
  Touch(InputEvent::Down, {});
  listener->SetEnabled(true);
  Touch(InputEvent::Up, {});
  EXPECT_FALSE(ended) << "the touch began while nobody listened";
}

class HeldButtonTest : public TouchTest {
 protected:
  HeldButtonTest() {
    button_->onTick = [this](int amount) { ticks_[engine::Time::Frame() - pressFrame_] = amount; };
    button_->onTickDone = [this] { ++ends_; };
    Step();
  }
  void Hold(int frames) {
    ticks_.clear();
    pressFrame_ = engine::Time::Frame();
    Touch(InputEvent::Down, {});
    Step(frames - 1);
  }

  Ref<UIButtonLongPressTick> button_ = AddArea(root_, {}, 100, 100)->Owner()->Add<UIButtonLongPressTick>();
  std::map<int, int> ticks_;  // amounts by frame
  int pressFrame_ = 0;
  int ends_ = 0;
};

TEST_F(HeldButtonTest, SpeedsUpByItsTableAndStartsOverAfterARelease) {
  using Ticks = std::map<int, int>;
  Hold(300);
  EXPECT_EQ(Ticks(ticks_.find(165), ticks_.find(167)), (Ticks{{165, 1}, {166, 2}}));
  EXPECT_EQ(ticks_[196], 4);
  EXPECT_EQ(ticks_[300], 8);
  Touch(InputEvent::Up, {});
  EXPECT_EQ(ends_, 1);
  Hold(61);
  EXPECT_EQ(ticks_, (Ticks{{1, 1}, {16, 1}, {31, 1}, {41, 1}, {51, 1}, {61, 1}}));
}

TEST_F(HeldButtonTest, KeepsItsTablesAgainstBadOnesAndEndsOnceWhenTheFingerLeaves) {
  engine::TestLog log;
  button_->ChangeTickFreq({30}, {6});
  button_->ChangeTickFreq({1, 2}, {1});
  EXPECT_EQ(log.Count("频度有误"), 1);
  Hold(240);
  EXPECT_EQ(ticks_.size(), 8u);
  Touch(InputEvent::Move, {200, 0});
  Step(40);
  Touch(InputEvent::Up, {200, 0});
  EXPECT_EQ(ticks_.size(), 8u);
  EXPECT_EQ(ends_, 1);
}

TEST_F(HeldButtonTest, DoesNotTickOnAfterItWasHiddenWhileHeld) {
  Hold(1);
  button_->Owner()->SetActive(false);
  Touch(InputEvent::Up, {});
  button_->Owner()->SetActive(true);
  Step(30);
  EXPECT_EQ(ticks_.size(), 1u);
}

TEST_F(TouchTest, EachTouchShowsAnEffectThatIsUsedAgain) {
  const auto window = GUtilUISuper::show<UIScreenClick>("UIScreenClick");
  window->Owner()->SetParent(root_, false);
  Step();
  const Ref<SceneObject> effects = window->Owner()->FindChild("TopLeft");
  Click({100, -50});
  Click({0, 0});
  const Ref<SceneObject> first = effects->FindChild("effect_0");
  EXPECT_LT(glm::distance(Vec2(root_->ToLocal(first->Position())), Vec2(100, -50)), 0.5);
  Step(50);
  EXPECT_FALSE(first->ActiveSelf());
  Click({0, 0});
  EXPECT_TRUE(first->ActiveSelf());
  EXPECT_GT(first->FindChild("ring")->Get<engine::Widget>()->Alpha(), 0.5);
  EXPECT_EQ(effects->ChildCount(), 3);
}

TEST_F(TouchTest, ASwitchGoesByItsPanelsOwnState) {
  using namespace Mirel::View::Panel;
  const auto panel = Place(root_, {})->Add<UIPanelSingle>();
  const auto button = AddArea(root_, {}, 100, 100)->Owner()->Add<Mirel::View::Panel::SwitchButton>();
  button->controlPanel = panel->Owner();
  std::string events;
  button->onOpenEvent.Add([&] { events += "open "; });
  button->onCloseEvent.Add([&] { events += "close "; });
  Step();
  Click({});
  panel->ClosePanel({});
  Click({});
  EXPECT_TRUE(panel->IsOpen());
  Click({});
  EXPECT_FALSE(panel->IsOpen());
  EXPECT_EQ(events, "open open close ");
}

TEST_F(TouchTest, AFlickTurnsOnePage) {
  const auto pages = AddArea(root_, {}, 600, 100)->Owner()->Add<DragMove>();
  pages->dragPanel = Place(root_, {});
  Step();
  for (const auto& [way, page] : {std::pair{50, 0}, {-50, 1}}) {
    Touch(InputEvent::Down, {});
    Touch(InputEvent::Move, {way, 0});
    Touch(InputEvent::Move, {-2 * way, 0});
    Touch(InputEvent::Up, {-2 * way, 0});
    EXPECT_EQ(GlobalObjects::list_current_index(), page);
  }
  Step(90);
  EXPECT_NEAR(pages->dragPanel->LocalPosition().x, 139 - 1000, 0.1);
}

TEST_F(TouchTest, SmallHelpersDoTheirOneThing) {
  const auto slots = root_->Add<CheckBox>();
  for (Ref<SceneObject>* box : {&slots->box1, &slots->box2, &slots->box3, &slots->box4}) {
    *box = Place(root_, {}, "slot");
    (*box)->Add<HeroId>();
    (*box)->Add<FocusableRect>();
  }
  slots->box1->Get<HeroId>()->heroId = "1001";
  slots->isBox4 = true;
  slots->Check();
  const engine::Type& type = *engine::TypeRegistry::Instance().Find("CheckBox");
  for (const char* flag : {"isBox1", "isBox2", "isBox3", "isBox4"})
    EXPECT_EQ(type.Get(&*slots, flag), engine::Value(flag == std::string("isBox2"))) << flag;
  Step();
  EXPECT_EQ(FocusableRect::GetObject("slot")->Owner(), slots->box1);

  const auto spread = AddClip(500, 100)->Owner()->Add<ChangeScrollViewDrag>();
  spread->Num = 4;
  spread->item = AddWidget(root_, {}, 80, 80)->Owner();
  spread->SetPostion(std::vector{1, 2});
  EXPECT_EQ(spread->space_between, 60);
}

}  // namespace
}  // namespace Tolvane
