// One described class: its members by name, and what can be done with them.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/types/FieldKind.h"

namespace engine {

// One field, method or constant. Its address is stable, so frequent users look it up once and keep it. A ClassField is
// a property without an object.
class TypeMember {
 public:
  enum Kind { Field, ClassField, Method, NativeMethod, Static, Constant, Constructor };

  // `object`: a record, or any Object*.
  std::optional<Value> Get(const void* object) const;
  bool Set(void* object, const Value& value) const;  // Returns false if this is no field or the value does not fit.
  // Surplus arguments are dropped; missing ones are empty.
  std::optional<Value> Call(void* object, const std::vector<Value>& args = {}) const;
  std::optional<Value> Get(const Object* object) const { return Get(static_cast<const void*>(object)); }
  bool Set(Object* object, const Value& value) const { return Set(static_cast<void*>(object), value); }
  std::optional<Value> Call(Object* object, const std::vector<Value>& args = {}) const {
    return Call(static_cast<void*>(object), args);
  }

  RecordPlace Part(const void* object) const;  // Returns the record stored by value in this field, if there is one.
  // Calls work with the field's place. The value that a property returned is set again after a change.
  bool Visit(void* object, bool change, FieldWork work) const;

  bool IsField() const { return kind == Field; }
  bool IsMethod() const { return kind == Method || kind == NativeMethod; }
  bool IsLookUp() const { return lookUp_ != nullptr; }
  void* LookUp(void* object, const std::vector<Value>& args) const;  // Returns what it finds, of `type`, or null.

  std::string name;
  Kind kind = Field;
  const FieldKind* type = nullptr;  // of a field, or of what a look-up finds
  bool optional = false;            // of a reference field: a template may leave it unset
  bool readOnly = false;            // of a property or a look-up
  bool isComputed = false;          // of a property without a place of its own: it returns a new value each time
  bool isConst = false;             // of a method: it leaves its object as it is
  int parameters = 0;               // of a method

 private:
  friend class Type;
  friend class TypeBuilder;
  template <class T>
  friend class TypeInfo;

  struct Code {  // a pointer to a method or function
    void* words[2] = {};
  };
  // A property is read into a value of its own, changed there, and set.
  enum class Use { Look, Replace, Change };  // Replace begins with an empty value
  using Through = bool (*)(const TypeMember& member, void* self, Use use, bool (*work)(void* value, void* context),
                           void* context);
  using CopyAcross = void (*)(const TypeMember& member, void* to, const void* from);
  using Invoke = Value (*)(const TypeMember& member, void* self, const std::vector<Value>& args);
  using Find = void* (*)(const TypeMember& member, void* self, const std::vector<Value>& args);

  void* Self(const void* object) const { return static_cast<char*>(const_cast<void*>(object)) + shift_; }

  ptrdiff_t shift_ = 0;  // from the object or record to the field, or to the class that has the method
  Code getter_, setter_;
  Through through_ = nullptr;  // null: a plain field
  CopyAcross copy_ = nullptr;
  Invoke invoke_ = nullptr;
  Find lookUp_ = nullptr;
  Value constant_;
};

// One for each class: compare by address. `object`: a record, or any Object*.
class Type {
 public:
  using Json = FieldKind::Json;

  const std::string& Name() const { return name_; }  // "Tolvane.MoneyBar"
  bool Is(const Type& base) const;
  bool IsComponent() const { return traits_.isComponent; }
  bool IsObject() const { return traits_.isObject; }
  const std::vector<TypeMember>& Members() const;  // Inherited members come first.

  std::optional<Value> Get(const void* object, std::string_view field) const;
  bool Set(void* object, std::string_view field, const Value& value) const;
  // Returns nullopt if there is no such method.
  std::optional<Value> Call(void* object, std::string_view method, const std::vector<Value>& args = {}) const;
  std::optional<Value> Get(const Object* object, std::string_view field) const {
    return Get(static_cast<const void*>(object), field);
  }
  bool Set(Object* object, std::string_view field, const Value& value) const {
    return Set(static_cast<void*>(object), field, value);
  }
  std::optional<Value> Call(Object* object, std::string_view method, const std::vector<Value>& args = {}) const {
    return Call(static_cast<void*>(object), method, args);
  }

  // Returns the member, or null. Of overloaded methods it returns the first.
  const TypeMember* Find(std::string_view member) const;
  // Prefers the overload with that many parameters.
  const TypeMember* FindMethod(std::string_view name, size_t arguments) const;

  std::unique_ptr<Object> Make() const;      // Creates an Object that is not a component; returns null for other types.
  std::shared_ptr<void> MakeRecord() const;  // Creates a type that is not an Object.
  // False when a value did not fit; the rest is read.
  bool Read(void* object, const Json& json, std::string_view below = "") const;
  void Write(const void* object, Json& json) const;
  void Copy(void* to, const void* from) const;  // the described fields
  bool Read(Object* object, const Json& json, std::string_view below = "") const {
    return Read(static_cast<void*>(object), json, below);
  }
  void Copy(Object* to, const Object* from) const { Copy(static_cast<void*>(to), static_cast<const void*>(from)); }

  // For scene objects.
  enum Hooks : uint16_t {
    FixedUpdate = 1,
    Update = 2,
    LateUpdate = 4,
    TriggerEnter = 8,
    TriggerStay = 16,
    TriggerExit = 32
  };
  uint16_t OverriddenHooks() const { return traits_.hooks; }
  int Order() const;                          // The order of its hooks relative to other types.
  std::vector<const Type*> Required() const;  // components that are added first
  Object* MakeComponent() const { return traits_.make ? traits_.make() : nullptr; }
  const std::type_info& CompilerType() const { return *traits_.type; }

 private:
  friend class TypeRegistry;
  friend class TypeBuilder;
  template <class T>
  friend class TypeInfo;

  struct Traits {
    const std::type_info* type = nullptr;
    void (*describe)(Type& type) = nullptr;  // null: without members of its own
    Object* (*make)() = nullptr;
    void* (*makeRecord)() = nullptr;
    void (*dropRecord)(void*) = nullptr;
    bool isObject = false, isComponent = false;
    ptrdiff_t shift = 0;  // The offset from the base address of members to the start of the object.
    uint16_t hooks = 0;
  };
  struct Base {
    const Type* type;
    ptrdiff_t offset;  // from a record to its base; 0 for objects
  };
  struct CopyStep {
    const TypeMember* member;
    ptrdiff_t offset;
    int bytes;  // 0 if the member has its own copy operation.
  };

  Type(std::string name, const Traits& traits) : name_(std::move(name)), traits_(traits) {}
  void Prepare() const;  // brings the members up to date with the registered bases
  void FindBases();
  const TypeMember* BareField() const;  // The field named "", whose value represents the whole record in content.

  std::string name_;
  Traits traits_;
  std::vector<TypeMember> own_;
  std::vector<const std::type_info*> required_;
  std::optional<int> order_;
  bool described_ = false;

  int preparedFor_ = -1;  // The registry state for which the members below were computed.
  std::vector<Base> bases_;
  std::vector<TypeMember> members_;
  std::vector<std::pair<std::string_view, int>> byName_;  // sorted
  std::vector<CopyStep> copySteps_;
};

}  // namespace engine
