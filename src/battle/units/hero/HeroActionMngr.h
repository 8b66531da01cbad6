// The hero's mover: it runs straight to a point instead of along a path, and keeps facing the way it is steered.
#pragma once

#include "battle/units/ActionMngr.h"
#include "engine/paths/PathSeeker.h"

namespace Tolvane {

class HeroEntity;

class HeroActionMngr : public ActionMngr {
 public:
  static void BindHero(Ref<HeroActionMngr> mover, Ref<HeroEntity> owner);

  void ResetTargetdir() { targetDirection = Vec3(0); }
  void ResetDefaultState4Player() { standOGAct.Still(); }

  void OnPathComplete(engine::PathPtr found) override;
  Vec3 CalculateVelocity(Vec3 currentPosition) override;
  void UpdateRotation(bool lookAtTarget) override;
  float GetDashAutoSlowDownRange() override;
  float GetDashAutoStopRange() override;

  Ref<HeroEntity> hero;
  float dashMinDist = 0, dashMaxDist = 0;  // between these distances the hero dashes at its target

 private:
  bool IsSteered() const;
  void CatchUpWithPath();
};

class HeroPathSeeker : public engine::PathSeeker {};

}  // namespace Tolvane
