// Turns a bullet while one of its motions runs.
#pragma once

#include "battle/buffs/bullets/MotionTPL.h"

namespace Tolvane {

class Rotate {
 public:
  explicit Rotate(const Facing& facing) : facing_(facing) {}

  void SetTarget(Ref<SceneObject> target);  // restarts a smooth turn
  void Update(const Motion& motion);        // rests while the bullet has no target

  static Vec3 GetEntityPos(const Ref<SceneObject>& obj);  // the point to aim at; zero without an object

 private:
  void FaceToStart(SceneObject& source) const;
  void Spin(SceneObject& source) const;
  void FaceTarget(SceneObject& source);
  void FaceVisualPoint(SceneObject& source, const std::vector<Vec3>& points);
  Vec3 GetVisualPoint(const SceneObject& source, const std::vector<Vec3>& points);
  void TurnSmoothly(SceneObject& source, Vec3 point, float rate);

  Facing facing_;
  Ref<SceneObject> target_;
  bool isStarted_ = false;
  float slerpRate_ = 0;
  size_t pointIndex_ = 0;  // the visual point aimed at
  int stepsOnPoint_ = 0;
};

}  // namespace Tolvane
