// Draws what cameras see, with their image effects, into the screen's picture or their own.
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/render/DrawList.h"
#include "engine/render/GpuDevice.h"

namespace engine {

class Camera;
class Material;

class Painter {
 public:
  explicit Painter(std::unique_ptr<GpuContext> context);

  void BeginPicture();
  void Draw(Camera& camera, const Shader* forAll, bool withEffects);
  void Finish();  // developer windows
  void Show();    // in the window

  // Into `to`, or what is drawn at the moment.
  void Blit(const Texture& from, RenderTexture* to, const Material* through, float spread);
  void Cover(const Texture& picture, float alpha);
  void Clear(Color color);

  struct Viewport {
    Asset<RenderTexture> target;
    PixelArea area;
  };
  const Viewport& Screen();
  bool FitsScreen() const;

  GpuDevice device;
  std::vector<Vertex> debugLines;  // two ends each

 private:
  void DrawScene(const Camera& camera, const Viewport& to, const Shader* forAll);
  void DrawWithEffects(const Camera& camera, const Viewport& to);
  void DrawDebugLines(const GpuView& view);

  DrawList list_;
  Viewport screen_;
  Viewport viewport_;                   // what is drawn at the moment
  std::vector<const Camera*> drawing_;  // a camera that one of its own handlers draws is left alone
  Asset<Material> copy_, cover_, lines_;
};

}  // namespace engine
