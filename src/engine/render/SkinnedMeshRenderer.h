// Shows a mesh that bones move.
#pragma once

#include <span>
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

struct Mesh;

class SkinnedMeshRenderer : public Renderer {
 public:
  const Asset<Mesh>& Shape() const { return shape_; }
  void SetShape(Asset<Mesh> value);
  // In the order of the mesh's bones. Until set they are sought by name below the object's parent.
  const std::vector<Ref<SceneObject>>& Bones() const;
  void SetBones(std::span<const Ref<SceneObject>> value);

  void Bake(Mesh& out) const;  // the present pose, in the object's space

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) override;
  static void Describe(TypeInfo<SkinnedMeshRenderer>& type);

 private:
  void FillPose(std::vector<Mat4>& pose, const Mat4& into) const;

  Asset<Mesh> shape_;
  bool bonesGiven_ = false;
  mutable std::vector<Ref<SceneObject>> bones_;
  std::vector<Mat4> pose_;  // kept between pictures for its memory
};

}  // namespace engine
