// Fits the design's view of 1334 x 750 units to screens of other shapes.
#pragma once

namespace Tolvane {

// On a perspective camera: keeps the whole design in view by moving back, or by widening the field of view.
class AdaptiveScreenResolution : public engine::Component {
 public:
  enum class AdaptiveMode { Fov, Position };
  static constexpr float editorWidth = 1334;
  static constexpr float editorHeight = 750;
  static constexpr float editorRatio = editorWidth / editorHeight;

  // In degrees.
  static float GetHorizontalFOV(float verticalFOV, float aspect);
  static float GetVerticalFOV(float horizontalFOV, float aspect);

  void Resize();

  AdaptiveMode adaptiveMode = AdaptiveMode::Fov;
  Ref<engine::Camera> uiCam;  // by default the one on this object

  void Awake() override { Resize(); }
  void Update() override { Resize(); }
  static void Describe(engine::TypeInfo<AdaptiveScreenResolution>& type);

 private:
  float cacheFOV_ = 0;  // as designed; 0 until the camera has been read
};

// On a picture that is drawn for screens of up to 1626 x 1002 units, and on what has to stay in its place on it: grows
// together with larger screens.
class CoverScreen : public engine::Component {
 public:
  void Awake() override;
  void LateUpdate() override;

 private:
  Vec3 designed_;  // its scale
};

// Decides once which side of the screen a scaled canvas follows. The toolkit's own roots need no such help.
class Adaptation : public engine::Component {
 public:
  float matchWidthOrHeight = 0;  // 0: the width, 1: the height

  void Start() override;
  static void Describe(engine::TypeInfo<Adaptation>& type);
};

}  // namespace Tolvane
