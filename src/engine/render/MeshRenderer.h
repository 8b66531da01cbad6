// Shows a mesh at its object's place.
#pragma once

#include "engine/render/Renderer.h"

namespace engine {

struct Mesh;

// Material i draws part i of the mesh; one beyond the parts draws the whole mesh again on top.
class MeshRenderer : public Renderer {
 public:
  const Asset<Mesh>& Shape() const { return shape_; }
  void SetShape(Asset<Mesh> value) { shape_ = std::move(value); }

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) override;
  static void Describe(TypeInfo<MeshRenderer>& type);

 private:
  Asset<Mesh> shape_;
};

}  // namespace engine
