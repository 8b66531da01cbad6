// A whole frame of a battle of sixty, as a player has it: the step, the HUD and the picture, off-screen, in software,
// in 1334 x 750. On eight quiet cores it may take 16 ms, and 20 ms while every unit casts once a second and as many
// bullets as units are in flight. PICTURE=file.png keeps the last picture.
#include <cstdlib>

#include "FieldOfSixty.h"
#include "MeasuredLevel.h"
#include "engine/files/Files.h"
#include "engine/render/Graphics.h"

#include <benchmark/benchmark.h>

namespace Tolvane {
namespace {

EntityList Fighters() {
  EntityList units = EntityPool::GetInstance().GetAllEntities();
  std::erase_if(units, [](const Ref<Entity>& unit) { return !unit->IsHero() && !unit->IsMonster(); });
  return units;
}

void AFrameOfSixty(benchmark::State& state) {
  MeasuredLevel level(MeasuredLevel::File({39, 20, 1}, 1), [] { FieldOfSixty::StoreRecords(); }, {.offscreen = true});
  engine::Graphics& graphics = engine::Graphics::Instance();
  if (!graphics.HasContext()) return state.SkipWithError("nothing is drawn");
  level.EnterFight();
  while (Fighters().size() < 60) level.Step();
  FieldOfSixty field(Fighters());
  const auto frame = [&] {
    if (state.range(0)) field.Command();
    level.Step(true);
    graphics.Capture({0, 0, 1, 1});  // waits until the picture is whole
  };
  for (int i = 0; i < FieldOfSixty::kStepsToSettle; ++i) frame();
  for (auto _ : state) frame();
  if (!level.IsFighting() || field.Units().size() != 60) return state.SkipWithError("no whole battle");
  if (const char* file = std::getenv("PICTURE")) engine::Files::Write(file, graphics.Capture().Png());
}
BENCHMARK(AFrameOfSixty)
    ->ArgName("casts")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(300)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

}  // namespace
}  // namespace Tolvane
