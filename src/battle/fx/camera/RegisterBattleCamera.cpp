#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/fx/camera/CameraMoves.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleCamera(engine::TypeRegistry& types) {
  using Tween = CameraControlSuper::CameraTweenType;
  types.Add<CameraControlSuper>();
  types.Add<CameraControllBoss>();
  types.Add<CameraControllMapChange>();
  types.AddEnum<Tween>("Tolvane.CameraControlSuper.CameraTweenType",
                       {{"LRMove", Tween::LRMove}, {"LRRotation", Tween::LRRotation}});
}

}  // namespace Tolvane
