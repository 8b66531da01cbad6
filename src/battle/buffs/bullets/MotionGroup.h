// Motions that are made of other motions, and the correctors that bend them.
#pragma once

#include <memory>

#include "battle/buffs/bullets/Motion.h"
#include "battle/fx/BridgeCorrector.h"

namespace Tolvane {

class MotionLine;

// Passes targets and system values on to its children.
class MotionGroup : public Motion {
 public:
  using Motion::Motion;

  void AddMotion(std::unique_ptr<Motion> motion) { subMotions_.push_back(std::move(motion)); }
  const std::vector<std::unique_ptr<Motion>>& GetMotions() const { return subMotions_; }

  void SetSysProp(const BulletSysProperties& prop) override;
  void SetTarget(Ref<SceneObject> target) override;
  void SetTargetPos(Vec3 position) override;

 protected:
  std::vector<std::unique_ptr<Motion>> subMotions_;
};

// Adds up the steps of its children, and ends when none of them moves. Without a life of its own it takes the longest
// that one of them states.
class MotionGroupParallel : public MotionGroup, public ICorrectable {
 public:
  using MotionGroup::MotionGroup;

  void SetCorrector(Ref<ICorrector> corrector) override { corrector_ = corrector; }  // of its step
  bool Move() override;

 protected:
  float DefaultLife() const override;

 private:
  Ref<ICorrector> corrector_;
};

// Runs its children one after the other. All but the first aim at where the target stood when the group was aimed.
class MotionGroupSequence : public MotionGroup {
 public:
  using MotionGroup::MotionGroup;

  static float DISTANCE();  // from the shooter to the target of whichever sequence was aimed last
  void SetTarget(Ref<SceneObject> target) override;
  bool Move() override;

 private:
  size_t current_ = 0;
  std::optional<Vec3> aimedAt_;
};

// "motion-projectile": a level flight towards the target plus a vertical one. It ends on the floor.
class MotionProjectile : public MotionGroupParallel {
 public:
  MotionProjectile(Bullet& bullet, const MotionProjectileTPL& tpl);
  bool Move() override;

 private:
  MotionLine& AddLine(const LineFlight& flight);

  const MotionProjectileTPL& tpl_;
  MotionLine &horizontal_, &vertical_;
  bool isLaunched_ = false;
  bool hasLanded_ = false;
};

// Keeps a position between two heights above the present floor.
class MotionHeightCorrector : public BridgeCorrector {
 public:
  MotionHeightCorrector(float minHeight, float maxHeight);
  Vec3 Restrict(Vec3 position) override;

 private:
  float minHeight_, maxHeight_;
};

// Replaces a step by that of one motion, turned towards the step of another by at most `maxAngle` degrees.
class MotionAngleCorrector : public BridgeCorrector {
 public:
  MotionAngleCorrector(Ref<Motion> baseMotion, Ref<Motion> secondaryMotion, float maxAngle)
      : baseMotion_(baseMotion), secondaryMotion_(secondaryMotion), maxAngle_(maxAngle) {}
  Vec3 Restrict(Vec3 step) override;

 private:
  Ref<Motion> baseMotion_, secondaryMotion_;
  float maxAngle_;
};

}  // namespace Tolvane
