/*
 * Ends objects and components, runs their last hooks and deletes them. End takes the target out of
 * the tree, the index and the frame hooks; RunLastHooks and Free do the rest later. Destroy queues
 * for EndFrame, DestroyNow runs the hooks at once but still leaves the memory to EndFrame, and
 * DestroyLater waits in due_ until DestroyDue passes it to Destroy.
 */
#include "engine/scene/Removal.h"

#include <algorithm>

#include "engine/core/Services.h"
#include "engine/scene/Component.h"
#include "engine/scene/FrameHooks.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneIndex.h"
#include "engine/time/Clock.h"

namespace engine {

void Destroy(Ref<Object> object, float afterSeconds) {
  if (afterSeconds > 0)
    Removal::Instance().DestroyLater(object, afterSeconds);
  else
    Removal::Instance().Destroy(object);
}
void DestroyNow(Ref<Object> object) { Removal::Instance().DestroyNow(object); }

Removal& Removal::Instance() { return Services::Get<Removal>(); }

void Removal::Destroy(const Ref<Object>& object) {
  // The handle tests false after the first call, so a second one queues nothing.
  if (object) ended_.push_back(End(object));
}

void Removal::DestroyNow(const Ref<Object>& object) {
  if (!object) return;
  Ended ended = End(object);
  RunLastHooks(ended);
  removed_.push_back(ended);
}

void Removal::DestroyLater(const Ref<Object>& object, float seconds) {
  if (!object) return;
  double time = Clock::Instance().now + seconds;
  // Inserting behind equal times keeps the queue sorted and equal deadlines in the order of the
  // calls.
  due_.insert(std::ranges::upper_bound(due_, time, {}, &Due::time), {time, object});
}

void Removal::DestroyDue() {
  while (!due_.empty() && due_.front().time <= Clock::Instance().now + kTimeGrace) {
    // Taken off the queue before Destroy, whose ending tasks may lead to new entries. If the
    // object has gone meanwhile, Destroy ignores it.
    Ref<Object> object = due_.front().object;
    due_.pop_front();
    Destroy(object);
  }
}

// What the last hooks destroy goes in the same pass.
void Removal::EndFrame() {
  // Hooks may append to ended_ and move its memory, so the loop goes by index and the entry is
  // passed by value.
  for (size_t i = 0; i < ended_.size(); ++i) {
    RunLastHooks(ended_[i]);
    removed_.push_back(ended_[i]);
  }
  ended_.clear();
  Free();
}

// --- the end for everybody else

Removal::Ended Removal::End(const Ref<Object>& object) {
  if (SceneObject* whole = object.As<SceneObject>().Get()) {
    // Only the root is cut off. Everything below stays linked, so that Collect can still find it
    // for the hooks and the deletion.
    if (!whole->IsTop()) whole->LeaveParent();
    End(*whole);
    EndTasks(*whole);
    return {whole, nullptr};
  }
  Component* component = object.As<Component>().Get();
  if (!component || !component->kind_)
    throw std::logic_error("only scene objects and their components can be destroyed");
  // Off its owner's list, so that the owner's own removal does not collect and delete it again.
  std::erase(component->owner_->components_, component);
  if (component->owner_->active_) SceneIndex::Instance().Remove(*component);
  End(*component);
  component->EndTasks();
  return {nullptr, component};
}

void Removal::End(SceneObject& subtree) {
  subtree.EndHandles();
  if (subtree.active_) SceneIndex::Instance().Remove(subtree);
  for (Component* component : subtree.components_) {
    if (subtree.active_) SceneIndex::Instance().Remove(*component);
    End(*component);
  }
  // Cleared only after the index removals above, which depend on it: inactive objects are not in
  // the index.
  subtree.active_ = false;
  for (SceneObject* child : subtree.children_) End(*child);
}

void Removal::End(Component& component) {
  component.EndHandles();
  // live_ stays set here, because RunLastHooks reads it to decide whether OnDisable is due.
  if (component.live_) FrameHooks::Instance().Remove(component);
}

// Once all of the subtree has ended: what their routines leave behind may destroy other parts of it, or add some.
void Removal::EndTasks(SceneObject& subtree) {
  // By index, since the lists may grow during the loop.
  for (size_t i = 0; i < subtree.components_.size(); ++i) subtree.components_[i]->EndTasks();
  for (size_t i = 0; i < subtree.children_.size(); ++i) EndTasks(*subtree.children_[i]);
}

// --- the last hooks

void Removal::RunLastHooks(Ended ended) {
  // The lists are gathered before the first hook, so hooks may change the tree. Every OnDisable
  // comes before the first OnDestroy, and a component that never woke gets neither.
  std::vector<SceneObject*> objects;
  std::vector<Component*> components;
  Collect(ended, objects, components);
  for (Component* each : components) {
    if (std::exchange(each->live_, false)) Guarded("OnDisable", *each, [](Component& last) { last.OnDisable(); });
  }
  for (Component* each : components) {
    if (std::exchange(each->awake_, false)) Guarded("OnDestroy", *each, [](Component& last) { last.OnDestroy(); });
  }
}

void Removal::Collect(Ended ended, std::vector<SceneObject*>& objects, std::vector<Component*>& components) {
  if (ended.component) return components.push_back(ended.component);
  objects.push_back(ended.object);
  components.insert(components.end(), ended.object->components_.begin(), ended.object->components_.end());
  for (SceneObject* child : ended.object->children_) Collect({child}, objects, components);
}

// --- the memory

void Removal::Free() {
  if (removed_.empty()) return;
  std::vector<SceneObject*> objects;
  std::vector<Component*> components;
  // removed_ is emptied first, so anything added to it during the deletion waits for the next
  // call.
  for (Ended each : std::exchange(removed_, {})) Collect(each, objects, components);
  for (Component* each : components) delete each;  // they may still look at their objects
  for (SceneObject* each : objects) delete each;
}

}  // namespace engine
