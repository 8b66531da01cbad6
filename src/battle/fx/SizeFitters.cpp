#include "battle/fx/SizeFitters.h"

#include "battle/fx/FocusTester.h"
#include "engine/input/Screen.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

void GEffectSizeAuto4Collider::FixedUpdate() {
  if (particleSystem_.empty()) {
    for (const auto& particles : Owner()->GetAllInChildren<engine::ParticleSystem>())
      particleSystem_.push_back({particles, particles->StartSize()});
  }
  if (particleSystem_.empty()) return SetEnabled(false);

  const auto capsule = Owner()->GetInParents<engine::CapsuleCollider>();
  if (!capsule) return;
  const float size = std::max(capsule->Height(), 2 * capsule->Radius());
  for (const auto& [particles, baseSize] : particleSystem_) {
    if (particles) particles->SetStartSize(baseSize * size);
  }
}

// SceneBlockAutoSize

Vec3 SceneBlockAutoSize::rayModfiny(Vec3 begin, Vec3 vector) {
  for (const engine::RayHit& hit : engine::Physics::RaycastAll({begin, vector}, glm::length(vector))) {
    const Ref<SceneObject> parent = hit.object->Parent();
    const bool isAirWall = parent && parent->Name().starts_with("Wall");
    if (hit.object->Name().starts_with(FocusTester::COLLIDER_NAME) && !isAirWall) return hit.point;
  }
  return begin + vector;
}

void SceneBlockAutoSize::Update() {
  constexpr float kReach = 100;
  const Vec3 left = rayModfiny(Owner()->Position(), Owner()->Right() * -kReach);
  const Vec3 right = rayModfiny(Owner()->Position(), Owner()->Right() * kReach);
  if (scaleType == SceneBlockAutoSizeType::particle)
    particle(glm::distance(left, right));
  else
    scale(glm::distance(left, right));
  Owner()->SetPosition((left + right) / 2.0f);
  SetEnabled(false);
}

// The texture repeats once in a metre.
void SceneBlockAutoSize::scale(float gap) const {
  const Vec3 size = Owner()->LocalScale();
  Owner()->SetLocalScale({gap, size.y, size.z});
  const auto renderer = Owner()->Get<engine::Renderer>();
  if (const auto material = renderer ? renderer->OwnMaterial() : nullptr) material->SetScale("_MainTex", {gap, 1});
}

// The template's amounts are those of one metre.
void SceneBlockAutoSize::particle(float gap) const {
  constexpr float kMargin = 0.6f;
  const auto system = Owner()->Get<engine::ParticleSystem>();
  if (!system) return;
  system->SetShapeRadius(gap / 2 - kMargin);
  system->SetMaxParticles(engine::Truncate(system->MaxParticles() * std::floor(double{gap})));
  system->SetRate(system->Rate() * gap);
}

// ConstantVisualSize

void ConstantVisualSize::Update() {
  if (!cam || !target) return;
  const float parentScale = Owner()->Parent() ? Owner()->Parent()->WorldScale().z : 1;
  const float divisor = cam->WorldToViewport(target->Position()).z * parentScale;
  if (divisor == 0) return;
  Owner()->SetLocalScale(Vec3(cam->WorldToViewport(Owner()->Position()).z * target->LocalScale().z / divisor));
}

// AutoResize3DCamera

float AutoResize3DCamera::CaculateZ() {
  constexpr float kHalfDesignWidth = 667, kTan30 = 0.57735f;
  const auto width = static_cast<float>(std::max(engine::Screen::Width(), 1));
  return -kHalfDesignWidth * static_cast<float>(engine::Screen::Height()) / width / kTan30;
}

void AutoResize3DCamera::ResetZ() const {
  Owner()->SetLocalPosition({0, 0, CaculateZ()});
  Owner()->SetLocalScale(Vec3(1));
}

void SceneBlockAutoSize::Describe(engine::TypeInfo<SceneBlockAutoSize>& type) { FIELDS(scaleType); }

void ConstantVisualSize::Describe(engine::TypeInfo<ConstantVisualSize>& type) { OPTIONALS(cam, target); }

}  // namespace Tolvane
