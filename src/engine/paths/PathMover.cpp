/*
 * Follows a path in two halves that share path and currentWaypointIndex. A routine keeps asking
 * Paths for a new path, and the answer comes back through OnPathComplete, which replaces the old
 * path and starts over at its first corner. CalculateVelocity passes the corners that are near,
 * then steers at a point a little ahead on the current stretch, or reports the end.
 */
#include "engine/paths/PathMover.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/paths/PathSeeker.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

constexpr float kAtCorner = 0.5f;  // metres

float LevelDistance(Vec3 a, Vec3 b) { return glm::distance(Vec2(a.x, a.z), Vec2(b.x, b.z)); }

}  // namespace

void RegisterPaths(TypeRegistry& types) {
  types.Add<PathSeeker>("PathSeeker");
  types.Add<PathMover>("PathMover");
}

// --- searching

void PathMover::OnEnable() {
  if (!repath_) repath_ = StartRoutine(Repath(), "Repath");
}

Routine PathMover::Repath() {
  co_await NextFrame();  // whoever has just made the mover sets it up first
  for (;;) co_await Seconds(TrySearchPath());
}

float PathMover::TrySearchPath() {
  // Counted from lastRepath, so a SearchPath called from elsewhere delays the next one too: 0.2
  // seconds after it, with a repathRate of 0.5, this returns 0.3.
  double wait = lastRepath + repathRate - Time::Now();
  if (wait > kTimeGrace || !canSearch || !canSearchAgain || !target) return static_cast<float>(std::max(0.0, wait));
  SearchPath();
  return repathRate;
}

void PathMover::SearchPath() {
  if (!target) return;
  lastRepath = Time::Now();
  canSearchAgain = false;
  Paths::Request(GetFeetPosition(), target->Position(), {this, &PathMover::OnPathComplete});
}

void PathMover::OnPathComplete(PathPtr found) {
  // Set before the error is looked at, or one failed search would block the later ones. After an
  // error the old path stays in use.
  canSearchAgain = true;
  if (found->error) return;
  path = std::move(found);
  currentWaypointIndex = 0;
  targetReached = false;
}

// --- walking

Vec3 PathMover::GetFeetPosition() { return Owner()->Position(); }

Vec3 PathMover::CalculateVelocity(Vec3 position) {
  if (!canMove || !path || path->corners.empty()) return Vec3(0);
  PassNearCorners(position);
  const bool isAtLastCorner = currentWaypointIndex == std::ssize(path->corners) - 1;
  if (!isAtLastCorner || LevelDistance(position, path->corners.back()) >= endReachedDistance)
    return SteerAlongPath(position);
  // The flag stays set until OnPathComplete brings a new path, so one path reports its end once.
  if (!std::exchange(targetReached, true)) OnTargetReached();
  return Vec3(0);
}

// Both corners at the end of a thin wall are near at once; cutting them would steer into the wall for ever.
void PathMover::PassNearCorners(Vec3 position) {
  const std::vector<Vec3>& corners = path->corners;
  const int last = static_cast<int>(corners.size()) - 1;
  // Corner 0 is the start, so walking begins at corner 1; with a single corner the range is 0 to
  // 0.
  currentWaypointIndex = std::clamp(currentWaypointIndex, std::min(1, last), last);
  for (; currentWaypointIndex < last; ++currentWaypointIndex) {
    const float distance = LevelDistance(position, corners[currentWaypointIndex]);
    // With the defaults, a corner 2 metres away or more is not passed, one nearer than 0.5 is, and
    // between them it depends on a free straight way to the following corner.
    if (distance >= pickNextWaypointDist) return;
    if (distance >= kAtCorner && !Paths::IsFree(position, corners[currentWaypointIndex + 1])) return;
    lastFoundWaypointPosition = position;
    lastFoundWaypointTime = Time::Now();
  }
}

Vec3 PathMover::SteerAlongPath(Vec3 position) {
  const std::vector<Vec3>& corners = path->corners;
  targetPoint = LookAhead(position, corners[std::max(0, currentWaypointIndex - 1)], corners[currentWaypointIndex]);
  targetDirection = (targetPoint - position) * Vec3(1, 0, 1);
  float slowdown = slowdownDistance > 0 ? std::min(1.0f, glm::length(targetDirection) / slowdownDistance) : 1;
  return Normalize(targetDirection) * speed * slowdown;
}

Vec3 PathMover::LookAhead(Vec3 position, Vec3 a, Vec3 b) const {
  float length = glm::distance(a, b);
  if (length == 0) return a;
  // On a stretch of 4 metres, 1 metre along it and with a forwardLook of 1, the point lies at (1 +
  // 1) / 4, the middle.
  float nearest = std::clamp(glm::dot(position - a, b - a) / length, 0.0f, length);
  return Lerp(a, b, (nearest + forwardLook) / length);
}

void PathMover::RotateTowards(Vec3 direction) {
  direction.y = 0;
  if (Normalize(direction) == Vec3(0)) return;
  Quat rotation = Slerp(Owner()->Rotation(), LookRotation(direction), turningSpeed * Time::Delta());
  Owner()->SetEulerAngles({0, EulerOf(rotation).y, 0});
}

void PathMover::Describe(TypeInfo<PathMover>& type) {
  FIELDS(target, canMove, canSearch, closestOnPathCheck, speed, turningSpeed, slowdownDistance, pickNextWaypointDist,
         endReachedDistance, forwardLook, repathRate);
}

}  // namespace engine
