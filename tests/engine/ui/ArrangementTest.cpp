#include <fmt/core.h>

#include "UiStage.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "engine/ui/WrapList.h"

namespace engine {
namespace {

class ArrangementTest : public UiStage {
 protected:
  // The places of the children, by name.
  static std::string Places(const Ref<SceneObject>& list) {
    std::string places;
    for (const auto& child : list->Children()) {
      Vec3 place = child->LocalPosition();
      places += fmt::format("{}({},{}) ", child->Name(), place.x, place.y);
    }
    return places;
  }
  Ref<ScrollView> AddView() {
    Ref<ScrollView> view = window_->Add<ScrollView>();
    window_->Get<Panel>()->SetBaseRegion({0, 0, 300, 200});
    return view;
  }
  Ref<SceneObject> window_ = Place(root_, {0, 0}), list_ = Place(window_, {0, 0}, "List");
};

TEST_F(ArrangementTest, AGridLaysItsActiveChildrenOut) {
  for (const char* name : {"c", "a", "hidden", "gone", "b"}) Place(list_, {5, 5}, name);
  list_->FindChild("hidden")->SetActive(false);
  Ref<Grid> grid = list_->Add<Grid>();
  grid->cellWidth = 10, grid->cellHeight = 20;
  grid->perLine = 2;
  Destroy(list_->FindChild("gone"));
  Step();
  EXPECT_EQ(Places(list_), "c(0,0) a(10,0) hidden(5,5) b(0,-20) ");
  grid->arrangement = Grid::Vertical;
  grid->sorting = Grid::ByName;
  grid->RepositionNextUpdate();
  Step();
  EXPECT_EQ(Places(list_), "c(10,0) a(0,0) hidden(5,5) b(0,-20) ");
  grid->sorting = Grid::Custom;
  grid->compare = [](Ref<SceneObject> a, Ref<SceneObject> b) { return -a->Name().compare(b->Name()); };
  grid->perLine = 0;
  grid->Reposition();
  EXPECT_EQ(Places(list_), "c(0,0) a(0,-40) hidden(5,5) b(0,-20) ");
}

TEST_F(ArrangementTest, ATableGivesEachRowAndColumnItsSize) {
  for (int width : {100, 300, 50, 20, 80}) AddWidget(list_, {0, 0}, width, width / 2);
  Destroy(list_->Child(1));
  Ref<Table> table = list_->Add<Table>();
  table->columns = 2;
  table->padding = {5, 0};
  table->Reposition();
  EXPECT_EQ(Places(list_), "Object(55,-25) Object(140,-12.5) Object(15,-55) Object(155,-70) ") << "centred widgets";
  table->columns = std::numeric_limits<int>::max();
  table->Reposition();
  EXPECT_EQ(Places(list_), "Object(55,-25) Object(140,-12.5) Object(185,-5) Object(245,-20) ") << "one row";
}

TEST_F(ArrangementTest, AWrapListGoesOnForEver) {
  Ref<ScrollView> view = AddView();
  view->movement = ScrollView::Vertical;
  for (int i = 0; i < 5; ++i) Place(list_, {0, 0}, std::to_string(i).c_str());
  std::string filled;
  Ref<WrapList> list = list_->Add<WrapList>();
  list->onItem = [&](Ref<SceneObject> child, int place) { filled += fmt::format("{}:{} ", child->Name(), place); };
  Step();
  EXPECT_EQ(filled, "0:0 1:1 2:2 3:3 4:4 3:-2 4:-1 ") << "two of five stand before the middle";
  filled.clear();
  view->MoveRelative({0, 100, 0});
  Step();
  EXPECT_EQ(filled, "3:3 ");
  EXPECT_EQ(list_->FindChild("3")->LocalPosition().y, -300);
}

TEST_F(ArrangementTest, ADragMeetsNoEdgeInAWrapList) {
  AddView();
  for (int i = 0; i < 7; ++i) AddArea(list_, {0, 0}, 100, 100)->Owner()->Add<DragScrollView>();
  list_->Add<WrapList>();
  Step();
  Touch(InputEvent::Down, {0, 0});
  for (int x = 20; x <= 620; x += 20) Touch(InputEvent::Move, {x, 0});
  EXPECT_NEAR(window_->LocalPosition().x, 600, 0.5f);
}

TEST_F(ArrangementTest, TheNearestChildIsCentred) {
  Ref<ScrollView> view = AddView();
  for (int i = 0; i < 5; ++i) AddWidget(list_, {i * 100, 0}, 90, 90)->Owner()->SetName(std::to_string(i));
  Ref<CenterOnChild> center = list_->Add<CenterOnChild>();
  int told = 0;
  center->OnCenter += [&](Ref<SceneObject> child) { ++told; };
  Step(2);
  view->MoveRelative({-180, 0, 0});
  center->Recenter();
  EXPECT_EQ(center->Centered()->Name(), "2");
  Step(60);
  EXPECT_EQ(window_->Get<Panel>()->ClipOffset(), Vec2(200, 0));
  EXPECT_GE(told, 2);

  for (bool restricted : {false, true}) {
    view->restrictWithinPanel = restricted;
    for (float notches : {-30, 30}) {
      view->Scroll(notches);
      Step(120);
      const bool atEnd = notches < 0;
      EXPECT_EQ(center->Centered()->Name(), atEnd ? "4" : "0") << "the wheel leaves none out of sight";
      EXPECT_EQ(window_->Get<Panel>()->ClipOffset(), Vec2(atEnd ? 400 : 0, 0));
    }
  }
}

TEST_F(ArrangementTest, ARowWithASingleCellAtItsEdgeIsCentredToo) {
  Ref<ScrollView> view = AddView();
  view->movement = ScrollView::Vertical;
  for (Vec2 place : {Vec2(-100, 0), Vec2(0, 0), Vec2(100, 0), Vec2(-100, -80)}) AddWidget(list_, place, 90, 70);
  Ref<CenterOnChild> center = list_->Add<CenterOnChild>();
  Step(2);
  view->MoveRelative({0, 80, 0});
  center->Recenter();
  EXPECT_EQ(center->Centered(), list_->Child(3));
}

}  // namespace
}  // namespace engine
