// Turns touches, mouse and keys into the events of touched objects, once in each Input phase. For the toolkit's own
// sources.
#pragma once

#include <optional>
#include <vector>

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class UiCamera;

class UiPointer {
 public:
  static UiPointer& Instance();
  void Run();

  struct Press {
    UiTouch touch;
    bool isMouse = false, isOverUi = false;
    bool dragging = false, over = false;  // over: the finger has been lifted
  };
  std::vector<std::unique_ptr<Press>> presses;  // Their addresses stay valid while handlers run.
  Press* Find(int finger);

  UiTouch* touch = nullptr;  // The touch whose event is being dispatched.
  UiTouch idle;              // Used before the first touch.
  Ref<SceneObject> hovered, selected;
  Vec3 lastHit;
  Ref<Camera> view;
  Signal<Ref<SceneObject>> onAnyClick;

  void Select(Ref<SceneObject> object);

  struct Hit {
    Ref<SceneObject> object;
    Vec3 point;
    Ref<Camera> view;
  };
  Hit HitAt(Vec2 position, bool isMouse);
  Ref<SceneObject> ObjectAt(Vec2 position, bool isMouse);  // the same; also sets lastHit and view

  struct Rank {      // The higher rank is in front.
    int panel = -1;  // its place in the order; -1: outside any
    int depth = 0, id = 0;
    auto operator<=>(const Rank&) const = default;
  };

 private:
  void Follow(engine::Touch finger);
  void Begin(Press& press);
  void Move(Press& press, Vec2 way);
  void End(Press& press, bool canceled);
  bool IsMeantForAnother(const UiTouch& finger) const;
  void Click(Press& press);
  void Hover(Vec2 pointer, bool pressed);
  void Scroll(Vec2 pointer, float delta);
  void PressKey(KeyCode key);

  static std::optional<Rank> RankOf(const RayHit& hit);

  std::vector<RayHit> hits_;
  Vec2 mouse_{-1, -1};
  bool hasMouse_ = false;                   // and it was used last
  Ref<SceneObject> lastClicked_, clicked_;  // the former only until a double click
  double lastClick_ = -1;
  Vec2 clickedAt_;
};

}  // namespace engine
