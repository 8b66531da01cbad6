// Built-in scenes off-screen, in software, in 1334 x 750. On eight quiet cores the sample scene may take 33 ms a
// picture, and the kit's list of cards 7 ms.
#include <benchmark/benchmark.h>

#include "app/Game.h"
#include "engine/app/World.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {
namespace {

void DrawScene(benchmark::State& state, const char* scene) {
  RegisterTypes(engine::TypeRegistry::Instance());
  engine::World world({.offscreen = true});
  engine::Scenes::Load(scene);
  for (int i = 0; i < 90; ++i) world.Step(1 / 30.0, true);
  if (!engine::Graphics::Instance().HasContext() || !engine::Find("/ui"))
    return state.SkipWithError("nothing is drawn");
  engine::Graphics::Instance().Capture({0, 0, 1, 1});  // the pictures above may still be in the works
  for (auto _ : state) {
    world.Step(1 / 30.0, true);
    engine::Graphics::Instance().Capture({0, 0, 1, 1});  // waits until the picture is whole
  }
  state.counters["pictures"] = {static_cast<double>(state.iterations()), benchmark::Counter::kIsRate};
}
BENCHMARK_CAPTURE(DrawScene, Sample, "Sample")->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();
BENCHMARK_CAPTURE(DrawScene, List, "KitList")->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

}  // namespace
}  // namespace Tolvane
