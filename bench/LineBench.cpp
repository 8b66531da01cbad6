// One step of 30 line effects that grow towards moving units: nothing may be allocated.
#include "Allocations.h"
#include "app/Game.h"
#include "battle/fx/GEffectLine.h"
#include "battle/units/Entity.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {
namespace {

constexpr int64_t kSampleLine = 9810000007;
constexpr int kLines = 30;
// A ribbon's buffers double as it grows; from its 33rd sample on they hold 64.
constexpr int kWarmUpSteps = 34, kMeasuredSteps = 24;

void GrowingLines(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  engine::World world;
  const Ref<SceneObject> source = SceneObject::Create("source"), body = SceneObject::Create("target");
  body->SetActive(false);  // it only has to have a position
  const Ref<Entity> target = body->Add<Entity>();
  for (int i = 0; i < kLines; ++i) GEffectLine::show(kSampleLine, source, {target})->_lifeTime = 10;

  float side = 1;
  const auto step = [&] {
    side = -side;
    body->SetPosition({side, 0, 8});
    world.Steps(1);
  };
  for (int i = 0; i < kWarmUpSteps; ++i) step();
  const CountAllocations count(state);
  for (auto _ : state) step();
}
BENCHMARK(GrowingLines)->Iterations(kMeasuredSteps);

}  // namespace
}  // namespace Tolvane
