// Components that size or place their object to fit a unit, a gap in the level, a camera or the screen.
#pragma once

#include <vector>

namespace Tolvane {

// Scales the particles of an effect by the size of the capsule collider that it hangs under.
class GEffectSizeAuto4Collider : public engine::Component {
 public:
  void FixedUpdate() override;

 private:
  struct System {
    Ref<engine::ParticleSystem> particles;
    float baseSize;
  };
  std::vector<System> particleSystem_;
};

// In its first step it spans the gap between the nearest blocks to its left and right. Air walls do not count.
class SceneBlockAutoSize : public engine::Component {
 public:
  enum class SceneBlockAutoSizeType { scale, particle };  // stretches the object, or widens its emitter

  static Vec3 rayModfiny(Vec3 begin, Vec3 vector);  // the nearest block along the vector, else its end

  void Update() override;
  static void Describe(engine::TypeInfo<SceneBlockAutoSize>& type);

  SceneBlockAutoSizeType scaleType = SceneBlockAutoSizeType::scale;

 private:
  void scale(float gap) const;
  void particle(float gap) const;
};

// Keeps its object at the apparent size of another, whatever their distances from the camera.
class ConstantVisualSize : public engine::Component {
 public:
  void Update() override;
  static void Describe(engine::TypeInfo<ConstantVisualSize>& type);

  Ref<engine::Camera> cam;
  Ref<SceneObject> target;
};

// Moves its object back to where a view of 60 degrees spans the width of the interface.
class AutoResize3DCamera : public engine::Component {
 public:
  static float CaculateZ();
  void ResetZ() const;

  void Awake() override { ResetZ(); }
};

}  // namespace Tolvane
