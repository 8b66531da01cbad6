// Names of the registered enums' values, as logs and files show them.
#pragma once

#include <string>
#include <type_traits>
#include <typeinfo>

namespace Tolvane {

std::string EnumName(const std::type_info& type, int64_t value);  // a value without a name: its number
template <class E>
std::string EnumName(E value) {
  return EnumName(typeid(E), static_cast<int64_t>(value));
}

}  // namespace Tolvane
