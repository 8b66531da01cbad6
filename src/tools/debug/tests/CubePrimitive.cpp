#include "tools/debug/tests/CubePrimitive.h"

#include "engine/content/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

namespace Tolvane {

Ref<SceneObject> MakeCubePrimitive(std::string_view name) {
  const Ref<SceneObject> cube = SceneObject::Create(name);
  cube->Add<engine::MeshRenderer>()->SetShape(engine::Resources::Load<engine::Mesh>("sample/cube"));
  cube->Add<engine::BoxCollider>();
  return cube;
}

}  // namespace Tolvane
