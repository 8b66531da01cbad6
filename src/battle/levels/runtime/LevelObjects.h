// Helpers for the scene objects that a level file places.
#pragma once

#include "assets/AssetsManager.h"
#include "battle/levels/model/InstanceSettingData.h"
#include "core/UtilLog.h"

namespace Tolvane::Mirel::Level {

// Copies the template that a level file names. `pathOf` knows its folder. Returns null, and logs, when it is missing.
inline Ref<SceneObject> CreateLevelObject(std::string (*pathOf)(const std::string&), const std::string& opName,
                                          Ref<SceneObject> parent,
                                          AssetsManager::AssetsType kind = AssetsManager::AssetsType::Effect) {
  if (!Model::IsAssetName(opName)) {
    UtilLog::LogError("The level names the template \"{}\", which is no asset name", opName);
    return nullptr;
  }
  Ref<SceneObject> object = AssetsManager::LoadAndInstantiate(pathOf(opName), kind);
  if (object) object->SetParent(parent, false);
  return object;
}

}  // namespace Tolvane::Mirel::Level
