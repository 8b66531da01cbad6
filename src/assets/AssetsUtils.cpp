#include "assets/AssetsUtils.h"

#include <stdexcept>

#include "engine/base/Text.h"

namespace Tolvane {
namespace {

std::string UnitFolder(const std::string& prefabName) {
  return "prefab/3d/characters/unit_" + AssetsUtils::GetTailNumStr(prefabName);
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

}  // namespace Tolvane
