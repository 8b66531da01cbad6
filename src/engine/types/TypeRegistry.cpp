#include "engine/types/TypeRegistry.h"

#include <set>
#include <stdexcept>

#include "engine/base/Text.h"
#include "engine/base/TypeNames.h"
#include "engine/core/Log.h"

namespace engine {

TypeRegistry& TypeRegistry::Instance() {
  static auto* registry = [] {
    auto* made = new TypeRegistry;  // lives as long as the process
    made->Add<Component>("Component");
    return made;
  }();
  return *registry;
}

std::string TypeRegistry::FullNameOf(const std::type_info& type) {
  return Text::Replace(ReadableTypeName(type.name()), "::", ".");
}

void TypeRegistry::Register(const char* fullName, const Type::Traits& traits) {
  if (auto taken = byName_.find(fullName); taken != byName_.end()) {
    if (*taken->second->traits_.type == *traits.type) return;
    throw std::logic_error(std::string(fullName) + " is already the name of another type");
  }
  Type* type = OfRecord(traits);
  type->name_ = fullName;  // a record may have been in use before it got its name
  byName_.emplace(fullName, type);
  std::string_view name = fullName;
  byLastName_.emplace(name.substr(name.rfind('.') + 1), type);
  ++state_;
}

void TypeRegistry::RegisterEnum(const char* name, const std::type_info& type,
                                std::vector<std::pair<std::string, int64_t>> values) {
  enums_.try_emplace(type, EnumValues{name, std::move(values)});
}

Type* TypeRegistry::OfRecord(const Type::Traits& traits) {
  auto& type = types_[*traits.type];
  if (type) return type.get();
  type.reset(new Type(ReadableTypeName(traits.type->name()), traits));
  bool isNew = byCompilerName_.emplace(traits.type->name(), type.get()).second;
  // Two sources may each have one in their unnamed namespace, but objects are told apart by that name.
  if (!isNew && traits.isObject)
    throw std::logic_error("there are two classes " + type->Name() + ": one needs another name");
  ++state_;
  return type.get();
}

const Type* TypeRegistry::Of(const std::type_info& type) const {
  auto place = types_.find(type);
  return place == types_.end() ? nullptr : place->second.get();
}

const Type* TypeRegistry::OfName(const char* compilerName) const {
  auto place = byCompilerName_.find(compilerName);
  return place == byCompilerName_.end() ? nullptr : place->second;
}

const Type* TypeRegistry::Find(std::string_view name, std::string_view below) const {
  if (!below.empty()) {
    auto exact = byName_.find(std::string(below) + "." + std::string(name));
    if (exact != byName_.end()) return exact->second;
  }
  if (auto exact = byName_.find(name); exact != byName_.end()) return exact->second;

  const Type* only = nullptr;
  std::string ending = "." + std::string(name);
  auto [first, last] = byLastName_.equal_range(std::string(name.substr(name.rfind('.') + 1)));
  for (; first != last; ++first) {
    if (!first->second->Name().ends_with(ending)) continue;
    if (only) {
      static auto* told = new std::set<std::string, std::less<>>;
      if (told->emplace(name).second)
        Log::Warning("the type name {} could mean {} or {}: it finds none", name, only->Name(), first->second->Name());
      return nullptr;
    }
    only = first->second;
  }
  if (!only) {
    static auto* told = new std::set<std::string, std::less<>>;
    if (told->emplace(name).second) Log::Warning("there is no type named {}", name);
  }
  return only;
}

std::vector<const Type*> TypeRegistry::All() const {
  std::vector<const Type*> all;
  for (const auto& [name, type] : byName_) all.push_back(type);
  return all;
}

bool TypeRegistry::DescribeAll() {
  if (describedFor_ == state_) return false;
  while (describedFor_ != state_) {  // describing may add more
    describedFor_ = state_;
    for (const Type* each : All()) each->Members();
  }
  return true;
}

const TypeRegistry::EnumValues* TypeRegistry::FindEnum(const std::type_info& type) const {
  auto place = enums_.find(type);
  return place == enums_.end() ? nullptr : &place->second;
}

std::vector<const TypeRegistry::EnumValues*> TypeRegistry::Enums() const {
  std::vector<const EnumValues*> all;
  for (const auto& [type, values] : enums_) all.push_back(&values);
  return all;
}

}  // namespace engine
