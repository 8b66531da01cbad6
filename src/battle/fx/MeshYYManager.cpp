#include "battle/fx/MeshYYManager.h"

#include <algorithm>

#include "assets/AssetsManager.h"
#include "battle/units/GroundMath.h"
#include "engine/physics/Collider.h"
#include "engine/render/SkinnedMeshRenderer.h"

namespace Tolvane {
namespace {

constexpr float kBaseScale = 1.44f;
constexpr float kMinUnitScale = 0.01f;
constexpr float kMinRadius = 0.24f;
constexpr float kScalePerRadius = 1.964f;

// The shadow follows the collider's radius, not the unit's scale.
float ShadowScale(const SceneObject& unit) {
  const float scale = kBaseScale / std::max(unit.LocalScale().x, kMinUnitScale);
  const auto capsule = unit.Get<engine::CapsuleCollider>();
  return capsule ? scale * std::max(capsule->Radius(), kMinRadius) * kScalePerRadius : scale;
}

}  // namespace

MeshYYManager& MeshYYManager::GetInstance() {
  static Ref<MeshYYManager> instance;
  if (!instance) instance = SceneObject::Create("_MeshYYManager")->Add<MeshYYManager>();
  return *instance;
}

void MeshYYManager::Awake() { template_ = AssetsManager::LoadResources("yy", AssetsManager::AssetsType::Effect); }

void MeshYYManager::AddYY(Ref<SceneObject> unit) {
  std::erase_if(shadows_, [](const UnitShadow& each) { return !each.shadow; });
  if (!unit || !template_ || std::ranges::count(shadows_, unit, &UnitShadow::unit) > 0) return;
  const Ref<SceneObject> shadow = engine::Instantiate(template_, unit);
  shadow->SetLocalPosition(Vec3(0));
  shadow->SetLocalEulerAngles({-90, 0, 0});
  shadow->SetLocalScale(Vec3(ShadowScale(*unit)));
  shadows_.push_back({unit, shadow});
}

void MeshYYManager::RemoveYY(Ref<SceneObject> unit) {
  const auto entry = std::ranges::find(shadows_, unit, &UnitShadow::unit);
  if (entry == shadows_.end()) return;
  engine::Destroy(entry->shadow);
  shadows_.erase(entry);
}

void MeshYYManager::LateUpdate() {
  for (const UnitShadow& each : shadows_) {
    if (each.shadow) each.shadow->SetPosition(OnFloor(each.shadow->Position()));
  }
}

void MeshYYManager::SetLayerRecursively(Ref<SceneObject> object, int layer) {
  if (!object) return;
  for (const auto& skin : object->GetAllInChildren<engine::SkinnedMeshRenderer>(true)) skin->Owner()->SetLayer(layer);
}

}  // namespace Tolvane
