// A ground mesh prepared for path searches.
#pragma once

#include <memory>
#include <vector>

#include "engine/paths/GroundMesh.h"

namespace engine {

class Ground {
 public:
  static std::unique_ptr<Ground> Make(GroundMesh mesh);  // null if the mesh is empty or damaged
  ~Ground();

  const GroundMesh& Mesh() const { return mesh_; }
  // Returns the corners of the path, both ends included. If the goal cannot be reached, the path ends at the nearest
  // point that can. Empty if an end is farther than `radius` from the ground.
  std::vector<Vec3> FindWay(Vec3 from, Vec3 to, float radius) const;
  // Whether the straight line to `to` stays on the ground, from the ground's nearest point within `radius` of `from`.
  bool IsFree(Vec3 from, Vec3 to, float radius) const;

 private:
  struct Search;
  explicit Ground(GroundMesh mesh);

  GroundMesh mesh_;
  std::unique_ptr<Search> search_;
};

}  // namespace engine
