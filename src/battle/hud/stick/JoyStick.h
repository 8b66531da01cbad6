// The picture of the movement stick. The touch control moves the hero; these only show what it does.
#pragma once

namespace Tolvane {

class HalfColorUISprite;

// Fades in under a dragging finger. Its object stands at the centre of the screen.
class JoyStick2D : public engine::Component {
 public:
  void MouseDown() { isPressed = true; }
  void ReleaseMouse();
  void SetColor(Color color);              // of all three sprites, which keep their alpha
  static Vec3 changePosition(Vec2 pixel);  // in interface units from the centre of the screen

  Ref<HalfColorUISprite> fg, bg, bg1;  // head, base ring and outer ring

  // Degrees a second
  float rotSpdCenter = 270;  // the fastest turn towards the drag
  float rotSpdBg = 120;
  float rotSpdBg1 = -180;

  void Start() override;
  void Update() override;
  void OnDisable() override { isPressed = false; }
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<JoyStick2D>& type);

 protected:
  bool isPressed = false;

 private:
  bool HasSprites() const { return fg && bg && bg1; }
  void Spin(Vec2 drag, bool isDragging);
  void TurnBy(SceneObject& part, float degrees) const;
  void UpdateScale(bool isSwelling);
  void FadeBy(float change);

  float rotSpdRato_ = 1;     // a factor on the rings' spin, which grows with the drag
  bool hasDragged_ = false;  // during this press
};

// A model of a stick that tilts towards the drag.
class JoyStick3D : public JoyStick2D {
 public:
  Ref<SceneObject> fg3d;  // the stick
  Ref<SceneObject> mesh;  // shown while it is pressed
  Ref<engine::Camera> baseCamera;
  float stickLength = 82;  // pixels

  void Update() override;
  static void Describe(engine::TypeInfo<JoyStick3D>& type);
};

}  // namespace Tolvane
