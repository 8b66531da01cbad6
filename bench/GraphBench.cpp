// Running graphs in the steady state: nothing may be allocated.
#include "Allocations.h"
#include "engine/app/World.h"
#include "engine/content/AssetScope.h"
#include "engine/graph/BasicNodes.h"
#include "engine/graph/GraphFile.h"
#include "engine/graph/GraphOwner.h"
#include "engine/graph/Param.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

class Tree : public Graph {
 public:
  void OnUpdate() override {
    if (prime->status != Status::Running) prime->Reset();
    prime->Execute(Agent(), Board());
  }
};
class IsMore : public ConditionTask {
 public:
  Param<float> value, limit;
  bool OnCheck() override { return value.Get(*board) > limit.Get(*board); }
  static void Describe(TypeInfo<IsMore>& type) { type.Field("value", &IsMore::value).Field("limit", &IsMore::limit); }
};
class Count : public ActionTask {
 public:
  Param<float> seconds;
  float limit = 0;
  void OnUpdate() override {
    seconds.Set(*board, seconds.Get(*board) + Time::Delta());
    if (seconds.Get(*board) < limit) return;
    seconds.Set(*board, 0);
    EndAction(true);
  }
  static void Describe(TypeInfo<Count>& type) { type.Field("seconds", &Count::seconds).Field("limit", &Count::limit); }
};

// Looks for a blow and a low health first, then walks its round.
constexpr const char* kTenNodes =
    R"({"graph": "Bench.Tree", "prime": 1, "board": {"health": 9.0, "walked": 0.0, "rested": 0.0}, "nodes": [
  {"id": 1, "type": "Selector", "out": [2, 5, 8]},
  {"id": 2, "type": "Sequencer", "out": [3, 4]},
  {"id": 3, "type": "ConditionNode", "task": {"type": "EventCondition", "eventName": "hit"}},
  {"id": 4, "type": "ActionNode", "task": {"type": "Count", "limit": 1}},
  {"id": 5, "type": "Sequencer", "out": [6, 7]},
  {"id": 6, "type": "ConditionNode", "task": {"type": "IsMore", "value": 3, "limit": {"var": "health"}}},
  {"id": 7, "type": "ActionNode", "task": {"type": "Count", "limit": 1}},
  {"id": 8, "type": "Sequencer", "out": [9, 10]},
  {"id": 9, "type": "ActionNode", "task": {"type": "Count", "seconds": {"var": "walked"}, "limit": 0.05}},
  {"id": 10, "type": "ActionNode", "task": {"type": "Count", "seconds": {"var": "rested"}, "limit": 0.1}}]})";

Asset<Graph> TenNodes() {
  auto& types = TypeRegistry::Instance();
  types.Add<Tree>("Bench.Tree");
  types.Add<Selector<Node>>("Bench.Tree.Selector");
  types.Add<Sequencer<Node>>("Bench.Tree.Sequencer");
  types.Add<ActionNode<Node>>("Bench.Tree.ActionNode");
  types.Add<ConditionNode<Node>>("Bench.Tree.ConditionNode");
  types.Add<IsMore>("Bench.IsMore");
  types.Add<Count>("Bench.Count");
  AssetScope scope("bench");
  AssetSource file;
  file.bytes = kTenNodes;
  return ReadGraph(file);
}

void OneHundredGraphs(benchmark::State& state) {
  World world;
  Asset<Graph> tree = TenNodes();
  for (int i = 0; i < 100; ++i) {
    auto owner = SceneObject::Create("wolf")->Add<GraphOwner>();
    owner->SetBehaviour(tree->Clone());
    owner->StartBehaviour();
  }
  auto frame = [&] {
    for (Graph* graph : Graph::Running()) graph->SendEvent("hit");
    world.Step(1 / 30.0);
  };
  for (int i = 0; i < 60; ++i) frame();
  CountAllocations count(state);
  for (auto _ : state) frame();
}
BENCHMARK(OneHundredGraphs)->Unit(benchmark::kMicrosecond);

void CopyAGraph(benchmark::State& state) {
  World world;
  Asset<Graph> tree = TenNodes();
  for (auto _ : state) benchmark::DoNotOptimize(tree->Clone());
}
BENCHMARK(CopyAGraph)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
