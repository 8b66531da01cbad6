// The mainland editions report nothing.
#pragma once

#include "features/analytics/GameAnalytics.h"

namespace Tolvane {

class AdjustCN : public GameAnalytics {};

}  // namespace Tolvane
