// The summary screen at the end of a level.
// Incomplete: shows nothing; only what its cover calls.
#pragma once

#include "core/UtilLog.h"

namespace Tolvane {

class AfterBattleMain : public engine::Component {
 public:
  void HideQuest() { UtilLog::Log("the quest list gives way to the stars"); }
  void ShowLevelUP() { UtilLog::Log("the player's new level is shown"); }

  bool isAddlv = false;  // the player has gained a level
};

}  // namespace Tolvane
