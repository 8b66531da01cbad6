// The chapters of the trials.
// Incomplete: only the chapter look-up; the trial screens are missing.
#pragma once

namespace Tolvane {

struct TrialGlobal {
  // The weekdays on which one is open stand in the tables in this order.
  static constexpr std::array<int64_t, 4> trialChapterIDs{3020001, 3020002, 3020003, 3020004};
  static constexpr std::array<int64_t, 2> taskChapterIDs{3020005, 3020006};
};

}  // namespace Tolvane
