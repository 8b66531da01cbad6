// Looks at the scene from its object's place, along its forward.
#pragma once

#include <cstdint>

#include "engine/base/Signal.h"
#include "engine/math/Math.h"
#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {

class RenderTexture;
class Shader;
struct PixelArea;

enum class ClearMode { ColorAndDepth, Depth, Nothing };

// Cameras draw by depth, then creation. Screen and viewport points start at the bottom left; their z is metres in
// front of the camera, negative behind it.
class Camera : public Component {
 public:
  static Ref<Camera> Main();  // the first enabled one tagged "MainCamera"

  bool Orthographic() const { return orthographic_; }
  void SetOrthographic(bool value) { orthographic_ = value; }
  float OrthographicSize() const { return orthographicSize_; }  // half the height, in metres
  void SetOrthographicSize(float value) { orthographicSize_ = value; }
  float FieldOfView() const { return fieldOfView_; }  // vertical, in degrees
  void SetFieldOfView(float value) { fieldOfView_ = value; }
  float Near() const { return near_; }
  void SetNear(float value) { near_ = value; }
  float Far() const { return far_; }
  void SetFar(float value) { far_ = value; }
  float Depth() const { return depth_; }
  void SetDepth(float value) { depth_ = value; }

  uint32_t CullingMask() const { return cullingMask_; }  // the layers that it sees
  void SetCullingMask(uint32_t value) { cullingMask_ = value; }
  Rect Viewport() const { return viewport_; }  // shares of the target
  void SetViewport(Rect value) { viewport_ = value; }
  ClearMode Clearing() const { return clearing_; }
  void SetClearing(ClearMode value) { clearing_ = value; }
  Color Background() const { return background_; }
  void SetBackground(Color value) { background_ = value; }
  const Asset<RenderTexture>& Target() const { return target_; }  // null: the screen
  void SetTarget(Asset<RenderTexture> value);
  int PixelWidth() const;
  int PixelHeight() const;
  Vec2 PixelOrigin() const;  // the viewport's bottom left corner

  Vec3 WorldToScreen(Vec3 point) const;
  Vec3 ScreenToWorld(Vec3 point) const;
  Ray ScreenToRay(Vec2 pixel) const;  // starts at the near plane
  Vec3 WorldToViewport(Vec3 point) const;
  Vec3 ViewportToWorld(Vec3 point) const;

  void Render();                          // now, into the target
  void RenderWith(const Shader& forAll);  // the same, but everything with this shader

  Signal<> BeforeRender;
  // Image effects, in order of attachment. Each draws the picture so far into the next one with Graphics::Blit. The
  // last one gets null, which stands for the camera's target.
  Signal<const RenderTexture&, RenderTexture*> Effects;

  Mat4 View() const;        // from the world to the camera, z forward
  Mat4 Projection() const;  // to OpenGL's cube

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<Camera>& type);

 private:
  friend class Painter;
  PixelArea Pixels() const;  // of the viewport, within the target
  Vec2 Reach() const;

  bool orthographic_ = false;
  float orthographicSize_ = 5, fieldOfView_ = 60, near_ = 0.3f, far_ = 1000, depth_ = 0;
  uint32_t cullingMask_ = 0xFFFFFFFF;
  Rect viewport_{0, 0, 1, 1};
  ClearMode clearing_ = ClearMode::ColorAndDepth;
  Color background_{0.19f, 0.3f, 0.47f, 1};
  Asset<RenderTexture> target_;
};

}  // namespace engine
