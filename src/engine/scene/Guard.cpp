/*
 * Names a component for log lines, by its registered type name or else by a readable form of the
 * C++ one.
 */
#include "engine/scene/Guard.h"

#include "engine/base/TypeNames.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

std::string DescribeComponent(const void* subject) {
  // The pointer must have come from a Component*, as the cast cannot check it.
  const auto& component = *static_cast<const Component*>(subject);
  const Type* type = TypeRegistry::Instance().Of(typeid(component));
  std::string name = type ? type->Name() : ReadableTypeName(typeid(component).name());
  return component.Owner().GetHandle().Reachable() ? component.Owner()->Path() + " " + name : name;
}

}  // namespace engine
