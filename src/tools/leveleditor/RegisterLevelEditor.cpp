/*
 * Registers the level editor's enums and classes with the registry that the caller passes in.
 * Enums are given their registered name as text, classes are added by type alone.
 */
#include "engine/types/TypeRegistry.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/LevelEditorWindow.h"
#include "tools/leveleditor/MonsterAttr.h"

namespace Tolvane {

using namespace LevelDesign;
using Mirel::Level::WaveTriggerType;

void RegisterLevelEditor(engine::TypeRegistry& types) {
  // Each value is paired with its text by hand, so a new mode needs a pair of its own here.
  types.AddEnum<WaveShowMode>(
      "Tolvane.LevelDesign.WaveShowMode",
      {{"ShowMobsAtSameTime", WaveShowMode::ShowMobsAtSameTime}, {"ShowMobsInFlow", WaveShowMode::ShowMobsInFlow}});
  types.AddEnum<LevelPart>("Tolvane.LevelDesign.LevelPart",
                           VALUES(LevelPart, Wall, Trigger, Item, JumpPoint, CameraTurn));
  // The values are listed one by one; one that is added to the enum must be added here as well.
  types.AddEnum<WaveTriggerType>(
      "Tolvane.Mirel.Level.WaveTriggerType",
      VALUES(WaveTriggerType, Undefined, WaveClear, EnemyKill, TimeLimit, KillCount, WaveHP));
  types.Add<AreaAttr>();
  types.Add<EnemyAttr>();
  types.Add<InteractiveDevice>();
  types.Add<InteractiveObjectsLayerAttr>();
  types.Add<LevelEditorWindow>();
  types.Add<LevelWorkshop>();
  types.Add<MonsterAttr>();
  types.Add<SubWaveAttr>();
  types.Add<WaveAttr>();
  types.Add<WavesAttr>();
  types.Add<ZoneAttr>();
}

}  // namespace Tolvane
