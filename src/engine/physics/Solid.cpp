#include "engine/physics/Solid.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>
#include <limits>

namespace engine {

Bounds Solid::Around() const {
  Vec3 reach = glm::abs(axes[0]) * half.x + glm::abs(axes[1]) * half.y + glm::abs(axes[2]) * half.z + radius;
  return {center - reach, center + reach};
}

float Solid::DistanceTo(Vec3 point) const {
  Vec3 local = (point - center) * axes;
  Vec3 outside = local - glm::clamp(local, -half, half);
  return glm::length(outside) - radius;
}

// --- rays

namespace {

using Vec3d = glm::dvec3;

// Where the ray enters the box, as seen from the box.
std::optional<Solid::Hit> EnterBox(Vec3 origin, Vec3 direction, Vec3 half) {
  float enter = 0, leave = std::numeric_limits<float>::infinity();
  int side = -1;
  for (int axis = 0; axis < 3; ++axis) {
    if (direction[axis] == 0) {
      if (std::abs(origin[axis]) > half[axis]) return std::nullopt;
      continue;
    }
    float towards = direction[axis] > 0 ? 1.0f : -1.0f;
    float in = (-towards * half[axis] - origin[axis]) / direction[axis];
    if (in > enter) {
      enter = in;
      side = axis;
    }
    leave = std::min(leave, (towards * half[axis] - origin[axis]) / direction[axis]);
  }
  if (side < 0 || enter > leave) return std::nullopt;
  Vec3 normal;
  normal[side] = direction[side] > 0 ? -1.0f : 1.0f;
  return Solid::Hit{enter, normal};
}

// Where the ray enters the ball about `center`, which stands outside.
std::optional<double> EnterBall(Vec3d origin, Vec3d direction, Vec3d center, double radius) {
  double nearest = glm::dot(center - origin, direction);
  Vec3d beside = origin + direction * nearest - center;
  double depth = radius * radius - glm::dot(beside, beside);
  if (depth < 0) return std::nullopt;
  return nearest - std::sqrt(depth);
}

// Alike for a line of half the length `half` along `axis` with a radius: first its endless pipe, then the ball at the
// end beyond which that is met.
std::optional<Solid::Hit> EnterCapsule(Vec3d origin, Vec3d direction, int axis, double half, double radius) {
  Vec3d across = direction, beside = origin;
  across[axis] = beside[axis] = 0;
  double speed = glm::dot(across, across), approach = glm::dot(beside, across);
  double height = origin[axis];  // at which the pipe is met; for a ray along it, where the ray begins
  std::optional<double> enter;
  if (speed > 1e-12) {
    double depth = approach * approach - speed * (glm::dot(beside, beside) - radius * radius);
    if (depth < 0) return std::nullopt;
    enter = (-approach - std::sqrt(depth)) / speed;
    height += direction[axis] * *enter;
  }
  Vec3d nearest(0);
  nearest[axis] = std::clamp(height, -half, half);
  if (!enter || nearest[axis] != height) enter = EnterBall(origin, direction, nearest, radius);
  if (!enter || *enter <= 0) return std::nullopt;
  return Solid::Hit{static_cast<float>(*enter), Vec3((origin + direction * *enter - nearest) / radius)};
}

}  // namespace

std::optional<Solid::Hit> Solid::Enter(const Ray& ray, float length) const {
  if (DistanceTo(ray.origin) <= 0) return std::nullopt;
  Vec3 origin = (ray.origin - center) * axes, direction = ray.direction * axes;
  int axis = half.x > 0 ? 0 : half.y > 0 ? 1 : 2;
  auto hit = radius > 0 ? EnterCapsule(origin, direction, axis, half[axis], radius) : EnterBox(origin, direction, half);
  if (!hit || hit->distance > length) return std::nullopt;
  hit->normal = axes * hit->normal;
  return hit;
}

// --- what lies between two

namespace {

btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }

// Bullet measures between the boxes inside and takes the radius off: the farther these are apart, the more exact is the
// direction. So a box gets round edges.
btBoxShape ShapeOf(const Solid& solid) {
  constexpr float kEdge = 0.04f;
  btBoxShape shape(ToBullet(solid.half + solid.radius));
  shape.setMargin(std::max(solid.radius, std::min({kEdge, solid.half.x, solid.half.y, solid.half.z})));
  return shape;
}

}  // namespace

Gap GapBetween(const Solid& solid, const Solid& other) {
  btBoxShape mine = ShapeOf(solid), its = ShapeOf(other);
  // All as seen from `solid`, which keeps the numbers small.
  glm::mat3 turn = glm::transpose(solid.axes) * other.axes;
  btMatrix3x3 basis(turn[0].x, turn[1].x, turn[2].x, turn[0].y, turn[1].y, turn[2].y, turn[0].z, turn[1].z, turn[2].z);
  Vec3 between = (other.center - solid.center) * solid.axes;
  btTransform here = btTransform::getIdentity(), there(basis, ToBullet(between));

  btGjkEpaSolver2::sResults found;
  if (btGjkEpaSolver2::Distance(&mine, here, &its, there, -ToBullet(between), found) && found.distance > 1e-4f) {
    Vec3 way = FromBullet(found.witnesses[0] - found.witnesses[1]);
    return {found.distance - mine.getMargin() - its.getMargin(), solid.axes * Normalize(way)};
  }
  if (btGjkEpaSolver2::Penetration(&mine, here, &its, there, -ToBullet(between), found))
    return {found.distance, solid.axes * FromBullet(found.normal)};
  return {0, Vec3(0)};  // they just touch
}

}  // namespace engine
