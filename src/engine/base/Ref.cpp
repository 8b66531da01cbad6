#include "engine/base/Ref.h"

#include <cxxabi.h>

#include <cstring>

#include "engine/base/Errors.h"
#include "engine/base/TypeNames.h"

namespace engine {

namespace {

constexpr ptrdiff_t kNoSuchBase = PTRDIFF_MIN;

// How far into an object of class `type` its base `name` begins.
ptrdiff_t OffsetOf(const std::type_info& type, const char* name) {
  if (std::strcmp(type.name(), name) == 0) return 0;
  if (auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type)) return OffsetOf(*single->__base_type, name);
  auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type);
  if (!several) return kNoSuchBase;
  for (unsigned i = 0; i < several->__base_count; ++i) {
    const auto& base = several->__base_info[i];
    if (base.__is_virtual_p()) continue;  // their place depends on the whole object; none of ours is virtual
    ptrdiff_t inside = OffsetOf(*base.__base_type, name);
    if (inside != kNoSuchBase) return base.__offset() + inside;
  }
  return kNoSuchBase;
}

struct KnownCast {
  const std::type_info* type = nullptr;
  const char* name = nullptr;
  ptrdiff_t offset = 0;
};
thread_local KnownCast knownCasts[512];

}  // namespace

void* CastObject(const Object* object, const char* typeName) {
  if (!object) return nullptr;
  const std::type_info& type = typeid(*object);
  size_t place =
      (reinterpret_cast<size_t>(&type) >> 4 ^ reinterpret_cast<size_t>(typeName) >> 2) % std::size(knownCasts);
  KnownCast& known = knownCasts[place];
  if (known.type != &type || known.name != typeName) known = {&type, typeName, OffsetOf(type, typeName)};
  if (known.offset == kNoSuchBase) return nullptr;
  return static_cast<char*>(const_cast<void*>(dynamic_cast<const void*>(object))) + known.offset;
}

void* CastRecord(void* record, const std::type_info& type, const char* baseName) {
  const ptrdiff_t offset = OffsetOf(type, baseName);
  return record && offset != kNoSuchBase ? static_cast<char*>(record) + offset : nullptr;
}

void ThrowMissingReference(const char* typeName) {
  throw MissingReference("a reference to " + ReadableTypeName(typeName) + " is empty or its object has gone");
}

}  // namespace engine
