/*
 * Makes the hidden roots on demand and tears them down. A loaded scene arrives as a subtree of the
 * templates; Add cuts it loose, turns it into a root and only then wakes it. The root getters
 * create a missing root on first use, and the two flags decide whether a late one for a scene or
 * for kept objects can wake. Removal loops because destroying a root runs hooks, which can make
 * objects and with them new roots.
 */
#include "engine/scene/SceneTops.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/scene/FrameHooks.h"
#include "engine/scene/Life.h"
#include "engine/scene/Removal.h"
#include "engine/scene/SceneIndex.h"

namespace engine {

SceneTops& SceneTops::Instance() { return Services::Get<SceneTops>(); }

SceneTops::SceneTops() {  // what it needs at its end is made before it
  SceneIndex::Instance();
  Life::Instance();
  FrameHooks::Instance();
  Removal::Instance();
}

SceneObject& SceneTops::Active() {
  if (scenes_.empty()) scenes_.push_back({"", MakeTop(++loads_, !isRemoving_)});
  return *scenes_.front().top;
}

SceneObject& SceneTops::Kept() {
  if (!kept_) kept_ = MakeTop(std::numeric_limits<int>::max(), !isEnding_);  // found last
  return *kept_;
}

SceneObject& SceneTops::Templates() {
  if (!templates_) templates_ = MakeTop(0, false);
  return *templates_;
}

SceneObject* SceneTops::MakeTop(int place, bool wakes) {
  auto* top = new SceneObject(SceneIndex::Instance().TakeName(""));
  top->siblingIndex_ = place;
  top->active_ = wakes;
  return top;
}

const std::string& SceneTops::ActiveName() {
  Active();
  return scenes_.front().name;
}

static int CountBelow(const SceneObject& object) {
  int count = object.ChildCount();
  for (const Ref<SceneObject>& child : object.Children()) count += CountBelow(*child);
  return count;
}

// The hidden roots themselves are not counted: a scene with two top-level objects, one of which
// has three children, gives 5.
int SceneTops::CountObjects() const {
  int count = kept_ ? CountBelow(*kept_) : 0;
  for (const Scene& scene : scenes_) count += CountBelow(*scene.top);
  return count;
}

bool SceneTops::IsLoaded(std::string_view name) const {
  return std::ranges::any_of(scenes_, [&](const Scene& scene) { return Text::Lower(scene.name) == Text::Lower(name); });
}

void SceneTops::Add(std::string name, SceneObject& scene) {
  scene.PoseChanged();
  scene.LeaveParent();
  // LeaveParent keeps the pointer, so it is cleared here; IsTop tests nothing else.
  scene.parent_ = nullptr;
  scene.siblingIndex_ = ++loads_;
  scenes_.push_back({std::move(name), &scene});
  Life::Instance().SetActive(scene, true);
}

void SceneTops::RemoveScenes() {
  isRemoving_ = true;
  RemoveLoaded();
  isRemoving_ = false;
}

void SceneTops::RemoveAll() {
  isRemoving_ = isEnding_ = true;
  do {
    SceneObject* kept = std::exchange(kept_, nullptr);  // what is kept from now on goes into a top that never wakes
    RemoveLoaded();
    DestroyNow(kept);
    Removal::Instance().EndFrame();
  } while (kept_ || !scenes_.empty());
  DestroyNow(std::exchange(templates_, nullptr));
  Removal::Instance().EndFrame();
  isRemoving_ = isEnding_ = false;
}

void SceneTops::RemoveLoaded() {
  while (!scenes_.empty()) {
    // The list is emptied before the loop, since a hook that calls Active may push a new scene
    // while this one is being walked. The outer loop then removes that scene too.
    for (const Scene& scene : std::exchange(scenes_, {})) DestroyNow(scene.top);
  }
}

}  // namespace engine
