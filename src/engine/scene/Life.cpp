/*
 * Takes components through Awake, OnEnable and OnDisable. Begin handles a new component, the
 * Refresh methods react to a changed flag or parent, and SetActive switches a whole subtree. The
 * flags awake_ and live_ record which hooks have run, and each step tests them and the current
 * state again, so a hook may change things while others are still waiting.
 */
#include "engine/scene/Life.h"

#include "engine/core/Services.h"
#include "engine/scene/Component.h"
#include "engine/scene/FrameHooks.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneIndex.h"
#include "engine/tasks/RoutineRunner.h"

namespace engine {

Life& Life::Instance() { return Services::Get<Life>(); }

void Life::Begin(Component& component, SceneObject& owner, ComponentKind& kind) {
  component.owner_ = &owner;
  component.kind_ = &kind;
  owner.components_.push_back(&component);
  if (!owner.Alive()) component.EndHandles();
  if (!owner.active_) return;
  SceneIndex::Instance().Add(component);
  Awake(component);
  Enable(component);
}

void Life::Refresh(Component& component) {
  if (component.ActiveAndEnabled())
    Enable(component);
  else
    Disable(component);
}

void Life::Refresh(SceneObject& object) {
  bool active = object.Alive() && object.activeSelf_ && object.parent_->active_;
  if (active != object.active_) SetActive(object, active);
}

// First the whole subtree changes, then its hooks run: each of them sees the new state everywhere, and may change it
// again.
void Life::SetActive(SceneObject& subtree, bool active) {
  // A hook may switch another subtree and come back in here. That call works above `end` and
  // shrinks the list to its own start, so this range survives; indices are used because the vector
  // may reallocate.
  size_t first = touched_.size();
  Mark(subtree, active);
  size_t end = touched_.size();
  if (active) {
    for (size_t i = first; i < end; ++i) Awake(*touched_[i]);
    for (size_t i = first; i < end; ++i) Enable(*touched_[i]);
  } else {
    // Routines stop across the whole subtree before the first OnDisable runs.
    for (size_t i = first; i < end; ++i) {
      if (touched_[i]->hasTasks_) RoutineRunner::Instance().Stop(*touched_[i]);
    }
    for (size_t i = first; i < end; ++i) Disable(*touched_[i]);
  }
  touched_.resize(first);
}

void Life::Mark(SceneObject& subtree, bool active) {
  SceneIndex& index = SceneIndex::Instance();
  subtree.active_ = active;
  active ? index.Add(subtree) : index.Remove(subtree);
  for (Component* component : subtree.components_) {
    active ? index.Add(*component) : index.Remove(*component);
    touched_.push_back(component);
  }
  for (SceneObject* child : subtree.children_) {
    // A child whose own flag is off is inactive either way, and so is all below it.
    if (child->activeSelf_) Mark(*child, active);
  }
}

void Life::Awake(Component& component) {
  if (component.awake_ || !component.Alive() || !component.owner_->active_) return;
  // Set before the call, so Awake cannot run twice if the hook leads back here.
  component.awake_ = true;
  bool woke = Guarded("Awake", component, [](Component& woken) { woken.Awake(); });
  if (!woke) component.enabled_ = false;
}

void Life::Enable(Component& component) {
  if (component.live_ || !component.awake_ || !component.ActiveAndEnabled()) return;
  component.live_ = true;
  FrameHooks::Instance().Add(component);
  Guarded("OnEnable", component, [](Component& enabled) { enabled.OnEnable(); });
}

void Life::Disable(Component& component) {
  // An earlier hook may have switched it on again; then it stays live and gets no OnDisable.
  if (!component.live_ || !component.Alive() || component.ActiveAndEnabled()) return;
  component.live_ = false;
  FrameHooks::Instance().Remove(component);
  Guarded("OnDisable", component, [](Component& disabled) { disabled.OnDisable(); });
}

}  // namespace engine
