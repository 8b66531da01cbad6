// Rewards that can wait until the player has room for them.
#pragma once

#include <vector>

#include "core/Function.h"
#include "model/bag/DrawResultData.h"

namespace Tolvane {

// Runs `take`, which claims the reward. If the player cannot carry all of it, he is asked before: the rest would be
// lost.
void TakeIfItFits(const std::vector<DrawResultData>& reward, Function take);

}  // namespace Tolvane
