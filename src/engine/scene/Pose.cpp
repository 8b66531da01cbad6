// Where an object stands: its local pose is kept, the world's follows from it when somebody asks.
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/scene/PoseWatcher.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// Translation after rotation after scale, written out by columns. Without rotation, scale 2 and
// position 5 on x take the point 1 to 7.
Mat4 MatrixOf(Vec3 position, Quat rotation, Vec3 scale) {
  glm::mat3 turn = glm::mat3_cast(rotation);
  return {Vec4(turn[0] * scale.x, 0), Vec4(turn[1] * scale.y, 0), Vec4(turn[2] * scale.z, 0), Vec4(position, 1)};
}

// Along an axis scaled to nothing every length is the same: it stays as it is.
Vec3 Divide(Vec3 value, Vec3 scale) {
  for (int i = 0; i < 3; ++i) {
    if (scale[i] != 0) value[i] /= scale[i];
  }
  return value;
}

Quat Unit(Quat rotation) {
  float square = glm::dot(rotation, rotation);
  // Written as a negation so that NaN ends up here too, not only the zero quaternion.
  if (!(square > 0)) return Quat(1, 0, 0, 0);
  return std::abs(square - 1) < 1e-6f ? rotation : glm::normalize(rotation);
}

}  // namespace

// --- the local pose

void SceneObject::SetLocalPosition(Vec3 position) {
  if (position == localPosition_) return;
  localPosition_ = position;
  PoseChanged();
}

void SceneObject::SetLocalRotation(Quat rotation) {
  if (rotation == localRotation_) return;
  localRotation_ = Unit(rotation);
  PoseChanged();
}

void SceneObject::SetLocalScale(Vec3 scale) {
  if (scale == localScale_) return;
  localScale_ = scale;
  PoseChanged();
}

Vec3 SceneObject::LocalEulerAngles() const { return EulerOf(localRotation_); }
void SceneObject::SetLocalEulerAngles(Vec3 degrees) { SetLocalRotation(Euler(degrees)); }
// The new turn is multiplied on the right, so it is about the object's own axes.
void SceneObject::Rotate(Vec3 degrees) { SetLocalRotation(localRotation_ * Euler(degrees)); }

// --- in the world

const Mat4& SceneObject::WorldMatrix() const {
  // The matrix is cached until PoseChanged clears the flag. Computing it also validates each
  // parent short of the top, which PoseChanged relies on to stop early.
  if (worldValid_) return world_;
  world_ = MatrixOf(localPosition_, localRotation_, localScale_);
  if (parent_ && !parent_->IsTop()) world_ = parent_->WorldMatrix() * world_;
  worldValid_ = true;
  return world_;
}

uint32_t SceneObject::PoseVersion() const {
  WorldMatrix();  // so that the next change counts
  return poseVersion_;
}

// Whoever is valid has a valid parent, so below one that is not there is nothing to do.
void SceneObject::PoseChanged() {
  // A change that nobody has read yet was already announced: two moves between two reads raise the
  // version once and call each watcher once.
  if (!worldValid_) return;
  worldValid_ = false;
  ++poseVersion_;
  for (PoseWatcher* each = poseWatchers_; each; each = each->next_) each->PoseChanged();
  for (SceneObject* child : children_) child->PoseChanged();
}

// Puts itself at the head of the object's linked list; the destructor takes it out again.
PoseWatcher::PoseWatcher(SceneObject& object) : object_(&object), next_(object.poseWatchers_) {
  object.poseWatchers_ = this;
}

PoseWatcher::~PoseWatcher() {
  if (!object_.GetHandle().Reachable()) return;
  // Walks the links themselves instead of the watchers, so the head needs no special case.
  PoseWatcher** place = &object_->poseWatchers_;
  while (*place != this) place = &(*place)->next_;
  *place = next_;
}

Vec3 SceneObject::Position() const { return WorldMatrix()[3]; }
void SceneObject::SetPosition(Vec3 position) { SetLocalPosition(parent_->ToLocal(position)); }

Quat SceneObject::Rotation() const {
  Quat rotation = localRotation_;
  // Multiplies the local rotations up the tree, parents on the left, because the world matrix also
  // has scale mixed in.
  for (const SceneObject* at = parent_; at; at = at->parent_) rotation = at->localRotation_ * rotation;
  return rotation;
}
// The conjugate undoes a unit rotation. Below a parent turned by 90 degrees, a wanted 90 degrees
// about the same axis becomes no local rotation.
void SceneObject::SetRotation(Quat rotation) { SetLocalRotation(glm::conjugate(parent_->Rotation()) * Unit(rotation)); }

Vec3 SceneObject::EulerAngles() const { return EulerOf(Rotation()); }
void SceneObject::SetEulerAngles(Vec3 degrees) { SetRotation(Euler(degrees)); }

Vec3 SceneObject::WorldScale() const { return ScaleAbove() * localScale_; }

// The scale from above, measured along the object's own axes: its world rotation is taken out of
// the matrix and the diagonal read, which drops shear. Below a parent scaled (2, 1, 1), a child
// turned 90 degrees about z gets (1, 2, 1).
Vec3 SceneObject::ScaleAbove() const {
  if (parent_->IsTop()) return {1, 1, 1};
  glm::mat3 scaled = glm::mat3(parent_->WorldMatrix()) * glm::mat3_cast(localRotation_);
  scaled = glm::mat3_cast(glm::conjugate(Rotation())) * scaled;
  return {scaled[0][0], scaled[1][1], scaled[2][2]};
}

// Keeps the world's scale after a move away from parents that gave it `before`.
void SceneObject::ReplaceScaleAbove(Vec3 before) { SetLocalScale(localScale_ * Divide(before, ScaleAbove())); }

Vec3 SceneObject::Forward() const { return Rotation() * Vec3(0, 0, 1); }
Vec3 SceneObject::Up() const { return Rotation() * Vec3(0, 1, 0); }
Vec3 SceneObject::Right() const { return Rotation() * Vec3(1, 0, 0); }

void SceneObject::SetForward(Vec3 direction) {
  if (Normalize(direction) != Vec3(0)) SetRotation(LookRotation(direction));
}
void SceneObject::LookAt(Vec3 point, Vec3 up) {
  Vec3 direction = point - Position();
  // A point at the object's own position gives no direction, so the rotation stays.
  if (Normalize(direction) != Vec3(0)) SetRotation(LookRotation(direction, up));
}

Vec3 SceneObject::ToWorld(Vec3 point) const { return WorldMatrix() * Vec4(point, 1); }
Vec3 SceneObject::ToLocal(Vec3 point) const {
  if (IsTop()) return point;
  // Undoes each level in the reverse order of MatrixOf, from the top down: with position 5 and
  // scale 2, the point 7 becomes 1.
  return Divide(glm::conjugate(localRotation_) * (parent_->ToLocal(point) - localPosition_), localScale_);
}
// Rotation only: scale and position do not affect a direction, so its length is kept.
Vec3 SceneObject::DirectionToWorld(Vec3 direction) const { return Rotation() * direction; }

}  // namespace engine
