#include "core/Edition.h"
#include "core/FilmPlayer.h"
#include "core/GUtilData.h"
#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "core/GUtilUpdate.h"
#include "core/GameApp.h"
#include "core/GlobalConstant.h"
#include "core/GlobalEnum.h"
#include "core/UtilLog.h"
#include "core/retired/DelayToInvoke.h"
#include "core/retired/IResourceOperator.h"
#include "core/retired/Pair.h"
#include "core/retired/ScriptEngine.h"
#include "core/retired/TaskQueueTool.h"
#include "core/retired/TimeOutUtilsTemp.h"
#include "core/retired/VideoScreen.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterCore(engine::TypeRegistry& types) {
  types.Add<DefaultResourceOperator>();
  types.Add<DelayToInvoke>();
  types.Add<Edition>();
  types.Add<FilmPlayer>();
  types.Add<GUtilData>();
  types.Add<GUtilListener>();
  types.Add<GUtilListenerEvent>();
  types.Add<GUtilTime>();
  types.Add<GUtilUpdate>();
  types.Add<GameApp>();
  types.Add<Mirel::GlobalConstant>();
  types.Add<Pair>();
  types.Add<ScriptInvokerComponent>();
  types.Add<TaskQueueTool>();
  types.Add<TimeOutUtilsTemp>();
  types.Add<UtilLog>();
  types.Add<VideoScreen>();
  types.AddEnum<GlobalEnum::ResType>("Tolvane.GlobalEnum.ResType", {
#define RES_TYPE(name, number) {#name, GlobalEnum::ResType::name},
#include "core/ResTypes.inc"
#undef RES_TYPE
                                                                   });
}

}  // namespace Tolvane
