// Handles to what lies on the graphics card. It is made at the first draw and goes with its owner, or with the
// graphics context if that ends first.
#pragma once

#include <cstdint>

namespace engine {

// The picture of a texture.
class GpuTexture {
 public:
  GpuTexture() = default;
  GpuTexture(const GpuTexture&) = delete;
  GpuTexture& operator=(const GpuTexture&) = delete;
  ~GpuTexture();

 private:
  friend class GpuDevice;
  uint32_t id_ = 0;
  int context_ = 0;
  bool mipmaps_ = false, drawnInto_ = false, isShrunk_ = false;
};

// What a render texture adds to its picture.
class GpuTarget {
 public:
  GpuTarget() = default;
  GpuTarget(const GpuTarget&) = delete;
  GpuTarget& operator=(const GpuTarget&) = delete;
  ~GpuTarget();

 private:
  friend class GpuDevice;
  uint32_t frame_ = 0, depth_ = 0;
  int context_ = 0;
};

// The vertices and indexes of a mesh or of a draw call. A copy of the owner starts without them.
class GpuGeometry {
 public:
  GpuGeometry() = default;
  GpuGeometry(const GpuGeometry&) {}
  GpuGeometry& operator=(const GpuGeometry&) {
    Outdate();
    return *this;
  }
  ~GpuGeometry();

  void Outdate() { current_ = false; }  // the owner's data has changed

 private:
  friend class GpuDevice;
  uint32_t array_ = 0, vertices_ = 0, indexes_ = 0;
  int context_ = 0;
  int count_ = 0;  // indexes
  bool current_ = false;
};

}  // namespace engine
