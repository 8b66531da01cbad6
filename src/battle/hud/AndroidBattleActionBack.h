// The stack of what the back key does during a battle.
#pragma once

#include "core/Function.h"

namespace Tolvane {

struct AndroidBattleActionBack {
  static void AddAction(Function f);
  static void RemoveAction(const Function& f);  // the newest with the same target and method
  static void Clear();

  // Takes the newest action off the stack and runs it; one that fails, or whose target is gone, gives way to the next.
  // With none left it asks whether to leave the battle, or in the Japanese Android edition presses the pause button.
  static void CallAction();
};

}  // namespace Tolvane
