// The shape of a body: corners, triangles and, for a skin, the bones that move it.
#pragma once

#include <string>
#include <vector>

#include "engine/math/Math.h"
#include "engine/math/Shapes.h"
#include "engine/render/GpuObjects.h"

namespace engine {

struct Mesh {
  std::vector<Vec3> vertices, normals;
  std::vector<Vec2> uv;
  std::vector<Color> colors;   // without: white
  std::vector<int> triangles;  // three corners each, clockwise seen from outside
  std::vector<int> parts;      // first index of each further part

  std::vector<std::string> bones;              // names below the skin's root
  std::vector<Mat4> bindPoses;                 // from the mesh into each bone's space
  std::vector<Vec4> boneIndexes, boneWeights;  // four bones a corner

  void Clear();
  void Changed();  // call it after writing
  void Append(const Mesh& other, const Mat4& transform);
  Bounds Box() const;

 private:
  friend class GpuDevice;
  mutable Bounds box_;
  mutable bool boxKnown_ = false;
  mutable GpuGeometry gpu_;
};

}  // namespace engine
