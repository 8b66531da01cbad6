#include "battle/units/ConstData.h"

#include <glm/ext/quaternion_common.hpp>
#include <glm/trigonometric.hpp>

#include "battle/units/CharacterBase.h"
#include "battle/units/GroundMath.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Layers.h"

namespace Tolvane {
namespace {

Ref<engine::Camera> OrMain(Ref<engine::Camera> camera) { return camera ? camera : engine::Camera::Main(); }

bool IsDirection(Vec3 vector) { return vector != Vec3(0) && std::isfinite(glm::length(vector)); }

Quat StepTowards(const SceneObject& object, Quat to, float speed) {
  return engine::Slerp(object.Rotation(), to, engine::Time::Delta() * speed);
}

bool HasOutline(const engine::Renderer& renderer) {
  const auto material = renderer.SharedMaterial();
  return material && material->Program() && material->Program()->Name().starts_with("Kelvarn2/NeedOutline");
}

}  // namespace

int ConstData::LayerMask_3D_Nostop() { return engine::LayerNumber("3D_nostop"); }
int ConstData::LayerMask_3D_Paused() { return engine::LayerNumber("3D_paused"); }
int ConstData::LayerMask_BattleUI() { return engine::LayerNumber("BattleUI"); }
int ConstData::LayerMask_Default() { return engine::LayerNumber("Default"); }
int ConstData::LayerMask_Outline() { return engine::LayerNumber("NeedOutline"); }

// --- On the screen

float ConstData::get2DRotation(Vec3 origin, Vec3 target, Ref<engine::Camera> camera) {
  camera = OrMain(camera);
  if (!camera) return 0;
  const Vec3 onScreen = camera->WorldToScreen(target) - camera->WorldToScreen(origin);
  return std::atan2(onScreen.y, onScreen.x);
}

float ConstData::get2DVerticalRotation(Vec3 origin, Vec3 target, Vec3 normal, Ref<engine::Camera> camera) {
  return get2DRotation(glm::cross(origin - target, normal) + target, target, camera);
}

void ConstData::faceToCamera(Ref<SceneObject> object, Ref<engine::Camera> camera, float rollDegrees) {
  camera = OrMain(camera);
  if (object && camera) object->SetEulerAngles(camera->Owner()->EulerAngles() + Vec3(0, 0, rollDegrees));
}

void ConstData::reset2dEffect(Ref<SceneObject> object, Ref<engine::Camera> camera, float rollDegrees) {
  faceToCamera(object, camera, rollDegrees);
  if (object) object->SetLocalScale(Vec3(SCALE_3D_BASE));
}

void ConstData::HalfFaceToCamera(Ref<SceneObject> object, Ref<engine::Camera> camera) {
  if (!object || !camera) return;
  const Vec3 normal = glm::cross(camera->Owner()->Position() - object->Position(), object->Forward());
  const Vec3 local = glm::inverse(object->Rotation()) * normal;
  object->SetLocalEulerAngles(object->LocalEulerAngles() + Vec3(0, 0, glm::degrees(std::atan2(local.y, local.x))));
}

void ConstData::ClearOutline(Ref<SceneObject> object) {
  if (!object) return;
  for (const Ref<SceneObject>& child : object->Children()) ClearOutline(child);
  if (object->Layer() != LayerMask_Outline()) return;
  for (const auto& skin : object->GetAllInChildren<engine::SkinnedMeshRenderer>(true)) {
    if (!HasOutline(*skin)) continue;
    for (const auto& material : skin->Materials()) {
      if (material) material->SetFloat("_Outline", 0);
    }
  }
}

// --- On the ground

Vec3 ConstData::getVerticalFocus(Vec3 focus) { return glm::cross(focus, Vec3(0, -1, 0)); }

Vec3 ConstData::GetRotatedVector3(const CharacterBase& unit, Vec3 vector) {
  return engine::Euler(unit.fixedEulerAngles()) * vector;
}

float ConstData::StandardAngle(float degrees) {
  const float rest = std::fmod(degrees, 360.0f);
  if (rest <= -180) return rest + 360;
  return rest > 180 ? rest - 360 : rest;
}

float ConstData::StaticRadius(Vec3 origin, Vec3 target) { return std::atan2(target.x - origin.x, target.z - origin.z); }

float ConstData::StaticRadius(Vec3 origin, Vec3 target, Vec3 forward) {
  return glm::radians(engine::Angle(target - origin, forward));
}

bool ConstData::DefaultResistance(float resistance, Vec3& speed) {
  speed *= 1 - engine::Time::Delta() * resistance;
  if (glm::length(speed) >= engine::Physics::SleepSpeed()) return true;
  speed = Vec3(0);
  return false;
}

float ConstData::StartSpeedInDefaultResistance(float shift, float endSpeed, float resistance) {
  return shift * resistance + endSpeed;
}

// --- Turning

void ConstData::RotateTowards(Ref<SceneObject> object, Vec3 direction, bool needReverse, float speed) {
  if (!object || !IsDirection(direction)) return;
  const Quat turned = StepTowards(*object, engine::LookRotation(needReverse ? -direction : direction), speed);
  object->SetEulerAngles({0, engine::EulerOf(turned).y, 0});
}

void ConstData::RotateTowardsAllFocus(Ref<SceneObject> object, Vec3 direction, bool needReverse, float speed) {
  if (IsDirection(direction))
    RotateToRotation(object, engine::LookRotation(needReverse ? -direction : direction), speed);
}

void ConstData::RotateToRotation(Ref<SceneObject> object, Quat to, float speed) {
  if (object) object->SetRotation(StepTowards(*object, to, speed));
}

Quat ConstData::InverseQuaternion(Quat rotation) { return rotation * Inverse; }

}  // namespace Tolvane
