// Holds battles still: what must stop during a pause registers here.
#pragma once

#include "core/EventEngine.h"
#include "core/IPausedComponent.h"
#include "core/Provided.h"

namespace Tolvane {

// Fired on the default bus.
struct PauseEvent : Framework::Event::EventBase {
  PauseEvent(bool pause, bool isBySkill) : isPause(pause), isCausedBySkill(isBySkill) {}
  bool isPause;
  bool isCausedBySkill;
};

// Either pause also stops the game's frame counter and the monsters' behaviour trees. A component that two pauses
// cover is paused by the first to begin and resumed by the last to end.
struct PausePool {
  static void AddKey(Ref<IPausedComponent> ip, PauseType pauseType);  // pauses it at once when such a pause is in force
  static void removeKey(Ref<IPausedComponent> ip);                    // without resuming it

  // While a skill's camera or a lesson holds the battle still. Counted.
  static void PauseSkill();
  static void ResumeSkill();

  // While the pause screen is open; it also silences the sound. Not counted.
  static void PauseButton();
  static void ResumeButton();

  static void Reset();  // forgets all components and pauses

  static int pauseStatus();   // bits of PauseType
  static bool DemiPaused();   // any pause is in force
  static bool AllPaused();    // the button pause is
  static bool SkillPaused();  // a skill pause is

  static inline Provided<void()> PauseBTTree, ResumeBTTree;
};

}  // namespace Tolvane
