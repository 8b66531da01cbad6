// A servant's skill cut-in: a short scene of its own in the middle of a battle. There is at most one at a time.
// Incomplete: plays no cut-in.
#pragma once

#include <string>

#include "config/RowTypes.h"

namespace Tolvane {

struct SkillAnimManager {
  static bool IsPlaying();
  static const std::string& CurrentMobSerial();  // the number of the servant whose cut-in runs, or ran last

  // Named after the servant's model: "mob_1203".
  static void BindCameraAnimation(const std::string& servantPrefabName) {}
  static void SwitchToCallSkillCamera(const std::string& servantPrefabName);
  static void SwitchBackMainCamera(bool withSkip);

  // The servant with the model number in the name. Without a match it is the one that was found last.
  static const TypeCsvServant* FindOutServantFromPrefabName(const std::string& servantPrefabName);
};

}  // namespace Tolvane
