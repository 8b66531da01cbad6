// The mainland editions report nothing.
#pragma once

#include "core/GameAnalytics.h"

namespace Tolvane {

class AdjustCN : public GameAnalytics {};

}  // namespace Tolvane
