/*
 * Moves bodies once a frame, and on request through MoveBy. Both ways end in SlideBody, which
 * gathers the body's own shapes, then the walls within reach, lets Slide work out the way and
 * moves the object by it. shapes_ and walls_ are refilled for each slide and point into the
 * PlacedColliders, so no collider may be removed while one runs.
 */
#include "engine/physics/Bodies.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Slide.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

void Body::OnEnable() {
  Bodies::Instance().Add(*this);
  // The next query then looks up anew which body the colliders below belong to.
  Colliders::Instance().BodiesChanged(*Owner());
}

void Body::OnDisable() {
  Bodies::Instance().Remove(*this);
  Colliders::Instance().BodiesChanged(*Owner());
}

void Body::Describe(TypeInfo<Body>& type) {
  FIELDS(velocity, mass, drag, angularDrag, useGravity, isKinematic, constraints);
}

void RegisterPhysics(TypeRegistry& types) {
  types.Add<Collider>("Collider");
  types.Add<BoxCollider>("BoxCollider");
  types.Add<SphereCollider>("SphereCollider");
  types.Add<CapsuleCollider>("CapsuleCollider");
  types.Add<CharacterCollider>("CharacterCollider");
  types.Add<Body>("Body");
  types.Add<Physics>("Physics");
}

Bodies& Bodies::Instance() { return Services::Get<Bodies>(); }

void Bodies::Step() {
  float seconds = Time::Delta();
  if (seconds <= 0) return;
  for (size_t i = 0; i < bodies_.size(); ++i) {
    if (bodies_[i]->ActiveAndEnabled() && !bodies_[i]->isKinematic) Move(*bodies_[i], seconds);
  }
  touches_.Step();
}

namespace {

Vec3 FreeAxes(int constraints) {
  return {constraints & Body::FreezeX ? 0 : 1, constraints & Body::FreezeY ? 0 : 1,
          constraints & Body::FreezeZ ? 0 : 1};
}

bool IsFinite(Vec3 v) { return std::isfinite(v.x + v.y + v.z); }

}  // namespace

void Bodies::Move(Body& body, float seconds) {
  Vec3 free = FreeAxes(body.constraints);
  if (body.useGravity) body.velocity += Physics::Gravity() * free * seconds;
  // A drag of 2 over 0.02 seconds leaves 0.96 of the velocity. Without the lower bound a large
  // drag would turn it round.
  body.velocity *= std::max(0.0f, 1 - body.drag * seconds);
  if (!IsFinite(body.velocity)) {
    Log::Warning("{}: its velocity is no number; it stops", DescribeComponent(&body));
    body.velocity = Vec3(0);
  }

  Vec3 velocity = body.velocity * free;
  // Only the change is added, so speed along a frozen axis is kept: (3, 0, 2) with FreezeX slides
  // as (0, 0, 2), and a wall that stops it leaves (3, 0, 0).
  body.velocity += SlideBody(body, velocity, seconds) - velocity;
}

void Body::MoveBy(Vec3 way) {
  // One second at the velocity `way` is just `way`; what is left of it afterwards is dropped.
  if (IsFinite(way)) Bodies::Instance().SlideBody(*this, way * FreeAxes(constraints), 1);
}

Vec3 Bodies::SlideBody(Body& body, Vec3 velocity, float seconds) {
  Vec3 free = FreeAxes(body.constraints);
  FindShapes(body);
  FindWalls(body, free * (glm::length(velocity) * seconds));  // to all sides: sliding turns it
  Slide slide(shapes_, walls_, free);
  slide.velocity = velocity;
  slide.LeaveWalls();
  slide.Move(seconds);
  if (slide.way != Vec3(0)) body.Owner()->SetPosition(body.Owner()->Position() + slide.way);
  return slide.velocity;
}

void Bodies::FindShapes(const Body& body) {
  auto bodyOf = [](const PlacedCollider* each) { return each->body.Id(); };
  shapes_.clear();
  // Needs the order of OfBodies, which is sorted by the body's id first.
  for (const PlacedCollider* each : std::ranges::equal_range(Colliders::Instance().OfBodies(), body.Id(), {}, bodyOf)) {
    if (!each->collider->Trigger() && each->Stands()) shapes_.push_back(&each->solid);
  }
}

void Bodies::FindWalls(const Body& body, Vec3 reach) {
  walls_.clear();
  if (shapes_.empty()) return;
  Bounds around = shapes_.front()->Around();
  for (const Solid* each : shapes_) around.Add(each->Around());
  around = {around.min - reach, around.max + reach};
  for (const PlacedCollider* each : Colliders::Instance().Near(around)) {
    // A collider with a body is no wall, so bodies pass through each other and do not meet their
    // own shapes.
    if (each->body || each->collider->Trigger() || !each->Stands()) continue;
    if (CanTouch(*body.Owner(), *each->object)) walls_.push_back(&each->solid);
  }
}

}  // namespace engine
