// Holds battles still: what must stop during a pause registers here.
#pragma once

#include "core/IPausedComponent.h"

namespace Tolvane {

struct PausePool {
  static void AddKey(Ref<IPausedComponent> ip, PauseType pauseType);  // pauses it at once when such a pause is in force
  static void removeKey(Ref<IPausedComponent> ip);                    // without resuming it

  // While a skill's camera or a lesson holds the battle still. They are counted.
  static void PauseSkill();
  static void ResumeSkill();
};

}  // namespace Tolvane
