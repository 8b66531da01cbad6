#include "battle/fx/MngrSharder.h"

#include "core/GUtilListener.h"

namespace Tolvane {

void MngrSharder::playDeath(Ref<SceneObject> object, FunctionUnArgs done) {
  constexpr double kFadeSeconds = 0.5;
  if (object) GUtilListener::calledTime(std::move(done), kFadeSeconds);
}

}  // namespace Tolvane
