#include "engine/types/TypeListing.h"

#include <fmt/format.h>

#include "engine/base/TypeNames.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

std::string ListTypes() {
  TypeRegistry& registry = TypeRegistry::Instance();
  registry.DescribeAll();
  std::string list = fmt::format("{} types and records\n", registry.State());
  for (const Type* type : registry.All()) {
    list += fmt::format("{}{}\n", type->Name(), type->IsComponent() ? ", a component" : "");
    for (const TypeMember& member : type->Members()) {
      const std::string kind = member.type ? ReadableTypeName(typeid(*member.type).name()) : "";
      list += fmt::format("  {} {} {}, {} parameters{}{}\n", static_cast<int>(member.kind), member.name, kind,
                          member.parameters, member.optional ? ", optional" : "", member.readOnly ? ", read-only" : "");
    }
  }
  for (const TypeRegistry::EnumValues* each : registry.Enums()) {
    for (const auto& [name, value] : each->values) list += fmt::format("{}.{} = {}\n", each->name, name, value);
  }
  return list;
}

}  // namespace engine
