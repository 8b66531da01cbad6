// A ground made ready for searches.
#pragma once

#include <memory>
#include <vector>

#include "engine/paths/GroundMesh.h"

namespace engine {

class Ground {
 public:
  static std::unique_ptr<Ground> Make(GroundMesh mesh);  // none when the mesh is empty or damaged
  ~Ground();

  const GroundMesh& Mesh() const { return mesh_; }
  // The corners of the way, both ends included. Who cannot get to the goal gets to the nearest point that he can reach.
  // None when an end is farther than `radius` from the ground.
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
