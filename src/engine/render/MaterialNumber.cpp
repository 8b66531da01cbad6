#include "engine/render/MaterialNumber.h"

#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {

void MaterialNumber::SetProperty(std::string_view value) {
  property_ = value;
  id_ = property_.c_str();
  Apply();
}

void MaterialNumber::SetNumber(float value) {
  number_ = value;
  Apply();
}

void MaterialNumber::OnEnable() { Apply(); }

// Never on a template, whose material stays the shared one.
void MaterialNumber::Apply() {
  Ref<Renderer> renderer = ActiveAndEnabled() ? Owner()->Get<Renderer>() : nullptr;
  if (Asset<Material> material = renderer ? renderer->OwnMaterial() : nullptr) material->SetFloat(id_, number_);
}

void MaterialNumber::Describe(TypeInfo<MaterialNumber>& type) {
  type.Property("property", &MaterialNumber::Property, &MaterialNumber::SetProperty);
  type.Property("number", &MaterialNumber::Number, &MaterialNumber::SetNumber);
}

}  // namespace engine
