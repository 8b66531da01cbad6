#include "engine/types/TypeRegistry.h"
#include "tools/debug/battle/DebugBattle.h"
#include "tools/debug/battle/SvAdjGroupSlot.h"

namespace Tolvane {

void RegisterDebugBattle(engine::TypeRegistry& types) {
  types.Add<DebugWindow>();
  types.Add<DebugBattle>();
  types.Add<SvAdjGroupSlot>();
  types.Add<SvCheckBox>();
}

}  // namespace Tolvane
