// The mainland editions report nothing.
#pragma once

#include "platforms/GameAnalytics.h"

namespace Tolvane {

class AdjustCN : public GameAnalytics {};

}  // namespace Tolvane
