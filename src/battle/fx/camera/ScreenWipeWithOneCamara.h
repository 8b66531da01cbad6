// Full-screen transitions with a single camera: a still of the screen is laid over the live view and taken away.
#pragma once

#include <optional>
#include <vector>

#include "engine/math/Curve.h"

namespace Tolvane {

// The caller runs a transition on its own component: `StartRoutine(wipe->CrossFade(camera, 1))`. One that is stopped
// half-way leaves the camera as it found it, too. The component is enabled only while it draws a cross-fade.
class ScreenWipeWithOneCamara : public engine::Component {
 public:
  static inline Ref<ScreenWipeWithOneCamara> use;  // the first one created

  void GenTex2D();                         // takes the still from the screen
  void GenTex2D(Ref<engine::Camera> cam);  // or from one camera
  const Asset<engine::Texture>& Still() const { return tex2D_; }

  // The curve gives the still's opacity over the share of the time; without one it falls evenly.
  engine::Routine CrossFade(Ref<engine::Camera> cam, float time, std::optional<engine::Curve> curve = {});
  engine::Routine AlphaTimer(float time);
  float Alpha() const { return alpha_; }

  // Still and live view wave sideways while the still fades. The caller takes the still first.
  void InitializeDreamWipe(Ref<engine::Camera> cam);
  engine::Routine DreamWipe(Ref<engine::Camera> cam, float time, float waveScale, float waveFrequency);

  // The camera's outline effect rests during a transition.
  void CameraSetup(Ref<engine::Camera> cam, bool enableThis);
  void CameraCleanup(Ref<engine::Camera> cam);

  int planeResolution = 90;  // strips of the dream wipe
  // Blends "_Tex2", the live view, with "_Tex1" by its colour's alpha. By default "effects/dream_wipe".
  Asset<engine::Material> planeMaterial;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<ScreenWipeWithOneCamara>& type);

 private:
  class Transition;

  void KeepStill(engine::Image image);
  void DrawStill();
  Ref<SceneObject> ShowPlaneBefore(engine::Camera& cam);
  void HidePlane();
  void Wave(float opacity, float frequency, float phase, float scale);

  Asset<engine::Texture> tex2D_;
  float alpha_ = 0;
  std::optional<engine::Curve> curve_;
  Ref<SceneObject> plane_;
  std::vector<Vec3> baseVertices_;  // of the plane at rest
};

// Ramps the property "_p" of its mesh's material from 0 to 1 in two seconds.
class AlphaControl : public engine::Component {
 public:
  void Start() override { StartRoutine(Ramp()); }

 private:
  engine::Routine Ramp();
};

}  // namespace Tolvane
