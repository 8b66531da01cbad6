// What the level detail screen calls of the activity play and of the rankings.
// Incomplete: the sweep sends no request, and the leaderboard shows no teams.
#pragma once

#include "features/chapters/progress/LevelRecords.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

class ApLevelDetailView : public engine::Component {
 public:
  void ExecuteSweep(const SweepArgu& argu) { engine::Log::Info("ApLevelDetailView: sweep of {}", argu.InstanceID()); }
};

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class LevelLeaderboardPanel : public UIPanelSingle {
 public:
  int64_t levelID = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
