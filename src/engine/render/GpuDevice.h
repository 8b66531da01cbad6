// All OpenGL calls of the renderer.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>

#include "engine/math/Math.h"
#include "engine/math/Shapes.h"
#include "engine/render/GpuContext.h"
#include "engine/render/GpuObjects.h"
#include "engine/render/ShaderProgram.h"

namespace engine {

struct Image;
struct Mesh;
struct UiClip;
struct UiDrawCall;
class Material;
class RenderTexture;
class Texture;

struct Vertex {
  Vec3 position;
  Vec2 uv;
  uint32_t color = 0xFFFFFFFF;
  uint32_t normal = 0;
};
uint32_t PackColor(Color color);
uint32_t PackNormal(Vec3 direction);

// The point of view of what is drawn.
struct GpuView {
  Mat4 toScreen{1};
  Vec3 eye;
  float time = 0;
};

struct PixelArea {
  int x = 0, y = 0, width = 0, height = 0;  // from the bottom left
  bool operator==(const PixelArea&) const = default;
};

class GpuDevice {
 public:
  explicit GpuDevice(std::unique_ptr<GpuContext> context);
  ~GpuDevice();
  static GpuDevice* Current();  // null: headless
  GpuContext& Context() { return *context_; }

  // Render target and view.
  void DrawInto(RenderTexture& target, const PixelArea& area);
  void Clear(const Color* color, bool depth);
  void SetView(const GpuView& view);

  // Shader state. `picture` replaces the material's main texture; `values` and `picture` may be null.
  void SetShader(const Shader& shader, const Material* values, const Texture* picture,
                 Variant variant = Variant::Plain);
  void SetWorldMatrix(const Mat4& toWorld);
  void SetClips(std::span<const UiClip> clips);
  void SetSpread(Vec2 share);  // how far the samples of a blur lie apart

  // Before `SetShader`: a picture that the call shows at less than half its size gets mipmaps.
  void Measure(const Texture& picture, const UiDrawCall& call, const Mat4& toWorld) const;

  // Geometry.
  void DrawMesh(const Mesh& mesh, int firstIndex, int count);
  void DrawCall(const UiDrawCall& call);
  void DrawSquare();  // from -1, -1 to 1, 1, whatever the depth says
  void Stream(std::span<const Vertex> vertices, std::span<const uint32_t> indexes);  // for the next three
  void DrawStream(int firstIndex, int count);
  void DrawLines(int firstVertex, int count);

  // Copies between render targets.
  Image Read(const RenderTexture& from, const PixelArea& area);
  void Copy(const RenderTexture& from, const PixelArea& area, RenderTexture& to, const PixelArea& toArea);
  void Show(const RenderTexture& picture);  // in the window

  void Forget();                     // drops cached state after other code has used OpenGL
  void Forget(const Texture& gone);  // before it is destroyed
  void DropUnseen();                 // what has long not been drawn; once a picture

 private:
  struct CallBuffer {
    GpuGeometry geometry;
    uint32_t version = 0;
    int lastPicture = 0;
  };

  void BindFrame(const RenderTexture& target);
  void BindPicture(int unit, const Texture& texture);
  void Upload(const Texture& texture);
  void Upload(const Mesh& mesh);
  void Apply(const DrawState& state);
  void GrowSquares(int count);
  void HandOver(int indexes);

  std::unique_ptr<GpuContext> context_;
  GpuView view_;
  uint32_t viewNumber_ = 0;
  PixelArea area_;

  ShaderProgram::Built* program_ = nullptr;
  const Material* material_ = nullptr;
  const Texture* picture_ = nullptr;
  DrawState state_;
  bool stateKnown_ = false;

  GpuGeometry stream_, square_;
  uint32_t squareIndexes_ = 0;  // shared by all that is made of four-cornered pieces
  int squareCount_ = 0;
  uint32_t samplers_[8] = {};  // by smooth, repeating, seen from afar
  std::unordered_map<int, CallBuffer> calls_;
  std::unordered_map<const Texture*, int> seen_;  // those that can be made again, with the picture that last had them
  int pictures_ = 0;
  bool isSoftware_ = false;
  int waitingIndexes_ = 0;
};

}  // namespace engine
