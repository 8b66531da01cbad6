// A servant's skill cut-in: a short scene of its own in the middle of a battle.
#pragma once

#include <string>

#include "config/RowTypes.h"

namespace Tolvane {

// While a cut-in plays the battle is paused, and its cameras and HUD are hidden. The servant speaks the first clause
// of a line at the start and the second at the end. A cut-in is named after the servant's model: "mob_1203".
struct SkillAnimManager {
  static bool IsPlaying();
  static const std::string& CurrentMobSerial();  // the number of the servant whose cut-in runs, or ran last

  // Replaces a running cut-in. One whose model is unusable ends in the next step.
  static void SwitchToCallSkillCamera(const std::string& servantPrefabName);
  static void SwitchBackMainCamera(bool withSkip);
  static void Abort();  // ends it without the second clause

  static bool LoadServantAnim(const std::string& servantPrefabName);  // returns whether the model plays
  static void BindCameraAnimation(const std::string& servantPrefabName);

  // The servant with the model number in the name, or null. It is the one who speaks from now on.
  static const TypeCsvServant* FindOutServantFromPrefabName(const std::string& servantPrefabName);
  static void PlayUltimateCV(bool isNextCall, bool stopLastWithFade);
  static void ForceStopLastCV(bool useFade);
  static engine::Routine PlayCVDelay(float delayTime);  // the second clause
};

}  // namespace Tolvane
