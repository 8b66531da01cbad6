// The base of everything that moves a bullet, and the three kinds that need no direction.
#pragma once

#include <optional>
#include <vector>

#include "battle/buffs/bullets/BulletSysProperties.h"
#include "battle/buffs/bullets/Rotate.h"

namespace Tolvane {

// A motion works out one step at a time; its bullet adds the step to its position. The bullet owns its motions, keeps
// their templates alive, and calls them only while it has an object.
class Motion : public engine::Object {
 public:
  explicit Motion(Bullet& bullet) : bullet_(bullet) {}  // unlimited, and without facing
  Motion(Bullet& bullet, const MotionTPL& tpl);

  virtual void SetSysProp(const BulletSysProperties& prop) {}
  virtual void SetTarget(Ref<SceneObject> target);
  virtual void SetTargetPos(Vec3 position);  // a fixed aim in place of the target

  // Returns false when the motion has ended and there is no step. The base runs the life and the facing.
  virtual bool Move();
  Vec3 GetStepVector() const { return stepVector_; }
  virtual const std::vector<Vec3>* GetVisualPoints() const { return nullptr; }

  Bullet& GetBullet() const { return bullet_; }
  float GetAliveTime() const { return lifeRemaining_; }  // 0 for an unlimited motion that has not moved yet

  Signal<> OnLifeEnd;  // in every Move after the life has run out

 protected:
  virtual float DefaultLife() const;  // for a motion that was given none
  static float FrameTime();           // the length of a step, as movement takes it
  SceneObject& Source() const;

  Ref<SceneObject> target_;
  std::optional<Vec3> targetPos_;
  Vec3 stepVector_{};

 private:
  Bullet& bullet_;
  std::optional<Rotate> rotate_;
  float lifeRemaining_ = 0;
  bool hasLife_ = false;
};

// "motion-sleep": stands still for its life.
class MotionSleep : public Motion {
 public:
  using Motion::Motion;
};

// "motion-follow": sits at an offset from the target's aim point. It has neither life nor facing.
class MotionLineSegment : public Motion {
 public:
  MotionLineSegment(Bullet& bullet, const MotionLineSegmentTPL& tpl) : Motion(bullet, tpl), offset_(tpl.offset) {}
  bool Move() override;

 private:
  Vec3 offset_;
};

// "motion-round": circles the world's origin at height 0, and never ends.
class MotionRound : public Motion {
 public:
  MotionRound(Bullet& bullet, const MotionRoundTPL& tpl) : Motion(bullet, tpl), tpl_(tpl) {}
  bool Move() override;

 private:
  const MotionRoundTPL& tpl_;
  float phase_ = 0;  // radians
};

}  // namespace Tolvane
