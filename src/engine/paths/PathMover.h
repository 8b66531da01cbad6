// The state of a walk along a path that is searched for repeatedly.
#pragma once

#include "engine/paths/Paths.h"
#include "engine/scene/Component.h"

namespace engine {

class TypeRegistry;
void RegisterPaths(TypeRegistry& types);

// From its first OnEnable it repeats TrySearchPath and waits the seconds that this returns. Nothing here moves the
// object: a subclass does, with what CalculateVelocity and RotateTowards give it.
class PathMover : public Component {
 public:
  Ref<SceneObject> target;
  PathPtr path;
  int currentWaypointIndex = 0;  // the corner that it walks to
  bool targetReached = false;
  bool canMove = true;
  bool canSearch = true;
  bool canSearchAgain = true;      // false while a search is under way
  bool closestOnPathCheck = true;  // stored, without effect

  float speed = 3;                // metres a second
  float turningSpeed = 5;         // the share of the remaining turn that it makes in a second
  float slowdownDistance = 0.6f;  // metres before the next point
  float pickNextWaypointDist = 2;
  float endReachedDistance = 0.2f;
  float forwardLook = 1;
  float repathRate = 0.5f;  // seconds from search to search

  double lastRepath = -1e4;  // game time, as the next one
  double lastFoundWaypointTime = 0;
  Vec3 lastFoundWaypointPosition;
  Vec3 targetPoint, targetDirection;  // what CalculateVelocity steers at

  // Searches when it is time, both flags are set and there is a target. Returns the seconds until the next try.
  virtual float TrySearchPath();
  virtual void SearchPath();  // an override asks Paths::Request and names OnPathComplete
  virtual void OnPathComplete(PathPtr found);
  virtual void OnTargetReached() {}

  virtual Vec3 GetFeetPosition();
  virtual Vec3 CalculateVelocity(Vec3 position);        // level, along the path
  virtual void RotateTowards(Vec3 direction);           // a frame's share, about the upright axis
  Vec3 LookAhead(Vec3 position, Vec3 a, Vec3 b) const;  // on a to b, forwardLook past the point nearest to the position

  void OnEnable() override;
  static void Describe(TypeInfo<PathMover>& type);

 protected:
  // The two halves of CalculateVelocity, for a path with corners.
  void PassNearCorners(Vec3 position);
  Vec3 SteerAlongPath(Vec3 position);

 private:
  Routine Repath();
  RoutineHandle repath_;
};

}  // namespace engine
