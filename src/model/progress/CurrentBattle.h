// The battle that the player prepares, fights or has fought.
#pragma once

#include "model/progress/IPlayMode.h"

namespace Tolvane::Mirel::Playmode {

// The base class of PlayModeMngr, which begins and ends it. What lies below battles asks here.
class CurrentBattle {
 public:
  static IPlayMode* CurrentMode() { return Mode().get(); }  // null when there is none
  static bool IsPlayModeInCoreCombat();                     // from the fight button until the lobby is back
  static bool IsBattleDecided();                            // and its result may show

 protected:
  static std::shared_ptr<IPlayMode>& Mode();
};

}  // namespace Tolvane::Mirel::Playmode
