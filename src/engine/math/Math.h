// Vectors, rotations and colours under one set of conventions: metres, degrees, left-handed, y up, z forward.
#pragma once

#include <cstdint>
#include <glm/ext/quaternion_float.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

struct Color {
  float r = 0, g = 0, b = 0, a = 1;
  bool operator==(const Color&) const = default;
};

// About z, then x, then y, on fixed axes. EulerOf returns 0 to 360.
Quat Euler(Vec3 degrees);
Vec3 EulerOf(Quat rotation);
Quat LookRotation(Vec3 forward, Vec3 up = {0, 1, 0});  // no rotation when forward is zero
Quat AngleAxis(float degrees, Vec3 axis);
Quat Slerp(Quat from, Quat to, float t);  // t is held to 0..1 here and in Lerp
Quat TurnTowards(Quat from, Quat to, float maxDegrees);
Vec3 Lerp(Vec3 from, Vec3 to, float t);
Vec3 Normalize(Vec3 vector);  // up to length 1e-5: zero
float Angle(Vec3 a, Vec3 b);  // degrees; 90 to a zero vector
bool Near(Vec3 a, Vec3 b);    // squared distance below 1e-10

// Whole numbers from outside: they saturate, NaN gives 0.
int32_t RoundEven(double value);
int64_t RoundEven64(double value);
int32_t Truncate(double value);

}  // namespace engine
