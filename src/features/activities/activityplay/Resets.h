// How floors and towers are begun anew.
#pragma once

#include "core/Function.h"

namespace Tolvane {

struct ResetTarget {
  int floor = 0;                                            // rules 1 and 3: the one to go back to
  std::string difficult = "", isspecial = "", giveup = "";  // rule 5: as ResetActivityPlay takes them
};

// Sends the reset, and after it the fetches that bring the player's records up to date.
void SendReset(const ResetTarget& target, Function onFinished);

// What a reset takes from the player. No reply tells, so it is read before the reset and paid after it.
struct ResetCost {
  int64_t item = 0;
  int items = 0;
  int stamina = 0;  // of the activity

  static ResetCost OfFloors();  // in rules 1, 3 and 4
  static ResetCost OfTower();   // in rule 5
  void Pay() const;
};

// The activity's next team is chosen afresh, and without the servants that were hired.
void ForgetTeam();

}  // namespace Tolvane
