// Where a battle unit goes: its AI commands, and the walls that shifts, dashes and summons must respect.
#include <algorithm>

#include "battle/fx/EffectCreater.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/Entity.h"
#include "battle/units/EntityPool.h"
#include "battle/units/GroundMath.h"
#include "battle/units/Walls.h"
#include "engine/physics/Body.h"

namespace Tolvane {
namespace {

using enum AITreeType;

// Steers a unit by one AI command at a time and bends its movement along walls. UpdateAITree
// checks in each step that the command slot still expects the stored command, ends it when done,
// or lets CarryOutCommand run to its point or stop. The point is worked out anew on each request,
// so a moving target is followed. The wall routines cast level rays ahead and to the sides and
// turn a velocity into one that slides; shifts use them here, and Entity's late step uses them
// too.
constexpr float kWayPointLeadSeconds = 0.3f;  // of the hero's run: so near a way point it heads for the next
constexpr float kPointMoveSeconds = 10;       // after which a move to a point gives up

constexpr float kDefaultProbeRadius = 0.5f;
constexpr float kFrontRayAngle = 30;
// The cosine of kFrontRayAngle; the two must change together.
constexpr float kCosFrontRayAngle = 0.8660254f;
constexpr float kSideRayAngle = 90;
// Five degrees forward of the side ray, so that the two meet a wall at different points: for a
// parallel wall 0.5 m away, about 4 cm apart.
constexpr float kSideAheadRayAngle = 85;

constexpr float kSummonTolerance = 0.01f;
constexpr const char* kAppearEffect = "prefab/3d/characters/effects/appear_e";

// Drops tiny remainders, 4 mm becoming 0, so that a standing unit does not set off again for them.
float RoundToCentimetres(float metres) { return std::round(metres * 100) / 100; }

}  // namespace

// --- One command

AITreeData::AITreeData(Ref<Entity> source, AITreeType type, Ref<Entity> target, int pointType, float distance)
    : source(source),
      type(type),
      target(target),
      position_((target ? target : source)->feetPosition()),
      distance_(distance),
      pointType_(pointType) {}

AITreeData::AITreeData(Ref<Entity> source, AITreeType type, Vec3 position)
    : source(source), type(type), position_(position) {}

// Once the target is gone, the last point found stays. With a path, asking may also advance to the
// next way point.
Vec3 AITreeData::position() {
  if ((type == moveToTarget || type == moveToTargetNear) && source && target) position_ = BesideTarget();
  return positionPath.empty() ? position_ : NextWayPoint();
}

// On the side where the source stands.
Vec3 AITreeData::BesideTarget() const {
  // With distance 1, target radius 0.5 and source radius 0.4, the reach is 1 from the centre, 1.5
  // from the target's edge and 1.9 from edge to edge.
  float reach = distance_;
  if (pointType_ == kFromTargetEdge) reach += target->radius;
  if (pointType_ == kEdgeToEdge) reach += target->radius + source->radius;
  return target->feetPosition() + engine::Normalize(source->feetPosition() - target->feetPosition()) * reach;
}

Vec3 AITreeData::NextWayPoint() {
  // At a run speed of 5 the lead is 1.5 m. The hero's speed is used whichever unit walks.
  const float lead = kWayPointLeadSeconds * Mirel::GlobalVariable::Instance()._hero_speedRun;
  const bool hasNext = wayPoint_ + 1 < positionPath.size();
  // One call advances by at most one point, and the last is not passed. The path must not be
  // empty.
  if (hasNext && source && FlatDistance(source->feetPosition(), positionPath[wayPoint_]) <= lead) ++wayPoint_;
  return positionPath[wayPoint_];
}

// Other kinds do not end by arriving; they last until replaced or until the slot expects something
// else.
bool AITreeData::isDoneOver() {
  if (type != moveToPosition && type != moveToTargetNear) return false;
  return !source || glm::distance(source->feetPosition(), position()) <= kDoneRadius;
}

// --- Giving and carrying out commands

void Entity::execAITree(AITreeType type, Ref<Entity> target, int pointType, float distance) {
  command_.emplace(this, type, target, pointType, distance);
}

void Entity::execAITree(AITreeType type, Vec3 position) { command_.emplace(this, type, position); }
void Entity::execAITree(AITreeType type) { execAITree(type, feetPosition()); }

void Entity::execAITreePath(std::vector<Vec3> wayPoints) {
  // The command starts with the unit's own place as its goal, which stands if the path is empty.
  execAITree(moveToPosition);
  command_->positionPath = std::move(wayPoints);
}

void Entity::execAITreeBreak(bool reportSuccess) {
  if (!command_) return;
  const AITreeType type = command_->type;
  command_.reset();  // first: whoever hears of the end may give the next one
  if (type != Null && type != releaseSkill) StopMoving();
  auto* slot = AITreePool::instance().Item(Owner());
  if (!slot) return;
  // A move to a position reports false at every end, followed by true on success; other kinds
  // report success only.
  if (type == moveToPosition) slot->finished(type, false);
  if (reportSuccess) slot->finished(type, true);
}

void Entity::UpdateAITree() {
  if (!command_ || isDead() || !actionMngr || !body()) return;
  const auto* slot = AITreePool::instance().Item(Owner());
  if (!slot || slot->type() != command_->type) return execAITreeBreak(false);
  // Checked before the states below, so a unit pushed to its goal while it cannot act still
  // finishes.
  if (command_->isDoneOver()) return execAITreeBreak(true);
  // The command is kept, and its time stands still meanwhile.
  if (stateMngr.IsInOOC() || stateMngr.IsImprisoned()) return;
  command_->doneTime += engine::Time::Delta();
  CarryOutCommand();
}

// A command that has stopped the unit stays, and starts it again when its point moves away.
void Entity::CarryOutCommand() {
  const AITreeType type = command_->type;
  if (type == moveToRandom && stateMngr.Is(CLState::StandByAndGuard)) return actionMngr->standOGAct.OnStandByAI();
  if (type != moveToPosition && type != moveToTarget && type != moveToTargetNear) return;

  const Vec3 point = command_->position();
  const float distance = glm::distance(point, feetPosition());
  // A move to a position runs until it is within the done radius or its time is up. The others
  // stop once this step would cover the rest: at speed 5 and a step of 0.02 s that is 0.1 m, so
  // 0.12 m goes on and 0.09 m stops.
  const bool goesOn = type == moveToPosition
                          ? distance > AITreeData::kDoneRadius && command_->doneTime <= kPointMoveSeconds
                          : RoundToCentimetres(distance) > glm::length(body()->velocity) * engine::Time::Delta();
  if (goesOn)
    MoveTo(point);
  else
    StopMoving();
}

void Entity::MoveTo(Vec3 point) {
  // A running unit just gets the new point; starting the run again would repeat the state change
  // in every step.
  if (stateMngr.IsInMove()) return actionMngr->followerAct.changTargetPoisiton(point);
  SwitchLogicState(CLState::Run2Target);
  actionMngr->followerAct.Do(point);
}

void Entity::StopMoving() {
  ExecMoveEnd();
  if (actionMngr) actionMngr->endPositon = ConstData::EMPTY_POSITION;
}

// --- Walls

void Entity::AppendVector3(Vec3 velocity) {
  if (actionMngr) actionMngr->rotateWhenAct = false;
  // Otherwise the physics would add its own motion to the shift.
  if (body()) body()->velocity = Vec3(0);
  // A length that is not finite would spoil the position for good.
  if (stateMngr.IsInMove() || !std::isfinite(glm::length(velocity))) return;
  const Vec3 position = Owner()->Position();
  bool isModified = false;
  Owner()->SetPosition(position + rayModfiny(position, velocity, isModified) * engine::Time::Delta());
}

float Entity::ProbeRadius() const {
  if (const auto capsule = collider().As<engine::CapsuleCollider>()) return capsule->Radius();
  return radius > 0 ? radius : kDefaultProbeRadius;
}

Vec3 Entity::rayModfiny(Vec3 from, Vec3 velocity, bool& isModified) const {
  const Vec3 origin = OnFloor(from);
  const Vec3 level = Flat(velocity);
  const float speed = glm::length(level);
  // The body's radius plus this step's way: 0.5 + 5 * 0.02 = 0.6 m.
  const float reach = ProbeRadius() + speed * engine::Time::Delta();
  const auto front = Walls::NearestWall(origin, level, reach);
  // With the way ahead free, the sides are probed from where the step would end.
  if (!front) return FollowWallBeside(origin + level * engine::Time::Delta(), level, isModified);

  // Slide along the wall, away from the side that is closed.
  isModified = true;
  // A slanted ray needs more length to reach a wall squarely ahead: 0.6 / 0.866 is about 0.69 m.
  const auto right = Walls::NearestHit(origin, Turned(level, kFrontRayAngle), reach / kCosFrontRayAngle, Owner());
  const auto left = Walls::NearestHit(origin, Turned(level, -kFrontRayAngle), reach / kCosFrontRayAngle, Owner());
  // Closed on both sides, as in a corner or head-on against a wide wall, the unit stops. If only
  // the middle ray hit, it turns a quarter to get round.
  if (right && left) return Vec3(0);
  if (!right && !left) return Turned(level, kSideRayAngle);
  // From the side hit to the front hit, so towards the open side, at full speed.
  return engine::Normalize(front->point - (right ? right : left)->point) * speed;
}

Vec3 Entity::FollowWallBeside(Vec3 next, Vec3 velocity, bool& isModified) const {
  for (const float side : {1.0f, -1.0f}) {
    const Vec3 along = rayModfinyH(next, Turned(velocity, side * kSideRayAngle),
                                   Turned(velocity, side * kSideAheadRayAngle), isModified);
    // Each probe overwrites the flag, so it is tested before the other side is tried.
    if (isModified) return along;
  }
  return velocity;
}

// Two rays that meet the same wall give its line.
Vec3 Entity::rayModfinyH(Vec3 from, Vec3 side, Vec3 sideAhead, bool& isModified) const {
  const Vec3 origin = OnFloor(from);
  const auto beside = Walls::NearestWall(origin, Flat(side), ProbeRadius());
  const auto ahead = beside ? Walls::NearestHit(origin, sideAhead, 2 * ProbeRadius(), Owner()) : std::nullopt;
  // Hits on different colliders would not give the line of one wall.
  isModified = ahead && ahead->collider == beside->collider;
  return isModified ? engine::Normalize(ahead->point - beside->point) * glm::length(Flat(side)) : Vec3(0);
}

bool Entity::isRayDash() const {
  if (!currentTarget) return false;
  const Vec3 way = currentTarget->feetPosition() - feetPosition();
  // No hit at all counts as a clear way.
  return std::ranges::all_of(Walls::HitsAlong(feetPosition(), way, glm::length(way)), [&](const engine::RayHit& hit) {
    return hit.object == Owner() || hit.object == currentTarget->Owner();
  });
}

void Entity::ExecSummonBlockChange() {
  for (const Ref<Entity>& summon : EntityPool::GetInstance().GetItemSummon(this)) {
    if (summon->IsAgent()) continue;
    PullToThisSide(*summon);
    // Done after the summon itself has moved, so its own summons are measured from its new place.
    summon->ExecSummonBlockChange();
  }
}

void Entity::PullToThisSide(Entity& summon) {
  const Vec3 feet = feetPosition();
  const Vec3 summonFeet = summon.feetPosition();
  const Vec3 direction = engine::Normalize(Flat(summonFeet - feet));
  const auto hits = Walls::HitsAlong(OnFloor(feet), direction, glm::distance(feet, summonFeet));
  const auto wall = std::ranges::find(hits, Walls::kName, [](const auto& hit) { return hit.object->Name(); });
  // A wall that is hit right at the summon's feet does not separate the two.
  if (wall == hits.end() || glm::distance(wall->point, summonFeet) <= kSummonTolerance) return;

  const float followRange = radius + summon.radius + summon._followerDistance;
  // With a follow range of 2.4 and a summon radius of 0.4, a wall 3 m away leaves room and the
  // summon lands at 2.4 m; a wall at 2 m puts it at 1.6 m, just on this side.
  const bool hasRoom = glm::distance(wall->point, feet) > followRange;
  const Vec3 place = hasRoom ? feet + direction * followRange : wall->point - direction * summon.radius;
  // Shown before the move, while the summon's old place can still be read.
  EffectCreater::CreateAtTargetPosition(kAppearEffect, summon.Owner()->LocalPosition());
  summon.Owner()->SetLocalPosition(place);
  EffectCreater::CreateAtTargetPosition(kAppearEffect, place);
}

}  // namespace Tolvane
