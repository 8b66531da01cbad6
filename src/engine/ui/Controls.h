// Helpers shared by the controls' sources.
#pragma once

#include <optional>
#include <utility>

#include "engine/math/Math.h"
#include "engine/ui/EventList.h"

namespace engine {

class SceneObject;

// Runs a control's list while it is the current one of its kind.
template <class T, class U>
void RunAs(Ref<T>& current, U* control, EventList& list) {
  Ref<T> before = std::exchange(current, Ref<T>(control));
  list.Execute();
  current = before;
}

// Projects the current touch onto the object's plane, in its local space. Returns nullopt if it misses the plane.
std::optional<Vec2> TouchedPoint(const SceneObject& object, Vec2 pixels);

// The active children in order: of siblings, of names, or by a comparison. `Custom` sorts stably.
std::vector<Ref<SceneObject>> SortedChildren(const SceneObject& parent, bool byName,
                                             const Delegate<int(Ref<SceneObject>, Ref<SceneObject>)>& compare);

}  // namespace engine
