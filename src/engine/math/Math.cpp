#include "engine/math/Math.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <limits>

namespace engine {
namespace {

constexpr double kDegrees = 180 / 3.14159265358979323846;

// Four zeros, as unset records hold them, are no rotation.
Quat Unit(Quat rotation) {
  float length = glm::length(rotation);
  return length > 0 ? rotation / length : Quat(1, 0, 0, 0);
}

float Circle(double radians) {
  double degrees = radians * kDegrees;
  auto result = static_cast<float>(degrees < 0 ? degrees + 360 : degrees);
  return result < 360 ? result : 0;
}

template <class T>
T Saturate(double value) {
  constexpr auto kEnd = -static_cast<double>(std::numeric_limits<T>::min());  // the first value beyond, exact
  if (std::isnan(value)) return 0;
  if (value >= kEnd) return std::numeric_limits<T>::max();
  if (value < -kEnd) return std::numeric_limits<T>::min();
  return static_cast<T>(value);
}

}  // namespace

// The turns about y, x and z multiplied out: clips call this for every bone.
Quat Euler(Vec3 degrees) {
  glm::dvec3 half = glm::dvec3(degrees) / (2 * kDegrees), s = glm::sin(half), c = glm::cos(half);
  return Quat(
      static_cast<float>(c.y * c.x * c.z + s.y * s.x * s.z), static_cast<float>(c.y * s.x * c.z + s.y * c.x * s.z),
      static_cast<float>(s.y * c.x * c.z - c.y * s.x * s.z), static_cast<float>(c.y * c.x * s.z - s.y * s.x * c.z));
}

Vec3 EulerOf(Quat rotation) {
  glm::dmat3 turned = glm::mat3_cast(glm::dquat(Unit(rotation)));  // its columns are the turned axes
  double sinX = -turned[2].y, cosX = std::hypot(turned[2].x, turned[2].z);
  // Straight up or down, y and z turn about one axis: y takes it alone.
  double y = cosX < 1e-5 ? std::atan2(-turned[0].z, turned[0].x) : std::atan2(turned[2].x, turned[2].z);
  // What is left for z once y is turned back. Read from the matrix directly it would be poor near the poles.
  double sinZ = std::sin(y) * turned[1].z - std::cos(y) * turned[1].x;
  double cosZ = std::cos(y) * turned[0].x - std::sin(y) * turned[0].z;
  return {Circle(std::atan2(sinX, cosX)), Circle(y), Circle(std::atan2(sinZ, cosZ))};
}

Quat LookRotation(Vec3 forward, Vec3 up) {
  const Vec3 none(0);
  Vec3 z = Normalize(forward);
  if (z == none) return Quat(1, 0, 0, 0);

  Vec3 x = Normalize(glm::cross(Normalize(up), z));
  if (x == none) x = Normalize(glm::cross(Vec3(0, 1, 0), z));  // it looks along `up`
  if (x == none) x = {1, 0, 0};
  return Unit(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

Quat AngleAxis(float degrees, Vec3 axis) {
  double half = degrees / kDegrees / 2;
  return Unit(Quat(static_cast<float>(std::cos(half)), Normalize(axis) * static_cast<float>(std::sin(half))));
}

Quat Slerp(Quat from, Quat to, float t) { return Unit(glm::slerp(Unit(from), Unit(to), glm::clamp(t, 0.0f, 1.0f))); }

Quat TurnTowards(Quat from, Quat to, float maxDegrees) {
  Quat between = glm::conjugate(Unit(from)) * Unit(to);
  double angle = 2 * std::atan2(glm::length(Vec3(between.x, between.y, between.z)), std::abs(between.w)) * kDegrees;
  return angle <= maxDegrees ? Unit(to) : Slerp(from, to, static_cast<float>(maxDegrees / angle));
}

Vec3 Lerp(Vec3 from, Vec3 to, float t) { return glm::mix(from, to, glm::clamp(t, 0.0f, 1.0f)); }

Vec3 Normalize(Vec3 vector) {
  double length = glm::length(glm::dvec3(vector));
  return length > 1e-5 ? Vec3(glm::dvec3(vector) / length) : Vec3(0);
}

float Angle(Vec3 a, Vec3 b) {
  Vec3 from = Normalize(a), to = Normalize(b);
  if (from == Vec3(0) || to == Vec3(0)) return 90;
  return static_cast<float>(std::atan2(glm::length(glm::cross(from, to)), glm::dot(from, to)) * kDegrees);
}

bool Near(Vec3 a, Vec3 b) { return glm::dot(a - b, a - b) < 1e-10f; }

int32_t RoundEven(double value) { return Saturate<int32_t>(std::nearbyint(value)); }
int64_t RoundEven64(double value) { return Saturate<int64_t>(std::nearbyint(value)); }
int32_t Truncate(double value) { return Saturate<int32_t>(std::trunc(value)); }

}  // namespace engine
