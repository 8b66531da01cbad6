#pragma once

#include "engine/ui/UiRect.h"

namespace engine {

class Camera;

// Keeps its object in a corner of the screen, of a camera's viewport or of another widget.
class Anchor : public Component {
 public:
  Side Corner() const { return corner_; }
  void SetCorner(Side value);
  const Ref<Camera>& View() const { return view_; }  // The camera to anchor to; null for the root's screen.
  void SetView(Ref<Camera> value);
  const Ref<SceneObject>& Container() const { return container_; }  // A widget or panel to anchor to instead.
  void SetContainer(Ref<SceneObject> value);
  Vec2 PixelOffset() const { return pixelOffset_; }  // in units, whatever the size of the window
  void SetPixelOffset(Vec2 value);
  bool UnCareCut() const { return unCareCut_; }  // Ignores the notch.
  void SetUnCareCut(bool value);

  // What a notch takes from the left and the right of the screen, in pixels.
  static float SideCut();
  static void SetSideCut(float pixels);

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<Anchor>& type);

 private:
  friend class UiLayout;
  void Place();

  Side corner_ = Side::Center;
  bool unCareCut_ = false;
  Ref<Camera> view_;
  Ref<SceneObject> container_;
  Vec2 pixelOffset_;
};

}  // namespace engine
