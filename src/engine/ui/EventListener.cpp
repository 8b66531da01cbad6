#include "engine/ui/EventListener.h"

#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {

Ref<EventListener> EventListener::Get(Ref<SceneObject> object) {
  return object ? object->GetOrAdd<EventListener>() : nullptr;
}

void EventListener::OnClick() { onClick.CallGuarded(Owner()); }
void EventListener::OnDoubleClick() { onDoubleClick.CallGuarded(Owner()); }
void EventListener::OnPress(bool down) { onPress.CallGuarded(Owner(), down); }
void EventListener::OnHover(bool over) { onHover.CallGuarded(Owner(), over); }
void EventListener::OnSelect(bool selected) { onSelect.CallGuarded(Owner(), selected); }
void EventListener::OnDragStart() { onDragStart.CallGuarded(Owner()); }
void EventListener::OnDrag(Vec2 pixels) { onDrag.CallGuarded(Owner(), pixels); }
void EventListener::OnDragEnd() { onDragEnd.CallGuarded(Owner()); }
void EventListener::OnScroll(float delta) { onScroll.CallGuarded(Owner(), delta); }

void EventListener::Describe(TypeInfo<EventListener>& type) {
  STATICS(Get);
  FIELDS(onClick, onDoubleClick, onDragStart, onDragEnd, onPress, onHover, onSelect, onDrag, onScroll, parameter);
}

}  // namespace engine
