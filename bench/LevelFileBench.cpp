// The level editor opens and saves a large level: 300 placements, 200 KB as a file. From file to scene tree and back it
// may take 100 ms, once the models are loaded.
#include <benchmark/benchmark.h>

#include "app/Game.h"
#include "engine/app/World.h"
#include "engine/content/Bundle.h"
#include "engine/files/Files.h"
#include "engine/types/TypeRegistry.h"
#include "tools/leveleditor/FileTool.h"
#include "tools/leveleditor/HierarchyTool.h"

namespace Tolvane::LevelDesign {
namespace {

using namespace Mirel::Level::Model;

InstanceSettingData LargeLevel() {
  constexpr int kZones = 10, kWaves = 3, kMonsters = 10;
  InstanceSettingData level;
  std::vector<Zone>& zones = level.EnemyLayer.areas.emplace_back().zones;
  for (int z = 0; z < kZones; ++z) {
    Zone& zone = zones.emplace_back(Zone{.entryPR = {z * 20.0, 0, 0, 90}, .navP = {z * 20.0, 0, 0}});
    for (int w = 0; w < kWaves; ++w) {
      Wave& wave = zone.waves.emplace_back();
      wave.NextWaveTriggers = std::vector<WaveTriggerModel>{{"WaveClear", ""}};
      for (int m = 0; m < kMonsters; ++m)
        wave.monsters.push_back({.name = fmt::format("mob_slime#{:03}", (z * kWaves + w) * kMonsters + m),
                                 .opName = m % 2 ? "mob_slime" : "mob_bat",
                                 .statID = "5001-1-10",
                                 .groupID = 100,
                                 .appearType = 1,
                                 .PRS = {z * 20 + m * 1.5, w * 3.25, 90, 1}});
    }
  }
  return level;
}

void FromFileToTreeAndBack(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  engine::World world;
  engine::Bundle::OpenOnDemand();
  HierarchyTool& tree = HierarchyTool::GetInstance();
  const std::string file = engine::Files::PersistentPath() + "/level.json";
  tree.RebuildLevelLayer(LargeLevel());  // loads the models
  FileTool::GetInstance().WriteJsonFile(*FileTool::GetIORootNode(), file, {}, {}, {});
  for (auto _ : state) {
    tree.RebuildLevelLayer(*FileTool::ParseLevelJsonFile(file));
    FileTool::GetInstance().WriteJsonFile(*FileTool::GetIORootNode(), file, {}, {}, {});
  }
  state.counters["KB"] = static_cast<double>(engine::Files::Size(file)) / 1000;
}
BENCHMARK(FromFileToTreeAndBack)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane::LevelDesign
