// What calls between the program and its scripts cost.
#include "Allocations.h"
#include "engine/app/World.h"
#include "engine/lua/Lua.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// Calls a script function that runs `body` a thousand times.
void Call(benchmark::State& state, const char* body) {
  World world;
  auto object = SceneObject::Create("object");
  Lua lua;
  // The loop runs inside the script, so a single call from outside is spread over a thousand runs:
  // a result of 50 µs means 50 ns a run. Take off the time of Nothing, which is that of the bare
  // loop.
  lua.DoText(std::string("function F(object) for i = 1, 1000 do ") + body + " end return 1 end", "bench");
  LuaFunction function = lua.Function("F");
  // Begins after loading and look-up, so that only the calls are counted.
  CountAllocations count(state);
  for (auto _ : state) benchmark::DoNotOptimize(function.Call({object}));
}
BENCHMARK_CAPTURE(Call, Nothing, "")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Call, Field, "local name = object.name")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Call, Method, "object:ChildCount()")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Call, Position, "object.position = object.position + Vec3(0, 0, 1)")->Unit(benchmark::kMicrosecond);

void CallScript(benchmark::State& state) {
  World world;
  Lua lua;
  lua.DoText("function F(number) return number + 1 end", "bench");
  LuaFunction function = lua.Function("F");
  // Here each iteration is one call from the program, with a number in and a number out.
  for (auto _ : state) benchmark::DoNotOptimize(function.Call({1}));
}
BENCHMARK(CallScript);

void Open(benchmark::State& state) {
  World world;
  // The object dies at the end of each iteration, so closing is timed along with opening.
  for (auto _ : state) Lua lua;
}
BENCHMARK(Open)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
