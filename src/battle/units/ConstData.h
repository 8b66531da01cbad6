// The battle's geometric constants and routines.
#pragma once

#include <limits>

namespace Tolvane {

class CharacterBase;

// Angles are in radians unless said otherwise. A routine that is given no camera uses the main one.
struct ConstData {
  static constexpr float MIN_GROUND_HEIGHT = 0.02f;
  static constexpr float SCALE_BASE = 0.012f;
  static constexpr float SCREEN_HEIGHT_BASE = 640;
  static constexpr float SCALE_3D_BASE = 0;
  static inline const engine::Vec4 ZERO_RECT{0};
  static inline const Vec3 EMPTY_POSITION{std::numeric_limits<float>::max()};  // marks a missing point
  static inline const Vec2 OrthoTransform{0.15f, 0.1f};
  static inline const Quat Inverse{0, 0, 1, 0};  // half a turn about the vertical axis

  // Layer numbers, not masks.
  static int LayerMask_3D_Nostop();
  static int LayerMask_3D_Paused();
  static int LayerMask_BattleUI();
  static int LayerMask_Default();
  static int LayerMask_Outline();

  // On the screen.
  static float get2DRotation(Vec3 origin, Vec3 target, Ref<engine::Camera> camera = {});
  static float get2DVerticalRotation(Vec3 origin, Vec3 target, Vec3 normal = {0, -1, 0},
                                     Ref<engine::Camera> camera = {});
  static void faceToCamera(Ref<SceneObject> object, Ref<engine::Camera> camera = {}, float rollDegrees = 0);
  static void reset2dEffect(Ref<SceneObject> object, Ref<engine::Camera> camera = {}, float rollDegrees = 0);
  static void HalfFaceToCamera(Ref<SceneObject> object, Ref<engine::Camera> camera);  // by rolling only
  static void ClearOutline(Ref<SceneObject> object);

  // On the ground.
  static Vec3 getVerticalFocus(Vec3 focus);
  static Vec3 GetRotatedVector3(const CharacterBase& unit, Vec3 vector);
  static float StandardAngle(float degrees);            // into (-180, 180]
  static float StaticRadius(Vec3 origin, Vec3 target);  // the yaw: 0 along +z, positive towards +x
  static float StaticRadius(Vec3 origin, Vec3 target, Vec3 forward);

  // One step's damping; returns false once the speed has come to rest.
  static bool DefaultResistance(float resistance, Vec3& speed);
  static float StartSpeedInDefaultResistance(float shift, float endSpeed, float resistance);

  // One step's turn; `speed` is the share of the remaining turn made in a second. A zero direction turns nothing.
  static void RotateTowards(Ref<SceneObject> object, Vec3 direction, bool needReverse, float speed);  // yaw only
  static void RotateTowardsAllFocus(Ref<SceneObject> object, Vec3 direction, bool needReverse, float speed);
  static void RotateToRotation(Ref<SceneObject> object, Quat to, float speed);
  static Quat InverseQuaternion(Quat rotation);
};

}  // namespace Tolvane
