/*
 * Turns the settings of colliders into a Solid that stands in the world. An enabled collider owns
 * a PlacedCollider, which enters it in Colliders and takes it out again. Setters store the value
 * and call ShapeChanged, which only marks the collider; the next query calls MakeSolid.
 * WorldBounds and Raycast call MakeSolid themselves, so they do not depend on the collider being
 * enabled.
 */
#include "engine/physics/Collider.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/physics/Colliders.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {

// Defined here because the header only declares PlacedCollider, and unique_ptr needs the whole
// type to delete one.
Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::OnEnable() { placed_ = std::make_unique<PlacedCollider>(*this); }
void Collider::OnDisable() { placed_.reset(); }

void Collider::ShapeChanged() {
  // A disabled collider has nothing to mark; its settings are read once it is enabled.
  if (placed_) Colliders::Instance().Changed(*placed_);
}

Bounds Collider::WorldBounds() const { return MakeSolid().Around(); }

std::optional<RayHit> Collider::Raycast(Ray ray, float length) const {
  ray.direction = Normalize(ray.direction);
  auto hit = MakeSolid().Enter(ray, length);
  if (!hit) return std::nullopt;
  return RayHit{ray.origin + ray.direction * hit->distance, hit->normal, hit->distance, const_cast<Collider*>(this),
                Owner()};
}

void Collider::Describe(TypeInfo<Collider>& type) {
  // SetTrigger marks nothing, since the flag is no part of the Solid and is read from the collider
  // itself.
  type.Property("trigger", &Collider::Trigger, &Collider::SetTrigger);
}

void RayHit::Describe(TypeInfo<RayHit>& type) { FIELDS(point, normal, distance, collider, object); }

// --- the shapes

namespace {

// A bare point with the object's rotation. A box then adds only half, a ball only a radius, a
// capsule both.
Solid At(const SceneObject& object, Vec3 center) {
  return {object.ToWorld(center), glm::mat3_cast(object.Rotation()), Vec3(0), 0};
}

// A line along the axis with a radius, both ends included in its height.
void MakeCapsule(Solid& solid, Vec3 scale, int axis, float radius, float height) {
  scale = glm::abs(scale);
  // With axis 1 these are z and x. Radius 0.5 and height 2 at scale (1, 2, 3) give a radius of 1.5
  // and a half of 2 - 1.5 = 0.5, so 4 metres in all.
  solid.radius = std::abs(radius) * std::max(scale[(axis + 1) % 3], scale[(axis + 2) % 3]);
  // A height below twice the radius leaves a ball.
  solid.half[axis] = std::max(0.0f, std::abs(height) * scale[axis] / 2 - solid.radius);
}

}  // namespace

Solid BoxCollider::MakeSolid() const {
  Solid solid = At(*Owner(), center_);
  solid.half = glm::abs(size_ * Owner()->WorldScale()) * 0.5f;
  return solid;
}

Solid SphereCollider::MakeSolid() const {
  Solid solid = At(*Owner(), center_);
  Vec3 scale = glm::abs(Owner()->WorldScale());
  // A ball cannot stretch, so the largest scale counts: radius 0.5 at (1, 2, 3) becomes 1.5.
  solid.radius = std::abs(radius_) * std::max({scale.x, scale.y, scale.z});
  return solid;
}

Solid CapsuleCollider::MakeSolid() const {
  Solid solid = At(*Owner(), center_);
  MakeCapsule(solid, Owner()->WorldScale(), axis_, radius_, height_);
  return solid;
}

Solid CharacterCollider::MakeSolid() const {
  // The object's rotation is not handed on, which keeps the capsule upright; its center still
  // turns with the object.
  Solid solid{Owner()->ToWorld(center_)};
  MakeCapsule(solid, Owner()->WorldScale(), 1, radius_, height_);
  return solid;
}

// --- their settings

void BoxCollider::SetCenter(Vec3 center) {
  center_ = center;
  ShapeChanged();
}
void BoxCollider::SetSize(Vec3 size) {
  size_ = size;
  ShapeChanged();
}
void BoxCollider::Describe(TypeInfo<BoxCollider>& type) {
  type.Property("center", &BoxCollider::Center, &BoxCollider::SetCenter)
      .Property("size", &BoxCollider::Size, &BoxCollider::SetSize);
}

void SphereCollider::SetCenter(Vec3 center) {
  center_ = center;
  ShapeChanged();
}
void SphereCollider::SetRadius(float radius) {
  radius_ = radius;
  ShapeChanged();
}
void SphereCollider::Describe(TypeInfo<SphereCollider>& type) {
  type.Property("center", &SphereCollider::Center, &SphereCollider::SetCenter)
      .Property("radius", &SphereCollider::Radius, &SphereCollider::SetRadius);
}

void CapsuleCollider::SetCenter(Vec3 center) {
  center_ = center;
  ShapeChanged();
}
void CapsuleCollider::SetRadius(float radius) {
  radius_ = radius;
  ShapeChanged();
}
void CapsuleCollider::SetHeight(float height) {
  height_ = height;
  ShapeChanged();
}
void CapsuleCollider::SetAxis(int axis) {
  // MakeCapsule uses the axis as an index into vectors, so 7 becomes 2 and -1 becomes 0.
  axis_ = std::clamp(axis, 0, 2);
  ShapeChanged();
}
void CapsuleCollider::Describe(TypeInfo<CapsuleCollider>& type) {
  type.Property("center", &CapsuleCollider::Center, &CapsuleCollider::SetCenter)
      .Property("radius", &CapsuleCollider::Radius, &CapsuleCollider::SetRadius)
      .Property("height", &CapsuleCollider::Height, &CapsuleCollider::SetHeight)
      .Property("axis", &CapsuleCollider::Axis, &CapsuleCollider::SetAxis);
}

void CharacterCollider::SetCenter(Vec3 center) {
  center_ = center;
  ShapeChanged();
}
void CharacterCollider::SetRadius(float radius) {
  radius_ = radius;
  ShapeChanged();
}
void CharacterCollider::SetHeight(float height) {
  height_ = height;
  ShapeChanged();
}
void CharacterCollider::Describe(TypeInfo<CharacterCollider>& type) {
  // There is no axis to set here, as MakeSolid fixes it to 1.
  type.Property("center", &CharacterCollider::Center, &CharacterCollider::SetCenter)
      .Property("radius", &CharacterCollider::Radius, &CharacterCollider::SetRadius)
      .Property("height", &CharacterCollider::Height, &CharacterCollider::SetHeight);
}

}  // namespace engine
