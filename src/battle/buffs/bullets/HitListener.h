// Watches a flying bullet for contact with its target or the floor.
#pragma once

#include <optional>

#include "battle/buffs/bullets/BulletSysProperties.h"

namespace Tolvane {

class Bullet;
struct HitListenerTPL;

// Reports each contact once, in its first step, up to a maximum count. Bullets have no colliders: contact is a matter
// of horizontal distance and, for fast ones, of a ray along the step.
class HitListener {
 public:
  HitListener(const HitListenerTPL& tpl, Bullet& bullet);  // the bullet owns the listener and keeps the template alive

  void SetSysProp(const BulletSysProperties& prop);
  void Update();

  int Count() const { return count_; }  // hits reported so far
  int MaxCount() const { return maxCount_; }
  float Radius() const { return radius_; }
  bool IsBinded() const { return isBinded_; }  // the bullet sticks to its target, and goes with it

  static bool CheckHitTarget(const SceneObject& target, const SceneObject& source, float radius);

 private:
  std::optional<Vec3> FindContact(const Ref<SceneObject>& target) const;
  std::optional<Vec3> RayCheck(const Ref<SceneObject>& target) const;
  bool CheckHitGround() const;
  void TouchTarget(const Ref<SceneObject>& target, Vec3 point);
  void BindToTarget(const Ref<SceneObject>& target);
  void BindToBone(const Ref<SceneObject>& target);
  void Trigger();

  const HitListenerTPL& tpl_;
  Bullet& bullet_;
  int maxCount_;
  float radius_;
  int count_ = 0;
  bool isHitting_ = false;  // the present contact has been reported
  bool isBinded_ = false;
};

}  // namespace Tolvane
