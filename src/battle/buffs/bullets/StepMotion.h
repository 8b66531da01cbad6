// Steps a point along a direction. Its user copies the point into an object.
#pragma once

namespace Tolvane {

class StepMotion {
 public:
  void SetEntity(Ref<SceneObject> obj) { entity_ = obj; }  // it steps only while this exists
  void SetCurPosition(Vec3 position) { position_ = position; }
  void SetDirection(Vec3 direction) { direction_ = engine::Normalize(direction); }
  void MoveOneStep(float distance) {
    if (entity_) position_ += direction_ * distance;
  }

  Vec3 GetPosition() const { return position_; }
  Vec3 GetSpeedDirection() const { return direction_; }
  Vec3 GetTargetDirection(Vec3 targetPos) const { return engine::Normalize(targetPos - position_); }

 private:
  Ref<SceneObject> entity_;
  Vec3 position_{0}, direction_{0};
};

}  // namespace Tolvane
