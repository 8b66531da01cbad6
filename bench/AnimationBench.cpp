// Animators and tweens in the steady state: nothing may be allocated.
#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "Allocations.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/app/World.h"
#include "engine/data/Json.h"
#include "engine/graph/BasicNodes.h"
#include "engine/graph/Graph.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tween.h"

namespace engine {
namespace {

constexpr int kBones = 8;

// A looping walk of eight bones that move and turn, with two marks.
Asset<AnimatorController> Walk() {
  Json clip = {
      {"length", 0.8}, {"loop", true}, {"events", Json::parse(R"([[0.2, "Step", "left"], [0.6, "Step", "right"]])")}};
  for (int bone = 0; bone < kBones; ++bone) {
    for (const char* field : {"position", "rotation"}) {
      clip["tracks"].push_back({{"at", fmt::format("bone{}", bone)},
                                {"field", field},
                                {"keys", Json::parse("[[0, [0, 0, 0]], [0.4, [0, 9, 3]], [0.8, [0, 0, 0]]]")}});
    }
  }
  AnimatorController controller("walker",
                                Json::parse(R"({"parameters": {"state": 0}, "states": {"walk": {}, "stand": {}},
                                                          "any": [{"to": "stand", "when": [["state", "==", 1]]}]})"));
  return controller.WithClip("walk", std::make_shared<AnimationClip>("walk", clip));
}

class Walker : public Component {
 public:
  void Step(const std::string&) {}
  static void Describe(TypeInfo<Walker>& type) { type.Method("Step", &Walker::Step); }
};

void AddWalkers(int count) {
  TypeRegistry::Instance().Add<Walker>("Bench.Walker");
  Asset<AnimatorController> walk = Walk();
  for (int i = 0; i < count; ++i) {
    Ref<SceneObject> object = SceneObject::Create("walker");
    for (int bone = 0; bone < kBones; ++bone) SceneObject::Create(fmt::format("bone{}", bone), object);
    object->Add<Walker>();
    object->Add<Animator>()->SetController(walk);
  }
}

// Ten nodes: a sequence of nine actions, the last of which never ends.
struct Behaviour : Graph {
  struct Wait : ActionTask {
    bool forEver = false;
    void OnUpdate() override {
      if (!forEver) EndAction(true);
    }
  };
  Behaviour() {
    nodes.push_back(std::make_unique<Sequencer<Node>>());
    prime = nodes[0].get();
    for (int i = 1; i < 10; ++i) {
      auto action = std::make_unique<ActionNode<Node>>();
      auto task = std::make_unique<Wait>();
      task->forEver = i == 9;
      action->task = std::move(task);
      nodes.push_back(std::move(action));
      Connect(*prime, *nodes[i]);
    }
  }
  void OnUpdate() override { first->Execute(Agent(), Board()); }
};

void TwoHundredAnimators(benchmark::State& state) {
  World world;
  AddWalkers(200);
  world.Steps(60);
  CountAllocations count(state);
  for (auto _ : state) world.Step(1 / 30.0);
}
BENCHMARK(TwoHundredAnimators)->Unit(benchmark::kMicrosecond);

void WithAHundredGraphs(benchmark::State& state) {
  World world;
  AddWalkers(200);
  std::vector<std::unique_ptr<Behaviour>> graphs;
  for (int i = 0; i < 100; ++i)
    graphs.emplace_back(std::make_unique<Behaviour>())->Start(SceneObject::Create("unit"), nullptr);
  world.Steps(60);
  CountAllocations count(state);
  for (auto _ : state) world.Step(1 / 30.0);
}
BENCHMARK(WithAHundredGraphs)->Unit(benchmark::kMicrosecond);

void TwoHundredTweens(benchmark::State& state) {
  World world;
  for (int i = 0; i < 200; ++i) Tween::Move(SceneObject::Create("mover"), {1, 2, 3}, 1).Loops(-1);
  world.Steps(60);
  CountAllocations count(state);
  for (auto _ : state) world.Step(1 / 30.0);
}
BENCHMARK(TwoHundredTweens)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
