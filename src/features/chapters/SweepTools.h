// What the level detail and the list of an item's sources both need to sweep a level.
#pragma once

#include <string>

namespace Tolvane::Mirel::Playmode {
enum class ActionResult;
}

namespace Tolvane::SweepTools {

constexpr int kAsManyAsPossible = -1;

int MostSweeps(int64_t level);  // that entries and stamina allow now
std::string SweepCaption(int count);
void TellWhyNot(Mirel::Playmode::ActionResult result);

}  // namespace Tolvane::SweepTools
