/*
 * Turns mangled names into readable ones through the C++ ABI's demangler, and code addresses into
 * symbol names through the dynamic linker.
 */
#include "engine/base/TypeNames.h"

#include <cxxabi.h>
#include <dlfcn.h>

#include <cstdlib>

namespace engine {

std::string ReadableTypeName(const char* compilerName) {
  int status = 0;
  char* readable = abi::__cxa_demangle(compilerName, nullptr, nullptr, &status);
  std::string name = status == 0 ? readable : compilerName;
  // Null after a failure, which free accepts.
  std::free(readable);
  return name;
}

std::string SymbolName(const void* code) {
  Dl_info info{};
  if (!code || !dladdr(code, &info) || !info.dli_sname) return "a function";
  return ReadableTypeName(info.dli_sname);
}

}  // namespace engine
