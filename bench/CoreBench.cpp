// What the game's scheduler and named events cost.
#include <benchmark/benchmark.h>

#include "core/GUtilListener.h"
#include "core/GUtilUpdate.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {
namespace {

struct Idler : engine::Object {
  void Call() { ++calls; }
  void Hear(const GUtilListenerEvent&) { ++calls; }
  int calls = 0;
};

// 1,000 registrations on both clocks, none of them due.
void IdlePass(benchmark::State& state) {
  engine::TypeRegistry::Instance().Add<GUtilUpdate>("Tolvane.GUtilUpdate");
  engine::World world;
  std::vector<Idler> idlers(1000);
  for (size_t i = 0; i < idlers.size(); ++i) GUtilUpdate::addUpdateDelat({&idlers[i], &Idler::Call}, 3600, i % 2 == 0);
  world.Steps(1);
  auto runner = engine::FindFirst<GUtilUpdate>();
  for (auto _ : state) runner->Update();
}
BENCHMARK(IdlePass)->Unit(benchmark::kMicrosecond);

void Dispatch(benchmark::State& state) {
  engine::World world;
  std::vector<Idler> listeners(10);
  for (Idler& each : listeners) GUtilListener::addEventListener("bell", {&each, &Idler::Hear});
  for (auto _ : state) GUtilListener::dispatch("bell", 5);
}
BENCHMARK(Dispatch);

}  // namespace
}  // namespace Tolvane
