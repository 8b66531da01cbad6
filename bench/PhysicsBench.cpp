// What moving and looking about costs.
#include "Allocations.h"
#include "engine/app/World.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

// Runs to and fro between the walls and looks ahead.
class Runner : public Component {
 public:
  void Update() override {
    Ref<Body> body = Owner()->Get<Body>();
    Physics::RaycastAll(hits_, {Owner()->Position(), Vec3(sign_, 0, 0)}, 3);
    for (const RayHit& hit : hits_) {
      if (hit.object->Name() == "block") sign_ = -sign_;
    }
    body->velocity.x = 6 * sign_;
  }

 private:
  float sign_ = 1;
  std::vector<RayHit> hits_;
};

// So many units in an arena, beside an interface of 1000 touch areas.
void Battle(benchmark::State& state) {
  TypeRegistry::Instance().Add<Runner>("Bench.Runner");
  World world;
  auto add = [](const char* name, Vec3 position, Vec3 size) {
    auto object = SceneObject::Create(name);
    object->SetPosition(position);
    object->Add<BoxCollider>()->SetSize(size);
    return object;
  };
  add("floor", {0, -0.5f, 0}, {100, 1, 100});
  for (float x : {-30.0f, 0.0f, 30.0f}) add("block", {x, 0, 0}, {1, 10, 100});
  for (int i = 0; i < 1000; ++i) add("button", {i % 30, i / 30, 0}, {0.5f, 0.5f, 0})->SetLayer(8);
  for (int i = 0; i < state.range(0); ++i) {
    auto unit = SceneObject::Create("unit");
    unit->SetPosition({i % 10 * 3 - 25, 1.1f, i / 10 * 3 - 45});
    unit->Add<CapsuleCollider>();
    unit->Add<Body>();
    unit->Add<Runner>();
  }
  world.Steps(600);  // by then all have met the walls
  CountAllocations count(state);
  for (auto _ : state) world.Step(1 / 30.0);
}
BENCHMARK(Battle)->Arg(0)->Arg(300)->Unit(benchmark::kMicrosecond);

// A finger on a list of so many buttons that it drags along.
void DraggedList(benchmark::State& state) {
  World world;
  auto list = SceneObject::Create("list");
  auto parent = list;
  for (int depth = 0; depth < 5; ++depth) parent = SceneObject::Create("panel", parent);
  for (int i = 0; i < state.range(0); ++i) {
    auto button = SceneObject::Create("button", SceneObject::Create("cell", parent));
    button->SetLayer(8, true);
    button->SetLocalPosition({0, i, 0});
    button->Add<BoxCollider>()->SetSize({5, 0.9f, 0});
  }
  auto drag = [&] {
    list->SetPosition(list->Position() + Vec3(0, 0.1f, 0));
    benchmark::DoNotOptimize(Physics::Raycast({{0, 0, -5}, {0, 0, 1}}, 100, 1 << 8));
  };
  drag();
  CountAllocations count(state);
  for (auto _ : state) drag();
}
BENCHMARK(DraggedList)->Arg(500)->Unit(benchmark::kMicrosecond);

// The first ray after so many colliders have come, one behind the other.
void FirstRay(benchmark::State& state) {
  World world;
  auto row = SceneObject::Create("row");
  for (int i = 0; i < state.range(0); ++i) {
    auto box = SceneObject::Create("box", row);
    box->SetLocalPosition({0, 0, 2 * i});
    box->Add<BoxCollider>();
  }
  for (auto _ : state) {
    state.PauseTiming();
    row->SetActive(false);
    row->SetActive(true);
    state.ResumeTiming();
    benchmark::DoNotOptimize(Physics::Raycast({{5, 0, 100}, {-1, 0, 0}}));
  }
}
BENCHMARK(FirstRay)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
