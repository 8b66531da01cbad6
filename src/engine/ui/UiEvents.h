#pragma once

#include "engine/base/Signal.h"
#include "engine/input/KeyCode.h"
#include "engine/math/Math.h"

namespace engine {

class Camera;
class SceneObject;

// The events of a touched object. Every component of the object that derives from it receives them, enabled or not.
struct UiHandler {
  virtual ~UiHandler() = default;
  virtual void OnClick() {}
  virtual void OnDoubleClick() {}
  virtual void OnPress(bool down) {}
  virtual void OnHover(bool over) {}  // by the mouse
  virtual void OnSelect(bool selected) {}
  virtual void OnDragStart() {}
  virtual void OnDrag(Vec2 pixels) {}
  virtual void OnDragEnd() {}
  virtual void OnScroll(float delta) {}
  virtual void OnKey(KeyCode key) {}  // while selected
  virtual void OnDragOver(Ref<SceneObject> dragged) {}
  virtual void OnDragOut(Ref<SceneObject> dragged) {}
};

enum class ClickRule { Always, IfStill, Never };  // IfStill: moved less than 10 pixels

struct UiTouch {
  int id = 0;                               // fingers from 0, the left button being 0; right button -2, middle -3
  Vec2 position, delta, total;              // pixels; total: since the press
  ClickRule clickRule = ClickRule::Always;  // a handler of the press or drag may change it
  Ref<SceneObject> pressed, current;        // below the finger at the press, and now
};

struct UiEvents {
  static UiTouch& Touch();  // Returns the touch whose event is being dispatched.

  static Ref<SceneObject> Hovered();
  static Ref<SceneObject> Selected();
  static void Select(Ref<SceneObject> object);

  static Vec3 LastHit();             // in the world
  static Ref<Camera> View();         // The camera of the last event; at first that of the highest UiCamera.
  static bool IsOverUi(int finger);  // Decided at the press; it holds until the finger is lifted.
  static Signal<Ref<SceneObject>>& OnAnyClick();  // comes before the object's own click
};

}  // namespace engine
