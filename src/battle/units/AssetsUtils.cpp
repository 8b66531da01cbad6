#include "battle/units/AssetsUtils.h"

#include <stdexcept>

#include "engine/base/Text.h"

namespace Tolvane {
namespace {

constexpr const char* kCharacters = "prefab/3d/characters/";

std::string UnitFolder(const std::string& prefabName) {
  return fmt::format("{}unit_{}", kCharacters, AssetsUtils::GetTailNumStr(prefabName));
}

std::string OfUnit(int unit, const char* folder, const std::string& name) {
  return unit == -1 ? kCharacters + name : fmt::format("{}unit_{}/{}/{}", kCharacters, unit, folder, name);
}

}  // namespace

std::string AssetsUtils::GetServantPrefabURL(const std::string& prefabName) {
  return UnitFolder(prefabName) + "/servant/" + prefabName;
}

std::string AssetsUtils::GetMobPrefabURL(const std::string& prefabName) {
  return UnitFolder(prefabName) + "/mob/" + prefabName;
}

std::string AssetsUtils::GetCallSkillServantPrefabURL(const std::string& prefabName) {
  return UnitFolder(prefabName) + "/skillanim/" + prefabName;
}

std::string AssetsUtils::GetCallSkillServantCameraAnimURL(const std::string& prefabName) {
  return UnitFolder(prefabName) + "/skillanim/camera_" + GetTailNumStr(prefabName);
}

std::string AssetsUtils::GetTailNumStr(const std::string& servantPrefabName) {
  auto parts = engine::Text::Split(servantPrefabName, "_");
  if (parts.size() < 2) throw std::invalid_argument("the template's name has no number: " + servantPrefabName);
  return parts[1];
}

int AssetsUtils::GetTailNum(const std::string& servantPrefabName) {
  auto number = engine::Text::ToInt(GetTailNumStr(servantPrefabName));
  if (!number) throw std::invalid_argument("the template's name has no number: " + servantPrefabName);
  return *number;
}

std::string AssetsUtils::GetEffectURLByName(const std::string& name, int unitNO) {
  return OfUnit(unitNO, "effects", name);
}

std::string AssetsUtils::GetBuilderEffectURLByName(const std::string& name, int number) {
  return OfUnit(number, "builds", name);
}

std::string AssetsUtils::GetPlayerWeaponHitSoundURL(const std::string& unitNumStr, const std::string& idxStr) {
  return fmt::format("{0}unit_{1}/snd/hit/{1}_p_s_hit{2}", kCharacters, unitNumStr, idxStr);
}

std::string AssetsUtils::GetTriggerFilePathToLocalDesignFolder() {
  return "Assets/Resources/" + GetTriggerPrefabURL("ColliderTrigger") + ".prefab";
}

}  // namespace Tolvane
