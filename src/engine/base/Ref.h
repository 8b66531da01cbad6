// Weak handles to objects: they test false once their object is destroyed.
#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <type_traits>
#include <typeinfo>

#include "engine/base/Object.h"

namespace engine {

// Returns the mangled name of T, which may be incomplete. Compare the strings, not their addresses.
template <class T>
const char* TypeName() {
  return typeid(std::remove_cv_t<T>*).name() + 1;  // skips the "P" of the pointer type
}
// Casts `object` to the class or interface of that name; returns null if it is neither.
void* CastObject(const Object* object, const char* typeName);
[[noreturn]] void ThrowMissingReference(const char* typeName);

// The untyped part of a Ref: the identity of an object, dead or alive.
class Handle {
 public:
  constexpr Handle() = default;
  explicit Handle(const Object* object) : slot_(object ? object->slot_ : 0), id_(object ? object->id_ : 0) {}

  bool Alive() const { return id_ != 0 && Slot().id == id_ && Slot().alive; }
  // True until the object is removed at the end of the frame.
  bool Reachable() const { return id_ != 0 && Slot().id == id_; }
  Object* Target() const { return Reachable() ? Slot().object : nullptr; }
  Object* Twin() const { return Reachable() ? Slot().twin : nullptr; }
  void SetTwin(Object* copy) const { Slot().twin = copy; }
  int Id() const { return id_; }
  bool operator==(const Handle& other) const { return id_ == other.id_; }

 private:
  ObjectTable::Slot& Slot() const { return ObjectTable::slots[slot_]; }
  uint32_t slot_ = 0;
  int id_ = 0;
};

// A weak handle: 16 bytes, trivially copyable. T may be incomplete, or an interface that some objects implement.
template <class T>
class Ref {
 public:
  constexpr Ref() = default;
  constexpr Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object), handle_(ObjectOf(object)) {}
  template <class U, class = decltype(static_cast<void (*)(T*)>(nullptr)(static_cast<U*>(nullptr)))>
    requires(!std::is_same_v<T, Object>)
  Ref(const Ref<U>& other) : object_(other.object_), handle_(other.handle_) {}
  template <class U>
    requires(std::is_same_v<T, Object> && !std::is_same_v<U, Object>)
  Ref(const Ref<U>& other) : object_(other.handle_.Target()), handle_(other.handle_) {}

  explicit operator bool() const { return handle_.Alive(); }
  T* operator->() const {
    if (!handle_.Reachable()) ThrowMissingReference(TypeName<T>());
    return object_;
  }
  std::add_lvalue_reference_t<T> operator*() const { return *operator->(); }
  // Returns null once the object is destroyed. Do not store the pointer.
  T* Get() const { return handle_.Alive() ? object_ : nullptr; }

  template <class U>
  Ref<U> As() const {
    return Ref<U>::Make(handle_, handle_.Alive() ? CastObject(handle_.Target(), TypeName<U>()) : nullptr);
  }
  int Id() const { return handle_.Id(); }

  template <class U>
  bool operator==(const Ref<U>& other) const {
    return Id() == other.Id();
  }
  bool operator==(const T* other) const { return Id() == Ref(const_cast<T*>(other)).Id(); }
  bool operator==(std::nullptr_t) const { return !*this; }
  template <class U>
  bool operator<(const Ref<U>& other) const {
    return Id() < other.Id();
  }

  // For code that knows a type only by its name: `object` must be the handle's target as a T.
  static Ref Make(Handle handle, void* object) {
    Ref ref;
    if (object) ref.object_ = static_cast<T*>(object), ref.handle_ = handle;
    return ref;
  }
  const Handle& GetHandle() const { return handle_; }
  void* Address() const { return const_cast<std::remove_cv_t<T>*>(object_); }

 private:
  template <class U>
  friend class Ref;

  static const Object* ObjectOf(T* object) {
    if constexpr (std::is_convertible_v<T*, const Object*>) {
      return object;
    } else {
      return dynamic_cast<const Object*>(object);  // an interface
    }
  }

  T* object_ = nullptr;
  Handle handle_;
};

// A shared handle to a loaded texture, clip, sound and so on. Templates are held as Ref<SceneObject>.
template <class T>
using Asset = std::shared_ptr<T>;

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
  size_t operator()(const engine::Ref<T>& ref) const { return static_cast<size_t>(ref.Id()); }
};
