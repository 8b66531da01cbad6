#pragma once

#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"
#include "engine/ui/UiEvents.h"

namespace engine {

// Forwards the widget events of its object to signals. Their first argument is that object.
class EventListener : public Component, public UiHandler {
 public:
  static Ref<EventListener> Get(Ref<SceneObject> object);  // Adds a listener if the object has none.

  Signal<Ref<SceneObject>> onClick, onDoubleClick, onDragStart, onDragEnd;
  Signal<Ref<SceneObject>, bool> onPress, onHover, onSelect;
  Signal<Ref<SceneObject>, Vec2> onDrag;
  Signal<Ref<SceneObject>, float> onScroll;
  Value parameter;  // for the handlers

  void OnClick() override;
  void OnDoubleClick() override;
  void OnPress(bool down) override;
  void OnHover(bool over) override;
  void OnSelect(bool selected) override;
  void OnDragStart() override;
  void OnDrag(Vec2 pixels) override;
  void OnDragEnd() override;
  void OnScroll(float delta) override;
  static void Describe(TypeInfo<EventListener>& type);
};

}  // namespace engine
