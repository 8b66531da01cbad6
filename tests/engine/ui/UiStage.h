// A root with a camera, and shorthand for what stands on it.
#pragma once

#include "engine/app/World.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiCamera.h"
#include "engine/ui/UiRoot.h"
#include "engine/ui/Widget.h"

namespace engine {

constexpr float kFrame = 1 / 30.0f;

// The scene has the root at the world's (1000, 0, 0), as far from its origin as games put it.
class UiStage : public testing::Test {
 protected:
  UiStage() {
    root_->SetPosition({1000, 0, 0});
    root_->SetLayer(8);
    root_->Add<UiRoot>();
    root_->Add<Panel>();
    Ref<SceneObject> eye = AddChild(root_);
    eye->SetLocalPosition({0, 0, -700});
    camera_ = eye->Add<Camera>();
    camera_->SetOrthographic(true);
    camera_->SetOrthographicSize(1);
    eye->Add<UiCamera>();
  }

  static Ref<SceneObject> Place(Ref<SceneObject> parent, Vec2 position, const char* name = "Object") {
    Ref<SceneObject> object = AddChild(parent);
    object->SetName(name);
    object->SetLocalPosition(Vec3(position, 0));
    return object;
  }
  template <class T = Widget>
  static Ref<T> AddWidget(Ref<SceneObject> parent, Vec2 position, int width, int height) {
    Ref<T> widget = Place(parent, position)->template Add<T>();
    widget->SetWidth(width);
    widget->SetHeight(height);
    return widget;
  }
  // A widget that can be touched.
  static Ref<Widget> AddArea(Ref<SceneObject> parent, Vec2 position, int width, int height) {
    Ref<Widget> widget = AddWidget(parent, position, width, height);
    widget->Owner()->Add<BoxCollider>();
    widget->SetResizeCollider(true);
    return widget;
  }

  void Step(int frames = 1) { world_.Steps(frames, kFrame); }
  // In units from the middle; a unit is a pixel on the first screen.
  static void Feed(InputEvent::Kind kind, Vec2 position, int finger = 0) {
    Input::Feed(
        {.kind = kind, .finger = finger, .position = position + Vec2(Screen::Width(), Screen::Height()) * 0.5f});
  }
  void Touch(InputEvent::Kind kind, Vec2 position, int finger = 0) {
    Feed(kind, position, finger);
    Step();
  }
  void Click(Vec2 position) {
    Touch(InputEvent::Down, position);
    Touch(InputEvent::Up, position);
  }

  World world_;
  Ref<SceneObject> root_ = SceneObject::Create("Root");
  Ref<Camera> camera_;
};

}  // namespace engine
