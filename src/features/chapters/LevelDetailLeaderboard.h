// The level's leaderboard.
// Incomplete: it shows no teams.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class LevelDetailLeaderboard : public UIPanelSingle {
 public:
  int64_t levelID = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
