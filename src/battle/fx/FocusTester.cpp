/*
 * Measures free space with rays and finds free spots with overlap balls. GetMaxSqrLength and
 * GetMaxRadius both let FreestRay run RayTest over a row of rays, one shifting the origin and the
 * other turning the direction. GetMinPos tries spots built with GetFocus until one is empty.
 */
#include "battle/fx/FocusTester.h"

#include "battle/units/CharacterBase.h"
#include "battle/units/ConstData.h"
#include "battle/units/GroundMath.h"
#include "engine/physics/Physics.h"

namespace Tolvane {
namespace {

constexpr float kReach = 100;
constexpr float kGapBeforeBlock = 0.5f;
constexpr Vec3 kAboveFloor{0, 0.1f, 0};  // clears the floor
constexpr int kMostRays = 1000;

// Casts a ray every `gap` across `width`. `cast` takes the ray's offset from the middle.
template <class Cast>
float FreestRay(float width, float gap, Cast cast) {
  // A width of 2 and a gap of 0.5 give 4 rays, at -1, -0.5, 0 and 0.5.
  const int count = std::min(engine::Truncate(width / gap), kMostRays);
  // Starting at 0 also keeps out the negative distance of a block nearer than half a metre.
  float freest = 0;
  for (int i = 0; i < count; ++i)
    freest = std::max(freest, cast((std::fmod(width, gap) - width) / 2 + static_cast<float>(i) * gap));
  return freest;
}

}  // namespace

float FocusTester::RayTest(Vec3 origin, Vec3 focus) {
  // Stays at this value if neither kind of collider lies within kReach. A block at 4 and a
  // keep-out at 3.8 give 3.5, in whatever order they are hit.
  float free = kUnlimited;
  for (const engine::RayHit& hit : engine::Physics::RaycastAll({origin, focus}, kReach)) {
    if (hit.object->Name() == COLLIDER_NAME) free = std::min(free, hit.distance - kGapBeforeBlock);
    if (hit.object->Name() == KEEPOUT_NAME) free = std::min(free, hit.distance);
  }
  return free;
}

float FocusTester::GetMaxSqrLength(const SceneObject& go, float width) {
  // For an object that faces +z this is +x.
  const Vec3 sideways = glm::cross(go.Forward(), Vec3(0, -1, 0));
  return FreestRay(width, sqrGap, [&](float offset) {
    return RayTest(go.Position() + sideways * offset + kAboveFloor, go.Forward());
  });
}

float FocusTester::GetMaxRadius(const SceneObject& go, float width) {
  // Here the width is an angle: 90 degrees give 30 rays.
  return FreestRay(width, roundGap,
                   [&](float angle) { return RayTest(go.Position() + kAboveFloor, GetFocus(go, 1, angle)); });
}

Vec3 FocusTester::GetFocus(const SceneObject& basePoint, float dist, float focusAngle) {
  return Turned({0, 0, dist}, basePoint.EulerAngles().y + focusAngle);
}

Vec3 FocusTester::GetMinPos(const SceneObject& basePoint, float dist, float focusAngle, float radius) {
  // All eight directions are tried at one distance before the next, so a nearer spot wins over one
  // straight ahead.
  for (const float further : {0.0f, 0.5f, 1.0f, 1.5f}) {
    for (const float aside : {0.0f, 45.0f, -45.0f, 90.0f, -90.0f, 135.0f, -135.0f, 180.0f}) {
      const Vec3 spot = basePoint.Position() + GetFocus(basePoint, dist + further, focusAngle + aside);
      // The ball is raised by its radius and a little more, so that the floor itself does not
      // count as an obstacle.
      if (engine::Physics::OverlapSphere(spot + kAboveFloor + Vec3(0, radius, 0), radius).empty()) return spot;
    }
  }
  return basePoint.Position() + GetFocus(basePoint, dist, focusAngle);
}

Vec3 FocusTester::GetMinPos(const CharacterBase& unit, float dist, float focusAngle, float radius) {
  // A reversed unit has its heading turned round, so the angle gets half a turn to match.
  const float angle = ConstData::StandardAngle(unit.needReverse() ? focusAngle + 180 : focusAngle);
  return GetMinPos(*unit.Owner(), dist, angle, radius);
}

}  // namespace Tolvane
