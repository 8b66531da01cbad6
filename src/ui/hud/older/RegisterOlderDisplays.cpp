/*
 * Adds fifteen component types to the type registry passed in, one call for each; a further type
 * needs its header included above and a line of its own in the function.
 */
#include "engine/types/TypeRegistry.h"
#include "ui/hud/older/HudToggles.h"
#include "ui/hud/older/OlderHealthBars.h"
#include "ui/hud/older/OlderNumbers.h"
#include "ui/hud/older/Shining.h"

namespace Tolvane {

void RegisterOlderDisplays(engine::TypeRegistry& types) {
  types.Add<DamageNumberBase>();
  types.Add<EnemyHp>();
  types.Add<HealthBar>();
  types.Add<HpStateBar>();
  types.Add<MutiStateController>();
  types.Add<NumberPanel>();
  types.Add<NumberSingle>();
  types.Add<ProjectionEffect>();
  types.Add<ShiningEnegyBar>();
  types.Add<ShiningStarText>();
  types.Add<SubLayer>();
  types.Add<SwitchButton>();
  types.Add<TabShow>();
  types.Add<TaskTab>();
  types.Add<ToggleButton>();
}

}  // namespace Tolvane
