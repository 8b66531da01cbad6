// Models with materials, for the tests of effects.
#pragma once

#include <gmock/gmock.h>

#include "engine/content/Resources.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"

namespace Tolvane {

MATCHER_P2(IsColorNear, expected, tolerance, "") {
  *result_listener << fmt::format("which is ({}, {}, {}, {})", arg.r, arg.g, arg.b, arg.a);
  const engine::Vec4 difference(arg.r - expected.r, arg.g - expected.g, arg.b - expected.b, arg.a - expected.a);
  return glm::length(difference) <= tolerance;
}
inline auto IsColor(float r, float g, float b, float a, float tolerance = 0.01f) {
  return IsColorNear(Color{r, g, b, a}, tolerance);
}

inline Asset<engine::Material> FigureMaterial() {
  return engine::Resources::Load<engine::Material>("models/materials/figure");
}

template <class Kind = engine::MeshRenderer>
Ref<Kind> AddPart(Ref<SceneObject> parent, Asset<engine::Material> material = FigureMaterial()) {
  const Ref<Kind> part = SceneObject::Create("part", parent)->Add<Kind>();
  part->SetMaterials({material});
  return part;
}

inline Color TintOf(const Ref<engine::Renderer>& part, size_t material = 0) {
  return part->SharedMaterials().at(material)->GetColor("_TintColor");
}

inline float NumberOf(const Ref<engine::Renderer>& part, const char* property) {
  return part->SharedMaterial()->GetFloat(property);
}

inline Ref<SceneObject> Spawn(const char* path) {
  return engine::Instantiate(engine::Resources::Load<SceneObject>(path));
}

}  // namespace Tolvane
