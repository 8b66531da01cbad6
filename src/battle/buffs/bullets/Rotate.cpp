#include "battle/buffs/bullets/Rotate.h"

#include "battle/buffs/bullets/Bullet.h"
#include "battle/buffs/bullets/Motion.h"
#include "engine/base/Random.h"

namespace Tolvane {
namespace {

constexpr Vec3 kAimAboveFeet{0, 1, 0};
constexpr float kTargetTurnRate = 1, kVisualPointTurnRate = 10;
constexpr float kVisualPointReach = 0.5f;
constexpr int kMaxStepsOnPoint = 3;
constexpr float kMinStartPitch = -105, kMaxStartPitch = -75;  // roughly straight up

}  // namespace

Vec3 Rotate::GetEntityPos(const Ref<SceneObject>& obj) { return obj ? obj->Position() + kAimAboveFeet : Vec3(); }

void Rotate::SetTarget(Ref<SceneObject> target) {
  target_ = target;
  slerpRate_ = 0;
}

void Rotate::Update(const Motion& motion) {
  const Bullet& bullet = motion.GetBullet();
  if (bullet.IsDestroied() || !bullet.GetTarget()) return;
  SceneObject& source = *bullet.GetSourceObj();
  if (!std::exchange(isStarted_, true)) return FaceToStart(source);

  switch (facing_.faceTo) {
    case Facing::FACETO_NULL:
      return Spin(source);
    case Facing::FACETO_DIRECTION:
      source.SetLocalRotation(engine::LookRotation(motion.GetStepVector()));
      return Bullet::Reverse(source);
    case Facing::FACETO_TARGET:
      return FaceTarget(source);
    case Facing::FACETO_VISUAL_POINT:
      if (const std::vector<Vec3>* points = motion.GetVisualPoints()) FaceVisualPoint(source, *points);
      return;
  }
}

void Rotate::FaceToStart(SceneObject& source) const {
  const Vec3 aim = GetEntityPos(target_), position = source.Position();
  if (facing_.faceToStart == Facing::FACETO_START_RANDOM) {
    const float pitch = engine::Random::Shared().Float(kMinStartPitch, kMaxStartPitch);
    const float heading = engine::Random::Shared().Float(0, 360);
    source.SetLocalEulerAngles({pitch, heading, 0});
  } else if (facing_.faceToStart == Facing::FACETO_START_RANDOM_TANGENT) {
    source.SetRotation(engine::LookRotation(aim - position));
  } else if (facing_.faceToStart == Facing::FACETO_START_TARGET && target_) {
    source.LookAt({aim.x, position.y, aim.z});
    Bullet::Reverse(source);
  }
}

void Rotate::Spin(SceneObject& source) const {
  const float degrees = facing_.angle * facing_.rotSpeed * engine::Time::Delta();
  if (degrees == 0 || facing_.axis == Vec3()) return;
  source.SetLocalRotation(source.LocalRotation() * engine::AngleAxis(degrees, facing_.axis));
}

void Rotate::FaceTarget(SceneObject& source) {
  if (facing_.faceToSpeed != 0) return TurnSmoothly(source, GetEntityPos(target_), kTargetTurnRate);
  if (!target_) return;
  source.LookAt(GetEntityPos(target_));
  Bullet::Reverse(source);
}

void Rotate::FaceVisualPoint(SceneObject& source, const std::vector<Vec3>& points) {
  if (!target_) return;
  const Vec3 point = GetVisualPoint(source, points);
  if (stepsOnPoint_ == 0) slerpRate_ = 0;
  TurnSmoothly(source, point, kVisualPointTurnRate);
}

Vec3 Rotate::GetVisualPoint(const SceneObject& source, const std::vector<Vec3>& points) {
  if (pointIndex_ + 1 >= points.size()) return target_->Position();
  const bool isReached = glm::distance(source.Position(), points[pointIndex_]) < kVisualPointReach;
  if (++stepsOnPoint_ > kMaxStepsOnPoint || isReached) {
    stepsOnPoint_ = 0;
    ++pointIndex_;
  }
  return points[pointIndex_];
}

// The model faces backwards, so the object is turned away from the point.
void Rotate::TurnSmoothly(SceneObject& source, Vec3 point, float rate) {
  slerpRate_ += engine::Time::Delta() * rate;
  source.SetRotation(engine::Slerp(source.Rotation(), engine::LookRotation(source.Position() - point), slerpRate_));
}

}  // namespace Tolvane
