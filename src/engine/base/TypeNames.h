// The compiler's type names, made readable.
#pragma once

#include <string>

namespace engine {

std::string ReadableTypeName(const char* compilerName);  // "N7Tolvane8MoneyBarE" is "Tolvane::MoneyBar"
std::string SymbolName(const void* code);                // the function at this address, or "a function"

}  // namespace engine
