// The compiler's type names, made readable.
#pragma once

#include <string>
#include <typeinfo>

namespace engine {

std::string ReadableTypeName(const char* compilerName);  // "N7Tolvane8MoneyBarE" is "Tolvane::MoneyBar"
std::string SymbolName(const void* code);                // the function at this address, or "a function"

// Returns the base with that compiler name inside a record of class `type`, or null if it has no such base.
void* CastRecord(void* record, const std::type_info& type, const char* baseName);

}  // namespace engine
