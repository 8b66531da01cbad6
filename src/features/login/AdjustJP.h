// The milestones of the Japanese editions.
#pragma once

#include "core/GameAnalytics.h"

namespace Tolvane {

class AdjustJP : public GameAnalytics {};

}  // namespace Tolvane
