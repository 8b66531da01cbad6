#include "engine/types/TypeRegistry.h"
#include "tools/debug/expedition/CoreLevelArranger.h"
#include "tools/debug/expedition/CoreLevelSvCtrl.h"
#include "tools/debug/expedition/DebugCore.h"

namespace Tolvane {

void RegisterDebugExpedition(engine::TypeRegistry& types) {
  types.Add<DebugCore>();
  types.Add<CoreLevelArranger>();
  types.Add<CoreLevelFightSlot>();
  types.Add<CoreLevelSaveSlot>();
  types.Add<CoreLevelSvCtrl>();
  types.Add<RoleLvAdjSlot>();
}

}  // namespace Tolvane
