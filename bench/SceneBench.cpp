// What the runtime costs: hooks, copies, look-ups, signals.
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "engine/app/World.h"
#include "engine/base/Signal.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

// Times a frame with many components, the copying of an object tree, look-ups by path and by type,
// and the sending of a signal. The benchmarks that use components call AddTypes() first and then
// make a World. Frame() lets the world run in before it measures, and reports by how much the
// counter below grew; the others report time alone.
static int64_t allocations = 0;

// Stands in for the global operator in the whole program, so allocations made by the engine count
// as well.
void* operator new(size_t size) {
  ++allocations;
  return std::malloc(size);
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace engine {
namespace {

class Adder : public Component {
 public:
  float sum = 0, step = 1;
  void Update() override { sum += step; }
};
// Has no Update(), and so shows what a component costs by merely being there. Its described fields
// of three kinds give CopyAndDestroy() something to copy.
class Silent : public Component {
 public:
  int number = 0;
  std::string text;
  Ref<SceneObject> object;
  static void Describe(TypeInfo<Silent>& type) {
    type.Field("number", &Silent::number).Field("text", &Silent::text).Field("object", &Silent::object);
  }
};

// Moves, waits in a routine, is called again and again, looks others up and is sent a message.
class Busy : public Component {
 public:
  int calls = 0;
  void Start() override {
    // The name has to be the one that Describe() registers, here as in SendMessage() below.
    CallEvery("Call", 0, 0.1f);
    StartRoutine(Wait());
  }
  void Update() override {
    Owner()->Rotate({0, 1, 0});
    // "object" is the name that Frame() gives its objects, so both look-ups succeed and the
    // message is sent in each update.
    if (Find("object") && FindFirst<Busy>()) Owner()->SendMessage("Call");
  }
  void Call() { ++calls; }
  static void Describe(TypeInfo<Busy>& type) { type.Method("Call", &Busy::Call); }

 private:
  Routine Wait() {
    // Goes round through each kind of wait for as long as the component lives. The last one holds
    // back only until the first Call(), as the number never falls.
    for (;;) {
      co_await NextFrame();
      co_await Seconds(0.1f);
      co_await EndOfFrame();
      co_await Until([&] { return calls > 0; });
    }
  }
};

void AddTypes() {
  TypeRegistry::Instance().Add<Busy>("Bench.Busy");
  TypeRegistry::Instance().Add<Adder>("Bench.Adder");
  TypeRegistry::Instance().Add<Silent>("Bench.Silent");
}

template <class T>
void Frame(benchmark::State& state) {  // with so many components
  AddTypes();
  World world;
  for (int i = 0; i < state.range(0); ++i) SceneObject::Create("object")->Add<T>();
  // One second of frames, so that Start() and the first round of the routines stay out of the
  // count.
  world.Steps(30);
  int64_t before = allocations;
  for (auto _ : state) world.Step(1 / 30.0);
  state.counters["allocations"] = static_cast<double>(allocations - before);
}
BENCHMARK(Frame<Adder>)->Arg(10000)->Unit(benchmark::kMicrosecond);
// The empty world is the base: what 10,000 silent components take beyond it is their own cost.
BENCHMARK(Frame<Silent>)->Arg(0)->Arg(10000)->Unit(benchmark::kMicrosecond);
BENCHMARK(Frame<Busy>)->Arg(100)->Unit(benchmark::kMicrosecond);

void CopyAndDestroy(benchmark::State& state) {  // 50 objects with 100 components
  AddTypes();
  World world;
  auto root = SceneObject::CreateTemplate("root");
  // Every seventh part, 7, 14 ... 49, goes under the first child, the rest under the root. Part 1
  // comes first, so Child(0) exists when part 7 needs it.
  for (int i = 1; i < 50; ++i) SceneObject::Create("part", i % 7 ? root : root->Child(0));
  // Each pass adds 42 Silent, 7 Adder and one more on the root: 50, so 100 in two passes.
  for (int i = 0; i < 2; ++i) {
    for (const auto& each : root->Children()) each->Add<Silent>()->object = root;
    for (const auto& each : root->Child(0)->Children()) each->Add<Adder>();
    root->Add<Adder>();
  }
  for (auto _ : state) {
    auto copy = Instantiate(root);
    // The clock stands still while the copy is destroyed and a frame of no length passes. The
    // figure is that of Instantiate() alone.
    state.PauseTiming();
    Destroy(copy);
    world.Step(0);
    state.ResumeTiming();
  }
}
BENCHMARK(CopyAndDestroy)->Unit(benchmark::kMicrosecond);

void FindAmongMany(benchmark::State& state) {
  AddTypes();
  World world;
  for (int i = 0; i < 10000; ++i) SceneObject::Create("object")->Add<Silent>();
  // The only match for both look-ups, created after 10,000 other objects.
  SceneObject::Create("part", SceneObject::Create("window"))->Add<Adder>();
  for (auto _ : state) {
    benchmark::DoNotOptimize(Find("window/part"));
    benchmark::DoNotOptimize(FindFirst<Adder>());
  }
}
BENCHMARK(FindAmongMany);

struct Hearer : Object {
  int heard = 0;
  void Hear(int number) { heard += number; }
};
void Signal10(benchmark::State& state) {
  // Declared before the signal, so the hearers outlive the connections to them.
  Hearer hearers[10];
  Signal<int> signal;
  for (Hearer& each : hearers) signal += {&each, &Hearer::Hear};
  for (auto _ : state) signal(1);
}
BENCHMARK(Signal10);

}  // namespace
}  // namespace engine
