#include "core/EnumName.h"

#include "engine/types/TypeRegistry.h"

namespace Tolvane {

std::string EnumName(const std::type_info& type, int64_t value) {
  if (auto* named = engine::TypeRegistry::Instance().FindEnum(type)) {
    for (const auto& [name, number] : named->values) {
      if (number == value) return name;
    }
  }
  return std::to_string(value);
}

}  // namespace Tolvane
