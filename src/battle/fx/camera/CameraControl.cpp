#include "battle/fx/camera/CameraControl.h"

#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/UiCamera.h"
#include "engine/ui/UiRoot.h"

namespace Tolvane {
namespace {

using engine::Camera;

Ref<Camera> CreateInterface(const Ref<SceneObject>& parent) {
  constexpr Vec3 kCameraPlace{0, 0, -700};
  const int layer = std::max(engine::LayerNumber("UI"), 0);
  const Ref<SceneObject> root = SceneObject::Create("UI Root (3D)", parent);
  root->Add<engine::UiRoot>();
  const Ref<Camera> camera = SceneObject::Create("Camera", root)->Add<Camera>();
  camera->Owner()->SetLocalPosition(kCameraPlace);
  camera->SetClearing(engine::ClearMode::Depth);
  camera->SetCullingMask(1u << layer);
  camera->SetDepth(1);
  camera->Owner()->Add<engine::UiCamera>();
  root->SetLayer(layer, true);
  return camera;
}

}  // namespace

// CameraManager

CameraManager& CameraManager::GetInstance() {
  static Ref<CameraManager> instance;
  if (!instance) {
    instance = SceneObject::Create("CameraManager")->Add<CameraManager>();
    instance->Owner()->KeepAcrossScenes();
  }
  return *instance;
}

void CameraManager::Awake() {
  constexpr Vec3 kStepBack{0, 1, -4};
  if (!_mainCamera) _mainCamera = SceneObject::Create("MainCamera", Owner())->Add<Camera>();
  _mainCamera->Owner()->SetPosition(_mainCamera->Owner()->Position() + kStepBack);
  if (!_uiCamera) _uiCamera = CreateInterface(Owner());
}

Vec3 CameraManager::UIPos2World(Vec3 pos) const { return _mainCamera->ScreenToWorld(pos); }
Vec3 CameraManager::WorldPos2UI(Vec3 pos) const { return _uiCamera->ScreenToWorld(_mainCamera->WorldToScreen(pos)); }

// CameraControl

void CameraControl::Awake() { camera_ = Owner()->GetInChildren<Camera>(); }

void CameraControl::LateUpdate() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) ShowAllTarget();
  if (followTarget) Owner()->SetPosition(Approach(Owner()->Position(), followTarget->Position()));
  closeDistance = std::max(closeDistance, closeDistanceMin);
  if (!camera_) return;
  const Vec3 place = camera_->Owner()->LocalPosition();
  camera_->Owner()->SetLocalPosition(Approach(place, {place.x, place.y, -closeDistance}));
}

Vec3 CameraControl::Approach(Vec3 from, Vec3 to) const {
  return moveSpeed > 0 ? engine::Lerp(from, to, engine::Time::Delta() * moveSpeed) : to;
}

void CameraControl::ShowAllTarget() {
  for (const Ref<engine::Collider>& target : targetsInView) {
    if (!target) continue;
    const engine::Bounds bounds = target->WorldBounds();
    const Vec3 halfHeight(0, bounds.Size().y / 2, 0);
    closeDistance = std::max(
        {closeDistance, LimitInViewport(bounds.Center() - halfHeight), LimitInViewport(bounds.Center() + halfHeight)});
  }
}

// The safe area is centered, so a point that is n times as far from the middle as its edge needs n times the depth.
float CameraControl::LimitInViewport(Vec3 point) const {
  if (!camera_) return closeDistance;
  constexpr Vec2 kMiddle(0.5f);
  const Vec3 seen = camera_->WorldToViewport(point);
  const Vec2 excess = glm::abs(Vec2(seen) - kMiddle) * 2.0f / Vec2(safeViewport.width, safeViewport.height);
  const float factor = std::max(excess.x, excess.y);
  if (!(factor > 1)) return std::abs(camera_->Owner()->LocalPosition().z);
  const Vec3 onAxis = camera_->ViewportToWorld(Vec3(kMiddle, seen.z));
  return std::abs(seen.z) * factor + glm::distance(Owner()->Position(), onAxis);
}

void CameraManager::Describe(engine::TypeInfo<CameraManager>& type) { OPTIONALS(_mainCamera, _uiCamera); }

void CameraControl::Describe(engine::TypeInfo<CameraControl>& type) {
  OPTIONALS(followTarget);
  FIELDS(moveSpeed, closeDistance, targetsInView);
}

}  // namespace Tolvane
