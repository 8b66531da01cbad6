// Where the templates of units and of a level's things are.
#pragma once

#include <string>

namespace Tolvane {

// Names are those of the templates, such as "sv_12"; the number in it names the folder. Without one they throw.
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

  // By the unit's number; -1: of no unit.
  static std::string GetEffectURLByName(const std::string& name, int unitNO);
  static std::string GetBuilderEffectURLByName(const std::string& name, int number);
  static std::string GetPlayerWeaponHitSoundURL(const std::string& unitNumStr, const std::string& idxStr);

  static std::string GetTriggerFilePathToLocalDesignFolder();  // in the designers' project
};

}  // namespace Tolvane
