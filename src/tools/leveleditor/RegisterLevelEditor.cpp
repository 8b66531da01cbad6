#include "engine/types/TypeRegistry.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/MonsterAttr.h"

namespace Tolvane {

using namespace LevelDesign;

void RegisterLevelEditor(engine::TypeRegistry& types) {
  types.AddEnum<WaveShowMode>(
      "Tolvane.LevelDesign.WaveShowMode",
      {{"ShowMobsAtSameTime", WaveShowMode::ShowMobsAtSameTime}, {"ShowMobsInFlow", WaveShowMode::ShowMobsInFlow}});
  types.Add<AreaAttr>();
  types.Add<EnemyAttr>();
  types.Add<InteractiveDevice>();
  types.Add<InteractiveObjectsLayerAttr>();
  types.Add<MonsterAttr>();
  types.Add<SubWaveAttr>();
  types.Add<WaveAttr>();
  types.Add<WavesAttr>();
  types.Add<ZoneAttr>();
}

}  // namespace Tolvane
