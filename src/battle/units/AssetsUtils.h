// Builds the resource paths of units and level objects.
#pragma once

#include <string>

namespace Tolvane {

// Names are template names such as "sv_12"; the number selects the folder. A name without a number throws.
struct AssetsUtils {
  static std::string GetServantPrefabURL(const std::string& prefabName);
  static std::string GetMobPrefabURL(const std::string& prefabName);
  static std::string GetCallSkillServantPrefabURL(const std::string& prefabName);
  static std::string GetCallSkillServantCameraAnimURL(const std::string& prefabName);
  static std::string GetTailNumStr(const std::string& servantPrefabName);
  static int GetTailNum(const std::string& servantPrefabName);

  static std::string GetDBlockPrefabURL(const std::string& prefabName) { return "prefab/3d/dynBlock/" + prefabName; }
  static std::string GetTriggerPrefabURL(const std::string& prefabName) { return "prefab/3d/triggers/" + prefabName; }
  static std::string GetDynItemPrefabURL(const std::string& prefabName) { return "prefab/3d/dynItems/" + prefabName; }

  // By the unit's number; -1 for effects that belong to no unit.
  static std::string GetEffectURLByName(const std::string& name, int unitNO);
  static std::string GetBuilderEffectURLByName(const std::string& name, int number);
  static std::string GetPlayerWeaponHitSoundURL(const std::string& unitNumStr, const std::string& idxStr);

  static std::string GetTriggerFilePathToLocalDesignFolder();  // in the designers' project
};

}  // namespace Tolvane
