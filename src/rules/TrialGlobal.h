// The chapters that open on some weekdays.
#pragma once

#include <string>

namespace Tolvane {

struct TrialGlobal {
  static const TrialGlobal& GetInstance() {
    static constexpr TrialGlobal kLists;
    return kLists;
  }

  // The masks with their days stand in the table of daily games in this order.
  static constexpr std::array<int64_t, 4> trialChapterIDs{3020001, 3020002, 3020003, 3020004};
  static constexpr std::array<int64_t, 2> taskChapterIDs{3020005, 3020006};

  enum Games : int64_t { kTrials = 1, kTasks = 2 };  // rows of the table
  // A chapter that is in neither list has the first mask of its games.
  static int DaysOf(Games games, int64_t chapter);
  // "Mon, Wed, Fri" for a mask with bit 0, 2 and 4; in Chinese "1，3，5".
  static std::string OpenDays(int mask);
};

}  // namespace Tolvane
