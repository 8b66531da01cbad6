#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattleMaps.h"
#include "battle/levels/runtime/InteractiveObject.h"
#include "battle/levels/runtime/NextZoneArrow.h"
#include "battle/levels/runtime/ZoneObjects.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleLevels(engine::TypeRegistry& types) {
  using namespace Mirel::Level::Trigger;
  using State = Mirel::Playmode::PlayModeState;
  types.Add<Mirel::Playmode::PlayModeMngr>();
  types.Add<Mirel::Level::MapManager>();
  types.Add<Mirel::Level::StoryLineManager>();
  types.Add<AirWall>();
  types.Add<ColliderTrigger>();
  types.Add<GUtilSceneAnimator>();
  types.Add<InteractiveObject>();
  types.Add<KeepOut>();
  types.Add<MapData>();
  types.Add<NextZoneArrow>();
  types.Add<Protal>();
  types.Add<Timer>();
  types.AddEnum<ColliderTriggerType>("Tolvane.Mirel.Level.Trigger.ColliderTriggerType",
                                     VALUES(ColliderTriggerType, Zone, Device));
  types.AddEnum<State>("Tolvane.Mirel.Playmode.PlayModeState",
                       VALUES(State, Empty, ShowDetail, SelectCard, TryStart, LoadIn, LoadOut, PreCombat, CoreCombat,
                              PostCombatWin, PostCombatLose));
}

}  // namespace Tolvane
