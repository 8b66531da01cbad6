// The lobby and the battle as pictures: off-screen, in software, in 1334 x 750, under about as much interface as they
// have in the game. On eight quiet cores the lobby may take 16 ms a picture, the battle 17 ms, and 23 ms with 60 units.
// Building a battle's figures and arena from their text may take 300 ms.
#include <benchmark/benchmark.h>

#include <cmath>

#include "app/Game.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/app/World.h"
#include "engine/content/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Scenes.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Panel.h"

namespace Tolvane {
namespace {

constexpr int kUnitsOfTheScene = 9;

struct PartRow {
  const char* part;
  int count;
  Vec3 first, step;
};
constexpr PartRow kLobbyParts[] = {{"tile", 4, {475, 80, 0}, {0, -110, 0}},
                                   {"chip", 3, {160, 334, 0}, {196, 0, 0}},
                                   {"medal", 3, {-608, 214, 0}, {0, -92, 0}},
                                   {"cell", 6, {-580, -300, 0}, {114, 0, 0}}};
constexpr PartRow kBattleParts[] = {{"stick", 1, {-516, -234, 0}, {}},
                                    {"attack", 1, {550, -258, 0}, {}},
                                    {"skill", 3, {400, -304, 0}, {60, 100, 0}},
                                    {"bar", 3, {-440, 330, 0}, {340, 0, 0}},
                                    {"medal", 4, {200, -320, 0}, {-80, 0, 0}}};

Ref<SceneObject> Make(const std::string& path, Ref<SceneObject> parent = {}) {
  return engine::Instantiate(engine::Resources::Load<SceneObject>(path), parent);
}

void AddInterface(std::span<const PartRow> rows) {
  Ref<SceneObject> root = Make("ui/kit/root"), panel = SceneObject::Create("panel", root);
  root->GetInChildren<engine::Camera>()->SetClearing(engine::ClearMode::Depth);
  root->GetInChildren<engine::Camera>()->SetDepth(1);
  panel->Add<engine::Panel>();
  for (const PartRow& row : rows) {
    for (int i = 0; i < row.count; ++i) {
      Make(std::string("ui/kit/") + row.part, panel)->SetLocalPosition(row.first + row.step * float(i));
    }
  }
  root->SetLayer(root->Layer(), true);
}

// On a spiral that fills the plaza evenly.
void AddRunningMonsters(int count) {
  constexpr float kGoldenAngle = 137.5f, kRadius = 5.5f;
  for (int i = 0; i < count; ++i) {
    Ref<SceneObject> monster = Make(i % 3 ? "figures/mob_slime" : "figures/mob_bat");
    monster->SetEulerAngles({0, kGoldenAngle * float(i), 0});
    monster->SetPosition(monster->Forward() * kRadius * std::sqrt(float(i + 1) / float(count)));
    monster->Get<engine::Animator>()->Play("run");
    Make("yy", monster)->SetLocalEulerAngles({-90, 0, 0});
  }
}

void DrawPlace(benchmark::State& state, const char* scene, std::span<const PartRow> parts, int moreMonsters) {
  RegisterTypes(engine::TypeRegistry::Instance());
  engine::World world({.offscreen = true});
  engine::Graphics& graphics = engine::Graphics::Instance();
  if (!graphics.HasContext()) return state.SkipWithError("nothing is drawn");
  graphics.SetQuality(static_cast<int>(state.range(0)));
  engine::Scenes::Load(scene);
  world.Steps(2);
  AddInterface(parts);
  AddRunningMonsters(moreMonsters);
  world.Steps(120);  // until the fireflies are out
  world.Step(1 / 30.0, true);
  graphics.Capture({0, 0, 1, 1});  // the first picture also compiles the shaders
  for (auto _ : state) {
    world.Step(1 / 30.0, true);
    graphics.Capture({0, 0, 1, 1});  // waits until the picture is whole
  }
}

void AtBothQualities(benchmark::internal::Benchmark* bench) {
  bench->ArgName("edges")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();
}
BENCHMARK_CAPTURE(DrawPlace, Lobby, "Terrace", kLobbyParts, 0)->Apply(AtBothQualities);
BENCHMARK_CAPTURE(DrawPlace, Battle, "Garden", kBattleParts, 0)->Apply(AtBothQualities);
BENCHMARK_CAPTURE(DrawPlace, BattleOf60, "Garden", kBattleParts, 60 - kUnitsOfTheScene)->Apply(AtBothQualities);

void BuildBattle(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  for (auto _ : state) {
    engine::World world;
    for (const char* path :
         {"places/garden", "models/hero", "models/greatsword", "models/sickle", "models/hammer", "figures/sv_1",
          "figures/sv_2", "figures/sv_3", "figures/mob_slime", "figures/mob_bat", "figures/mob_warden"}) {
      if (!engine::Resources::Load<SceneObject>(path)) return state.SkipWithError("a model is missing");
    }
    for (const char* path : {"animations/PlayerExSS", "animations/PlayerExDW"}) {
      benchmark::DoNotOptimize(engine::Resources::Load<engine::AnimatorController>(path));
    }
  }
}
BENCHMARK(BuildBattle)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane
