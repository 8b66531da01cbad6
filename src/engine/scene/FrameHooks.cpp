/*
 * Calls the hooks of enabled components in order. Add enters a component into the lists of those
 * frame hooks its type overrides, and into new_ if it has not started; Remove takes it out of the
 * hook lists. Start empties new_, and the frame passes leave out what has not started yet. Focus,
 * Pause and Quit use no lists but search the scenes.
 */
#include "engine/scene/FrameHooks.h"

#include <algorithm>

#include "engine/core/Services.h"
#include "engine/scene/Component.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneIndex.h"
#include "engine/types/Type.h"

namespace engine {

FrameHooks& FrameHooks::Instance() { return Services::Get<FrameHooks>(); }

void FrameHooks::Add(Component& component) {
  const ComponentKind& kind = *component.kind_;
  // Each enabling gets a higher turn, so among equal orders the one enabled first runs first.
  // Remove finds the entry by this number, so it must come before the next Add.
  component.turn_ = ++turns_;
  if (!component.started_) new_.push_back({kind.order, component.turn_, &component});
  if (kind.hooks & Type::FixedUpdate) fixedUpdates_.Add(component, kind.order, component.turn_);
  if (kind.hooks & Type::Update) updates_.Add(component, kind.order, component.turn_);
  if (kind.hooks & Type::LateUpdate) lateUpdates_.Add(component, kind.order, component.turn_);
}

void FrameHooks::Remove(Component& component) {
  const ComponentKind& kind = *component.kind_;
  if (kind.hooks & Type::FixedUpdate) fixedUpdates_.Remove(kind.order, component.turn_);
  if (kind.hooks & Type::Update) updates_.Remove(kind.order, component.turn_);
  if (kind.hooks & Type::LateUpdate) lateUpdates_.Remove(kind.order, component.turn_);
}

void FrameHooks::Start() {
  // A Start hook may enable further components. They land in new_ while starting_ is being walked,
  // and the next round takes them.
  while (!new_.empty()) {
    starting_.clear();
    starting_.swap(new_);
    std::ranges::sort(starting_, {}, [](const New& each) { return std::pair(each.order, each.turn); });
    for (const New& each : starting_) {
      Component* component = each.component.Get();
      // Remove leaves entries in new_, so stale ones are sorted out here. A component enabled as
      // 5, disabled and enabled again as 9 has two entries; only the one with 9 starts it.
      if (!component || !component->live_ || component->turn_ != each.turn) continue;
      // Set before the call, so a Start that throws is not tried again.
      component->started_ = true;
      Guarded("Start", *component, [](Component& started) { started.Start(); });
    }
  }
}

void FrameHooks::FixedUpdate() {
  Run("FixedUpdate", fixedUpdates_, [](Component& component) { component.FixedUpdate(); });
}
void FrameHooks::Update() {
  Run("Update", updates_, [](Component& component) { component.Update(); });
}
void FrameHooks::LateUpdate() {
  Run("LateUpdate", lateUpdates_, [](Component& component) { component.LateUpdate(); });
}

// One guard for all: after a fault it goes on with the next component.
template <class Call>
void FrameHooks::Run(const char* name, HookList& list, Call call) {
  list.BeginPass();
  Log::Running running(name, nullptr, &DescribeComponent);
  // The index lives outside the try and has moved on before the call, so after a throw the loop
  // resumes behind the faulty component. The length is read anew each time, as hooks may change
  // the list.
  for (size_t i = 0; i < list.Length();) {
    try {
      while (i < list.Length()) {
        Component* component = list[i++];
        if (!component || !component->started_) continue;
        // Tells the log whose hook is running, should it throw.
        running.subject = component;
        call(*component);
      }
    } catch (...) {
      Log::Caught();
    }
  }
}

// --- what happens to the program

void FrameHooks::Focus(bool focused) {
  TellAll("OnFocus", [&](Component& component) { component.OnFocus(focused); });
}
void FrameHooks::Pause(bool paused) {
  TellAll("OnPause", [&](Component& component) { component.OnPause(paused); });
}
void FrameHooks::Quit() {
  TellAll("OnQuit", [](Component& component) { component.OnQuit(); });
}

template <class Call>
void FrameHooks::TellAll(const char* name, Call call) {
  for (const Ref<Component>& each : FindAll<Component>()) {
    // An earlier component's hook may have destroyed or disabled this one.
    if (each && each->ActiveAndEnabled()) Guarded(name, *each, call);
  }
}

}  // namespace engine
