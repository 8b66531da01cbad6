// A list of 500 cells, still and scrolling. Nothing may be allocated, and the still one may build no geometry.
#include <fmt/format.h>

#include "Allocations.h"
#include "engine/app/World.h"
#include "engine/physics/Collider.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiRoot.h"

namespace engine {
namespace {

constexpr double kFrame = 1 / 30.0;

struct List {
  World world;
  Ref<ScrollView> view;
  int64_t fills = 0;

  List() {
    Ref<SceneObject> root = SceneObject::Create("Root");
    root->Add<UiRoot>();
    view = AddChild(root)->Add<ScrollView>();
    view->movement = ScrollView::Vertical;
    view->Owner()->Get<Panel>()->SetClipMode(Clipping::Soft);
    view->Owner()->Get<Panel>()->SetBaseRegion({0, 0, 600, 600});
    Ref<Grid> grid = AddChild(view->Owner())->Add<Grid>();
    grid->perLine = 5;
    grid->cellWidth = grid->cellHeight = 110;
    for (int i = 0; i < 500; ++i) AddCell(grid->Owner(), i);
    world.Steps(3, kFrame);
    view->ResetPosition();
    world.Steps(3, kFrame);
  }

  // A frame that can be touched, with a picture and a text.
  void AddCell(const Ref<SceneObject>& list, int number) {
    Ref<SceneObject> cell = AddChild(list);
    AddPicture(cell, 100)->SetResizeCollider(true);
    cell->Add<BoxCollider>();
    cell->Add<DragScrollView>();
    AddPicture(AddChild(cell), 60)->SetDepth(1);
    Ref<Label> label = AddChild(cell)->Add<Label>();
    label->SetDepth(2);
    label->SetText(fmt::format("Item {}", number));
    Count(*label);
  }
  Ref<TextureWidget> AddPicture(const Ref<SceneObject>& object, int size) {
    Ref<TextureWidget> picture = object->Add<TextureWidget>();
    picture->SetPicture(Texture::White());
    picture->SetWidth(size);
    picture->SetHeight(size);
    Count(*picture);
    return picture;
  }
  void Count(Widget& widget) {
    widget.AfterFill += [this](Geometry&) { ++fills; };
  }
};

void StillList(benchmark::State& state) {
  List list;
  list.fills = 0;
  CountAllocations count(state);
  for (auto _ : state) list.world.Step(kFrame);
  state.counters["built"] = static_cast<double>(list.fills);
}
BENCHMARK(StillList);

void ScrollingList(benchmark::State& state) {
  List list;
  float way = 7;
  for (int i = 0; i < 1500; ++i) list.view->MoveRelative({0, way, 0}), list.world.Step(kFrame);  // once through
  list.fills = 0;
  CountAllocations count(state);
  for (auto _ : state) {
    float place = list.view->Owner()->LocalPosition().y;
    if (place > 10000 || place < 0) way = -way;
    list.view->MoveRelative({0, way, 0});
    list.world.Step(kFrame);
  }
  state.counters["built"] = static_cast<double>(list.fills);
}
BENCHMARK(ScrollingList);

void ShownAgain(benchmark::State& state) {
  List list;
  for (auto _ : state) {
    list.view->Owner()->SetActive(false);
    list.world.Step(kFrame);
    list.view->Owner()->SetActive(true);
    list.world.Step(kFrame);
  }
}
BENCHMARK(ShownAgain)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
