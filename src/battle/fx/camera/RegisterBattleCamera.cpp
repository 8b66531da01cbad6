#include "battle/fx/camera/CallSkillAnimUnit.h"
#include "battle/fx/camera/CameraControl.h"
#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/fx/camera/CameraEffects.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/fx/camera/ScreenWipeWithOneCamara.h"
#include "battle/fx/camera/UIBattleSkipAnim.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleCamera(engine::TypeRegistry& types) {
  using Tween = CameraControlSuper::CameraTweenType;
  types.Add<CameraControlSuper>();
  types.Add<CameraControllBoss>();
  types.Add<CameraControllMapChange>();
  types.AddEnum<Tween>("Tolvane.CameraControlSuper.CameraTweenType", VALUES(Tween, LRMove, LRRotation));
  types.Add<AlphaControl>();
  types.Add<CallSkillAnimUnit>();
  types.Add<CameraControl>();
  types.Add<CameraManager>();
  types.Add<CutNearCameraRenderer>();
  types.Add<DreamWipe>();
  types.Add<OutlineCam>();
  types.Add<ScreenShake>();
  types.Add<ScreenWipeWithOneCamara>();
  types.Add<UIBattleSkipAnim>();
}

}  // namespace Tolvane
