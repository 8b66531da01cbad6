// What the game's scheduler, named events and word filter cost.
#include <benchmark/benchmark.h>

#include "assets/UtilStringDFA.h"
#include "core/GUtilListener.h"
#include "core/GUtilUpdate.h"
#include "engine/app/World.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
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

// A line of 200 characters that holds the beginnings of many of 10,000 words, and none of them whole.
void FilterChatLine(benchmark::State& state) {
  engine::World world;
  auto& random = engine::Random::Shared();
  auto letters = [&](int count) {
    std::u32string text;
    while (count-- > 0) text += static_cast<char32_t>(random.Int(0x4E00, 0x4E00 + 2000));
    return engine::Text::FromPoints(text);
  };
  std::string words;
  for (int i = 0; i < 10000; ++i) words += letters(random.Int(3, 6)) + "\n";
  UtilStringDFA::AddFuck(words);
  std::string line = letters(200);
  for (auto _ : state) benchmark::DoNotOptimize(UtilStringDFA::IsHasFuck(line));
}
BENCHMARK(FilterChatLine)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane
