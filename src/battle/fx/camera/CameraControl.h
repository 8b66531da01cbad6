// Cameras for scenes that have no battle rig.
#pragma once

#include <vector>

#include "engine/math/Shapes.h"

namespace Tolvane {

// Holds a main camera and an interface camera across scenes. It creates those that it is not given.
class CameraManager : public engine::Component {
 public:
  static CameraManager& GetInstance();

  Vec3 UIPos2World(Vec3 pos) const;  // from the screen, through the main camera
  Vec3 WorldPos2UI(Vec3 pos) const;  // into the world of the interface camera

  void Awake() override;
  static void Describe(engine::TypeInfo<CameraManager>& type);

  Ref<engine::Camera> _mainCamera, _uiCamera;
};

// Follows an object with the camera that hangs below it, and can back away until several targets are in view.
class CameraControl : public engine::Component {
 public:
  static constexpr float closeDistanceMin = 2;
  static constexpr engine::Rect safeViewport{0.1f, 0.1f, 0.8f, 0.8f};

  void ShowAllTarget();                     // never moves closer; developers have it on the space key
  float LimitInViewport(Vec3 point) const;  // the distance from which it lies within `safeViewport`

  void Awake() override;
  void LateUpdate() override;
  static void Describe(engine::TypeInfo<CameraControl>& type);

  Ref<SceneObject> followTarget;
  float moveSpeed = 6;  // 0 follows without lag
  float closeDistance = 0;
  std::vector<Ref<engine::Collider>> targetsInView;

 private:
  Vec3 Approach(Vec3 from, Vec3 to) const;

  Ref<engine::Camera> camera_;
};

}  // namespace Tolvane
