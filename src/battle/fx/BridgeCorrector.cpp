#include "battle/fx/BridgeCorrector.h"

#include "core/UtilLog.h"

namespace Tolvane {

Vec3 BridgeCorrector::Restrict(Vec3 vector) {
  UtilLog::LogWarning("This function should be override");
  return vector;
}

}  // namespace Tolvane
