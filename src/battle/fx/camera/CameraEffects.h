// Effects on what a camera shows: a shake, a wipe, outlines, and scenery that turns see-through.
#pragma once

#include <vector>

#include "engine/physics/Collider.h"

namespace Tolvane {

// Jitters the viewport of the interface's camera for half a second, and then removes itself.
class ScreenShake : public engine::Component {
 public:
  static Ref<ScreenShake> GetInstance();  // added when missing; null with an error line without such a camera

  void Begin();
  void Stop();

  void Update() override;

 private:
  void SetOffset(Vec2 offset) const;

  float shakeTime_ = 0;  // seconds left
  float frameTime_ = 0;  // since the last jump
};

// Runs the wavy dissolve of ScreenWipeWithOneCamara on a camera.
class DreamWipe : public engine::Component {
 public:
  void DoWipeMessage(int i);  // for events: 3 starts the dissolve
  engine::Routine DoFade();   // ends at once while another runs

  void Start() override;
  void OnDisable() override { inProgress = false; }
  static void Describe(engine::TypeInfo<DreamWipe>& type);

  static inline Ref<DreamWipe> self;  // the one that started last
  Ref<engine::Camera> camera;
  float fadeTime = 1.8f, waveScale = 0.07f, waveFrequency = 25;
  bool inProgress = false;
};

// Lays a soft halo around everything that a second camera sees. It stands beside the camera whose picture it changes.
class OutlineCam : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  static void Describe(engine::TypeInfo<OutlineCam>& type);

  int Iterations = 3;  // blur passes, 0 to 15
  float Spread = 0;    // texels that each pass reaches further, 0 to 6
  Ref<engine::Camera> outterLineCamera;
  Asset<engine::Shader> blurShader, compositeShader, cutoffShader;
  Asset<engine::Shader> blackShader;  // draws the silhouettes

 private:
  bool IsSupported() const;
  void DrawSilhouettes();
  void DrawHalo(const engine::RenderTexture& source, engine::RenderTexture* destination) const;
  void NarrowViewAtRandom() const;

  Ref<engine::Camera> camera_;
  Asset<engine::Material> blurMaterial_, compositeMaterial_, cutoffMaterial_;
  Asset<engine::RenderTexture> outterLineTexture_;
};

// Makes the scenery between its object and the battle camera see-through. Only colliders on the layer "Default" count.
class CutNearCameraRenderer : public engine::Component {
 public:
  static constexpr const char* _changShader = "Kelvarn2/Model/TransparentDoubleSided";  // stays after the release

  void Update() override;

 private:
  void FindObstacles();

  std::vector<Ref<engine::Renderer>> changeRenderer_;  // see-through at the moment
  std::vector<Ref<engine::Renderer>> obstacles_;       // these two are kept for their memory
  std::vector<engine::RayHit> hits_;
};

}  // namespace Tolvane
