#include "core/DelayToInvoke.h"
#include "core/GUtilData.h"
#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "core/GUtilUpdate.h"
#include "core/GameApp.h"
#include "core/GlobalConstant.h"
#include "core/GlobalEnum.h"
#include "core/TaskQueueTool.h"
#include "core/TimeOutUtilsTemp.h"
#include "core/UtilLog.h"
#include "core/UtilStringDFA.h"
#include "core/VideoScreen.h"
#include "core/WebView.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterCore(engine::TypeRegistry& types) {
  types.Add<DelayToInvoke>("Tolvane.DelayToInvoke");
  types.Add<GUtilData>("Tolvane.GUtilData");
  types.Add<GUtilListener>("Tolvane.GUtilListener");
  types.Add<GUtilListenerEvent>("Tolvane.GUtilListenerEvent");
  types.Add<GUtilTime>("Tolvane.GUtilTime");
  types.Add<GUtilUpdate>("Tolvane.GUtilUpdate");
  types.Add<GameApp>("Tolvane.GameApp");
  types.Add<Mirel::GlobalConstant>("Tolvane.Mirel.GlobalConstant");
  types.Add<TaskQueueTool>("Tolvane.TaskQueueTool");
  types.Add<TimeOutUtilsTemp>("Tolvane.TimeOutUtilsTemp");
  types.Add<UtilLog>("Tolvane.UtilLog");
  types.Add<UtilStringDFA>("Tolvane.UtilStringDFA");
  types.Add<VideoScreen>("Tolvane.VideoScreen");
  types.Add<WebView>("Tolvane.WebView");
  types.AddEnum<GlobalEnum::ResType>("Tolvane.GlobalEnum.ResType", {
#define RES_TYPE(name, number) {#name, GlobalEnum::ResType::name},
#include "core/ResTypes.inc"
#undef RES_TYPE
                                                                   });
}

}  // namespace Tolvane
