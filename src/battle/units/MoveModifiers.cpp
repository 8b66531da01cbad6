#include "battle/units/MoveModifiers.h"

#include <algorithm>

#include "battle/units/CharacterBase.h"
#include "battle/units/GroundMath.h"
#include "battle/units/Walls.h"

namespace Tolvane {
namespace {

constexpr float kBesideTarget = 2;  // metres
constexpr int kYawStep = 5;         // degrees between the directions tried

// The linear blend, along the shorter way.
Quat Blend(Quat from, Quat to, float share) {
  if (glm::dot(from, to) < 0) to = -to;
  return glm::normalize(from * (1 - share) + to * share);
}

}  // namespace

bool ModfiyMove::eventModfiy(CharacterBase& source, const CharacterBase* target) {
  if (!target) return false;
  const float step = engine::Time::Delta();
  time_ -= step;
  const Vec3 goal = getModfiyPosition(target);
  SceneObject& object = *source.Owner();
  if (time_ <= 0) {
    object.SetLocalPosition(goal);
    return false;
  }
  object.SetLocalPosition(object.LocalPosition() + (goal - source.feetPosition()) * (step / (time_ + step)));
  return true;
}

Vec3 ModfiyMove::getModfiyPosition(const CharacterBase* target) {
  if (!target) return Vec3(0);
  const Vec3 origin = OnFloor(target->feetPosition());
  for (int yaw = 0; yaw < 180; yaw += kYawStep) {
    for (const int side : {-1, 1}) {
      const Vec3 offset = Turned({0, 0, kBesideTarget}, static_cast<float>(side * yaw));
      if (!Walls::NearestWall(origin, offset, kBesideTarget)) return origin + offset;
    }
  }
  return origin;
}

bool ModfiyRotation::eventModfiy(CharacterBase& source, const CharacterBase* target) {
  if (!target) return false;
  time_ -= engine::Time::Delta();
  const Quat away = engine::LookRotation(Flat(source.feetPosition() - target->feetPosition()));
  SceneObject& object = *source.Owner();
  object.SetLocalRotation(Blend(away, object.LocalRotation(), std::clamp(time_, 0.0f, 1.0f)));
  return time_ > 0;
}

}  // namespace Tolvane
