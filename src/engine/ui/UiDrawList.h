// What the interface wants drawn: written by each layout, read by the renderer. Plain data, without any graphics
// library.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/math/Math.h"

namespace engine {

class Material;
class Texture;

struct UiVertex {
  Vec3 position;  // in the panel's space
  Vec2 uv;        // 0, 0 is the texture's bottom left
  Color color;    // the tint with the final alpha; premultiplied where the atlas is
};

// A clipping rectangle. `toClip` takes a point of the panel's space to x and y of -1..1 inside the rectangle.
// A fragment's alpha is multiplied by clamp((1 - |x|) * sharpness.x, 0, 1), and so for y.
struct UiClip {
  Mat4 toClip{1};
  Vec2 sharpness{1000, 1000};
  bool operator==(const UiClip&) const = default;
};

// Quads of one material and texture, four vertices each: bottom left, top left, top right, bottom right.
struct UiDrawCall {
  int id = 0;            // never used again: key of the renderer's buffers
  uint32_t version = 0;  // changes whenever `vertices` do
  int queue = 3000;      // its place among the renderers; replaces the material's own queue
  std::shared_ptr<Material> material;
  std::shared_ptr<Texture> texture;  // Replaces the material's main texture unless it is null.
  std::vector<UiVertex> vertices;    // may be empty: the call then only holds its place
};

struct UiDrawPanel {
  static constexpr int kMaxClips = 4;
  int layer = 0;
  int sortingOrder = 0;
  Mat4 toWorld{1};  // from the panel's space to the world
  int clipCount = 0;
  UiClip clips[kMaxClips];        // a fragment must pass all of them
  std::vector<UiDrawCall> calls;  // by rising queue
};

// The panels of the latest layout in drawing order; valid until the next one. Panels that show nothing are left out.
const std::vector<const UiDrawPanel*>& UiDrawList();

}  // namespace engine
