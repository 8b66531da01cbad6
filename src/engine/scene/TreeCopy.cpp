/*
 * Copies a tree in two passes, then puts it in place. The first makes bare objects and components
 * and records each as the twin of its original; the second copies the described fields, when
 * references already have counterparts to point to. Until Enter the copy stands under the
 * templates, so its pose can still be set before it wakes. Twins are kept in the originals'
 * handles, which copies under way share, so Enter or the destructor puts the earlier ones back.
 */
#include "engine/scene/TreeCopy.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/scene/Component.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneIndex.h"
#include "engine/scene/SceneTops.h"
#include "engine/types/Type.h"

namespace engine {

Ref<SceneObject> Instantiate(Ref<SceneObject> source, Ref<SceneObject> parent) {
  return source ? TreeCopy(*source).Enter(parent) : nullptr;
}

Ref<SceneObject> Instantiate(Ref<SceneObject> source, Vec3 position, Quat rotation, Ref<SceneObject> parent) {
  if (!source) return {};
  TreeCopy copy(*source);
  // The given pose is in world space, but the copy has not joined its parent yet, so it is
  // converted by hand. With both turned about Y, a parent at 90 degrees and a wanted 120 give a
  // local 30.
  copy.Root().SetLocalPosition(parent ? parent->ToLocal(position) : position);
  copy.Root().SetLocalRotation(parent ? glm::conjugate(parent->Rotation()) * rotation : rotation);
  return copy.Enter(parent);
}

Ref<Object> InstantiateOwner(const Ref<Object>& component, Ref<SceneObject> parent) {
  if (auto object = component.As<SceneObject>()) return Instantiate(object, parent);
  auto source = component.As<Component>();
  if (!source || !source->Owner()) return {};
  TreeCopy copy(*source->Owner());
  // Must be asked before Enter, which undoes the pairing.
  Ref<Object> counterpart = copy.Of(source);
  copy.Enter(parent);
  return counterpart;
}

// --- the copy

TreeCopy::TreeCopy(const SceneObject& source) : root_(CopyObjects(source)) {
  root_->SetName(source.Name() + "(Clone)");
  root_->JoinParent(SceneTops::Instance().Templates());
  CopyFields(source);
}

Ref<SceneObject> TreeCopy::Enter(const Ref<SceneObject>& parent) {
  Unpair();  // the hooks may copy again
  root_->PoseChanged();
  root_->LeaveParent();
  return SceneObject::Enter(*root_, parent);
}

// Runs while root_ is still being initialised. It can fill originals_ only because that member is
// declared, and so constructed, before root_.
SceneObject* TreeCopy::CopyObjects(const SceneObject& source) {
  auto* copy = new SceneObject(SceneIndex::Instance().TakeName(*source.name_));
  Pair(source, *copy);
  copy->tag_ = source.tag_;
  copy->layer_ = source.layer_;
  copy->activeSelf_ = source.activeSelf_;
  copy->origin_ = source.origin_;
  copy->localPosition_ = source.localPosition_;
  copy->localRotation_ = source.localRotation_;
  copy->localScale_ = source.localScale_;

  copy->components_.reserve(source.components_.size());
  for (Component* each : source.components_) {
    Guarded("copying", *each, [&](Component& original) { CopyComponent(original, *copy); });
  }
  copy->children_.reserve(source.children_.size());
  for (const SceneObject* each : source.children_) CopyObjects(*each)->JoinParent(*copy);
  return copy;
}

void TreeCopy::CopyComponent(const Component& source, SceneObject& owner) {
  auto* copy = static_cast<Component*>(source.kind_->type->MakeComponent());
  Pair(source, *copy);
  copy->owner_ = &owner;
  copy->kind_ = source.kind_;
  copy->enabled_ = source.enabled_;
  owner.components_.push_back(copy);
}

// Once all objects and components stand: references find their counterparts, and setters a whole tree.
void TreeCopy::CopyFields(const SceneObject& source) {
  for (Component* each : source.components_) {
    Guarded("copying", *each, [](Component& original) {
      // A component without a twin has nothing to copy into and is skipped.
      if (Object* copy = Handle(&original).Twin()) original.kind_->type->Copy(copy, &original);
    });
  }
  for (const SceneObject* child : source.children_) CopyFields(*child);
}

// Saves the twin set by an outer copy. If that was B and this copy sets C, Unpair brings B back.
void TreeCopy::Pair(const Object& original, Object& copy) {
  Handle handle(&original);
  originals_.push_back({handle, handle.Twin()});
  handle.SetTwin(&copy);
}

void TreeCopy::Unpair() {
  // Goes backwards, so that an original paired twice ends with its earliest twin. The list is
  // empty afterwards, and a second call does nothing.
  for (; !originals_.empty(); originals_.pop_back()) originals_.back().handle.SetTwin(originals_.back().before);
}

}  // namespace engine
