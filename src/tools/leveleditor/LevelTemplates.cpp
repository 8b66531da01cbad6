#include "tools/leveleditor/LevelTemplates.h"

#include <stdexcept>

#include "assets/AssetsManager.h"
#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/runtime/ZoneObjects.h"
#include "core/UtilLog.h"
#include "engine/physics/Body.h"
#include "engine/types/TypeRegistry.h"
#include "tools/leveleditor/MonsterAttr.h"

namespace Tolvane::LevelDesign {
namespace {

using engine::Component;
using engine::SceneObject;
using Mirel::Level::Trigger::AirWall;
using Mirel::Level::Trigger::ColliderTrigger;

Ref<SceneObject> LoadTemplate(std::string (*pathOf)(const std::string&), const std::string& opName) {
  try {
    if (Mirel::Level::Model::IsAssetName(opName))
      return AssetsManager::LoadResources(pathOf(opName), AssetsManager::AssetsType::Effect);
  } catch (const std::invalid_argument&) {
    // a monster's name without the part that names its folder
  }
  UtilLog::LogError("The level names the template \"{}\", which is no asset name", opName);
  return nullptr;
}

// The game's own components act in a battle; the engine's are what is seen.
bool Acts(const Component& component) {
  const engine::Type* type = engine::TypeRegistry::Instance().Of(typeid(component));
  return dynamic_cast<const engine::Body*>(&component) || !type || type->Name().find('.') != std::string::npos;
}

void KeepStill(const SceneObject& copy) {
  for (const Ref<Component>& component : copy.Components()) {
    if (component.As<AirWall>() || component.As<ColliderTrigger>())
      component->SetEnabled(false);  // the level file has values of theirs
    else if (Acts(*component) && !component.As<MonsterAttr>())
      engine::DestroyNow(component);
  }
}

}  // namespace

Ref<SceneObject> CopyLevelTemplate(std::string (*pathOf)(const std::string&), const std::string& opName,
                                   Ref<SceneObject> parent) {
  const Ref<SceneObject> original = LoadTemplate(pathOf, opName);
  if (!original) return nullptr;
  const Ref<SceneObject> bench = SceneObject::Create("bench");  // below an inactive object nothing wakes up
  bench->SetActive(false);
  const Ref<SceneObject> copy = engine::Instantiate(original, bench);
  KeepStill(*copy);
  copy->SetParent(parent, false);
  engine::DestroyNow(bench);
  return copy;
}

}  // namespace Tolvane::LevelDesign
