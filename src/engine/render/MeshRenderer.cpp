#include "engine/render/MeshRenderer.h"

#include "engine/render/DrawList.h"
#include "engine/render/Mesh.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {

Bounds MeshRenderer::WorldBounds() const { return Moved(shape_ ? shape_->Box() : Bounds(), Owner()->WorldMatrix()); }

void MeshRenderer::Draw(DrawList& list) {
  if (shape_) list.Add(*shape_, Owner()->WorldMatrix());
}

void MeshRenderer::Describe(TypeInfo<MeshRenderer>& type) {
  type.Property("shape", &MeshRenderer::Shape, &MeshRenderer::SetShape);
}

}  // namespace engine
