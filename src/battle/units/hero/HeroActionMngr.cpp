#include "battle/units/hero/HeroActionMngr.h"

#include "battle/skills/SkillModfiyPost.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/HeroEntity.h"

namespace Tolvane {
namespace {

constexpr float kStepsPerSecond = 30;
constexpr float kDashMargin = 0.1f;
constexpr double kFreshCornerSeconds = 0.3;
constexpr int kMostCatchUpSteps = 50;  // a hero that was put elsewhere meanwhile gets a new path anyway

}  // namespace

void HeroActionMngr::BindHero(Ref<HeroActionMngr> mover, Ref<HeroEntity> owner) {
  BindUnit(mover, owner);
  owner->actMngr = mover;
  mover->hero = owner;
}

bool HeroActionMngr::IsSteered() const { return hero && hero->stateMngr.Is(CLState::RunToDir_Hero); }

// A path that arrives during a run is dropped, and repeated searches rest until the next target is set.
void HeroActionMngr::OnPathComplete(engine::PathPtr found) {
  if (IsSteered()) return RotateTowards(endDir);
  ActionMngr::OnPathComplete(found);
  if (!found->error && closestOnPathCheck) CatchUpWithPath();
}

// The hero has moved on since the search began: passes the corners that lie along that way.
void HeroActionMngr::CatchUpWithPath() {
  if (pickNextWaypointDist <= 0) return;
  const bool passedCornerLately = engine::Time::Now() - lastFoundWaypointTime < kFreshCornerSeconds;
  Vec3 position = passedCornerLately ? lastFoundWaypointPosition : path->from;
  const Vec3 way = GetFeetPosition() - position;
  const int steps = std::min(engine::Truncate(glm::length(way) / pickNextWaypointDist), kMostCatchUpSteps);
  for (int step = 0; step <= steps; ++step) {
    CalculateVelocity(position);
    position += engine::Normalize(way);
  }
}

Vec3 HeroActionMngr::CalculateVelocity(Vec3 currentPosition) {
  if (!HasEndPosition() || !hero) return ActionMngr::CalculateVelocity(currentPosition);
  targetDirection = endPositon - currentPosition;
  targetDirection.y = 0;
  return engine::Normalize(targetDirection) * speed * hero->speeds().speedMoveReal() + skillModfiyPost->velocity();
}

void HeroActionMngr::UpdateRotation(bool lookAtTarget) {
  if (IsSteered()) return RotateTowards(endDir);
  RotateTowards(lookAtTarget && target ? target->Position() - Owner()->Position() : targetDirection);
}

float HeroActionMngr::GetDashAutoSlowDownRange() {
  return hero->GetCurrDashAtkBestReleaseRange() + dashAct.dashFullSpeedPerSec / kStepsPerSecond + kDashMargin;
}

float HeroActionMngr::GetDashAutoStopRange() { return hero->GetCurrDashAtkBestReleaseRange() - kDashMargin; }

}  // namespace Tolvane
