// All described classes and enums of the program, by name.
#pragma once

#include <initializer_list>
#include <map>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <utility>

#include "engine/scene/Component.h"
#include "engine/types/TypeInfo.h"

namespace engine {

// Lives as long as the process. Adding a type again changes nothing; adding another type under its name throws.
//   TypeRegistry::Instance().Add<Tolvane::MoneyBar>();  // content calls it "Tolvane.MoneyBar" or "MoneyBar"
class TypeRegistry {
 public:
  static TypeRegistry& Instance();

  // Registers the class under its C++ name, with dots in place of "::".
  template <class T>
  void Add() {
    Add<T>(FullNameOf(typeid(T)).c_str());
  }
  // For a class that content and scripts know by another name.
  template <class T>
  void Add(const char* fullName) {
    Register(fullName, TraitsOf<T>());
  }
  template <class E>
  void AddEnum(const char* name, std::initializer_list<std::pair<const char*, E>> values) {
    std::vector<std::pair<std::string, int64_t>> numbers;
    for (const auto& [text, value] : values) numbers.emplace_back(text, static_cast<int64_t>(value));
    RegisterEnum(name, typeid(E), std::move(numbers));
  }

  // Finds a type by its full name, or else by an unambiguous suffix after a dot. "below.name" is tried first.
  const Type* Find(std::string_view name, std::string_view below = "") const;
  // Also describes records that were never added.
  template <class T>
  const Type* Of() const {
    return const_cast<TypeRegistry*>(this)->OfRecord(TraitsOf<T>());
  }
  const Type* Of(const std::type_info& type) const;  // typeid(*this)
  // Takes TypeName<T>() of an incomplete T. Unnamed namespaces are not distinguished.
  const Type* OfName(const char* compilerName) const;
  std::vector<const Type*> All() const;  // Returns the added types, sorted by name.

  struct EnumValues {
    std::string name;
    std::vector<std::pair<std::string, int64_t>> values;
  };
  const EnumValues* FindEnum(const std::type_info& type) const;
  std::vector<const EnumValues*> Enums() const;

  int State() const { return state_; }  // changes with every new type
  bool DescribeAll();  // Describes all types now instead of on first use. Returns false if none is new.

 private:
  template <class T>
  static Type::Traits TraitsOf() {
    Type::Traits traits;
    traits.type = &typeid(T);
    traits.isObject = std::is_base_of_v<Object, T>;
    traits.isComponent = std::is_base_of_v<Component, T>;
    traits.shift = TypeInfo<T>::Shift();
    if constexpr (DescribedType<T>) {
      traits.describe = [](Type& type) {
        TypeInfo<T> info(type);
        T::Describe(info);
      };
    }
    if constexpr (std::is_base_of_v<Object, T> && std::is_default_constructible_v<T>)
      traits.make = []() -> Object* { return new T; };
    if constexpr (!std::is_base_of_v<Object, T> && std::is_default_constructible_v<T>) {
      traits.makeRecord = []() -> void* { return new T(); };
      traits.dropRecord = [](void* record) { delete static_cast<T*>(record); };
    }
    if constexpr (std::is_base_of_v<Component, T>) traits.hooks = HooksOf<T>();
    return traits;
  }

  // The hooks are public in Component, so a hook whose pointer still has Component's type is not overridden, and one
  // that is inaccessible is.
  template <class T>
  static uint16_t HooksOf() {
    using Plain = void (Component::*)();
    using Touch = void (Component::*)(Ref<Collider>);
    uint16_t hooks = 0;
    if constexpr (!requires { requires std::is_same_v<decltype(&T::FixedUpdate), Plain>; }) hooks |= Type::FixedUpdate;
    if constexpr (!requires { requires std::is_same_v<decltype(&T::Update), Plain>; }) hooks |= Type::Update;
    if constexpr (!requires { requires std::is_same_v<decltype(&T::LateUpdate), Plain>; }) hooks |= Type::LateUpdate;
    if constexpr (!requires { requires std::is_same_v<decltype(&T::OnTriggerEnter), Touch>; })
      hooks |= Type::TriggerEnter;
    if constexpr (!requires { requires std::is_same_v<decltype(&T::OnTriggerStay), Touch>; })
      hooks |= Type::TriggerStay;
    if constexpr (!requires { requires std::is_same_v<decltype(&T::OnTriggerExit), Touch>; })
      hooks |= Type::TriggerExit;
    return hooks;
  }

  TypeRegistry() = default;
  static std::string FullNameOf(const std::type_info& type);
  void Register(const char* fullName, const Type::Traits& traits);
  void RegisterEnum(const char* name, const std::type_info& type, std::vector<std::pair<std::string, int64_t>> values);
  Type* OfRecord(const Type::Traits& traits);

  std::unordered_map<std::type_index, std::unique_ptr<Type>> types_;
  std::unordered_map<std::string_view, Type*> byCompilerName_;
  std::map<std::string, Type*, std::less<>> byName_;
  std::unordered_multimap<std::string, Type*> byLastName_;  // Keyed by the part after the last dot.
  std::unordered_map<std::type_index, EnumValues> enums_;
  int state_ = 0, describedFor_ = 0;
};

template <class T>
const Type& TypeOfRecord() {
  static const Type* const type = TypeRegistry::Instance().Of<T>();
  return *type;
}

template <class T>
template <class B>
TypeInfo<T>& TypeInfo<T>::Base() {
  TypeRegistry::Instance().Of<B>();  // Once known, B is found among T's bases.
  return *this;
}

}  // namespace engine
