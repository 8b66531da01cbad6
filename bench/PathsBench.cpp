// What the ground of a battle and the ways over it cost.
#include <benchmark/benchmark.h>

#include "engine/base/Random.h"
#include "engine/paths/Ground.h"
#include "engine/physics/Solid.h"

namespace engine {
namespace {

GroundMesh Build(float size) {  // with a wall for every 40 square metres
  Random random(1);
  std::vector<Solid> solids{{{0, -0.5f, 0}, glm::mat3(1), {size / 2, 0.5f, size / 2}}};
  for (int i = 0; i < size * size / 40; ++i) {
    Vec3 place(random.Float(-size, size) / 2, 2, random.Float(-size, size) / 2);
    solids.push_back({place, glm::mat3(1), {random.Float(0.2f, 1.5f), 2, random.Float(0.2f, 1.5f)}});
  }
  return BuildGround(solids);
}

void BuildGround(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(Build(static_cast<float>(state.range(0))));
}
BENCHMARK(BuildGround)->Arg(40)->Arg(100)->Unit(benchmark::kMillisecond);

void FindWay(benchmark::State& state) {
  float size = static_cast<float>(state.range(0)), half = size / 2 - 1;
  auto ground = Ground::Make(Build(size));
  Random random(1);
  auto place = [&] { return Vec3(random.Float(-half, half), 0, random.Float(-half, half)); };
  for (auto _ : state) benchmark::DoNotOptimize(ground->FindWay(place(), place(), 2));
}
BENCHMARK(FindWay)->Arg(40)->Arg(100)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
