// One value of any kind, for calls by name, messages, variables and scripts. It never converts.
#pragma once

#include <atomic>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <new>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Delegate.h"

namespace engine {

// None, bool, int32, int64, float, double, text, Ref, Delegate<void()>, list, or any copyable type. Smaller integers
// are stored as int32, all others as int64. Numbers, vectors and references are stored without allocating.
class Value {
 public:
  using List = std::vector<Value>;

  Value() = default;
  Value(std::nullptr_t) {}
  template <class T>
    requires(!std::is_same_v<std::decay_t<T>, Value>)
  Value(T&& content) {
    Store<Kept<std::decay_t<T>>>(std::forward<T>(content));
  }
  Value(const Value& other);
  Value(Value&& other) noexcept : kind_(std::exchange(other.kind_, nullptr)), place_(other.place_) {}
  Value& operator=(Value other) noexcept {
    std::swap(kind_, other.kind_);
    std::swap(place_, other.place_);
    return *this;
  }
  ~Value() {
    if (kind_ && !kind_->inPlace) Drop();
  }

  template <class T>
  bool Is() const {  // Tests for the exact type; a Ref also matches any base of its object.
    if constexpr (kIsRef<T>)
      return HoldsReference() && Cast(RefOf<T>::Name()) != nullptr;
    else
      return kind_ && (kind_ == &kKind<T> || kind_->type == typeid(T));
  }
  template <class T>
  T As() const {  // Returns T{} if the value holds another type.
    if constexpr (kIsRef<T>)
      return HoldsReference() ? T::Make(Reference().GetHandle(), Cast(RefOf<T>::Name())) : T();
    else
      return Is<T>() ? *static_cast<const T*>(Content()) : T{};
  }
  template <class T>
  const T& Get() const {  // Throws WrongKind if the value holds another type. Read a Ref with As.
    static_assert(!kIsRef<T>, "a reference is read with As");
    if (!Is<T>()) ThrowWrongKind(typeid(T));
    return *static_cast<const T*>(Content());
  }
  template <class T>
  T* Edit() {  // Returns the content for modification, or null if it has another type.
    static_assert(!kIsRef<T>);
    if (!Is<T>()) return nullptr;
    if (!kind_->inPlace) Unshare();
    return static_cast<T*>(const_cast<void*>(Content()));
  }

  // Untyped access to the content, for code that knows only Type(). Both return null for an empty value.
  const void* Look() const { return kind_ ? Content() : nullptr; }
  void* Edit() {
    if (kind_ && !kind_->inPlace) Unshare();
    return const_cast<void*>(Look());
  }

  bool IsNone() const { return !kind_; }
  // False when empty, or when it refers to a destroyed object.
  explicit operator bool() const { return kind_ && (!HoldsReference() || Reference()); }
  bool operator==(const Value& other) const;
  std::string Text() const;
  const std::type_info& Type() const { return kind_ ? kind_->type : typeid(void); }

 private:
  struct Box {  // Immutable while shared between copies, which other threads may hold.
    std::atomic<int> users = 1;
    virtual ~Box() = default;
  };
  template <class T>
  struct BoxOf : Box {
    explicit BoxOf(T value) : content(std::move(value)) {}
    T content;
  };
  struct Boxed {
    Box* box;
    const void* content;
  };
  struct alignas(8) Place {
    std::byte bytes[16] = {};
  };
  struct Kind {  // The operations on one type of content.
    const std::type_info& type;
    bool inPlace;
    bool (*equal)(const void* a, const void* b);
    std::string (*text)(const void* content);
    Boxed (*copy)(const void* content);
  };

  template <class T>
  struct RefOf : std::false_type {};
  template <class T>
  struct RefOf<Ref<T>> : std::true_type {
    static const char* Name() { return TypeName<T>(); }
  };
  template <class T>
  static constexpr bool kIsRef = RefOf<T>::value;

  template <class T>
  static auto KeptAs() {
    if constexpr (std::is_same_v<T, bool>)
      return std::type_identity<bool>();
    else if constexpr (std::is_integral_v<T> && (sizeof(T) < 4 || std::is_same_v<T, int32_t>))
      return std::type_identity<int32_t>();
    else if constexpr (std::is_integral_v<T>)
      return std::type_identity<int64_t>();
    else if constexpr (std::is_convertible_v<T, std::string_view>)
      return std::type_identity<std::string>();
    else if constexpr (std::is_pointer_v<T> || kIsRef<T>)
      return std::type_identity<Ref<Object>>();
    else
      return std::type_identity<T>();
  }
  template <class T>
  using Kept = typename decltype(KeptAs<T>())::type;
  template <class T>
  static constexpr bool kInPlace = std::is_trivially_copyable_v<T> && sizeof(T) <= sizeof(Place) && alignof(T) <= 8;

  static std::string TextOf(bool value);
  static std::string TextOf(int64_t value);
  static std::string TextOf(float value);
  static std::string TextOf(double value);
  static std::string TextOf(const List& value);
  static std::string TextOf(const Ref<Object>& value);
  static std::string TextOf(const std::type_info& type);
  template <class T>
  static bool Equal(const void* a, const void* b) {
    if constexpr (std::equality_comparable<T>)
      return *static_cast<const T*>(a) == *static_cast<const T*>(b);
    else
      return a == b;
  }
  template <class T>
  static std::string ContentText(const void* content) {
    const T& value = *static_cast<const T*>(content);
    if constexpr (std::is_same_v<T, std::string>)
      return value;
    else if constexpr (std::is_same_v<T, int32_t> || std::is_enum_v<T>)
      return TextOf(static_cast<int64_t>(value));
    else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, List> || kIsRef<T>)
      return TextOf(value);
    else if constexpr (kIsDelegate<T>)
      return value.Text();
    else
      return TextOf(typeid(T));
  }
  template <class T>
  static Boxed MakeBox(const void* content) {
    auto* box = new BoxOf<T>(*static_cast<const T*>(content));
    return {box, &box->content};
  }
  template <class T>
  static constexpr Kind kKind{typeid(T), kInPlace<T>, &Equal<T>, &ContentText<T>, &MakeBox<T>};

  template <class T, class From>
  void Store(From&& from) {
    kind_ = &kKind<T>;
    if constexpr (kInPlace<T>) {
      new (place_.bytes) T(std::forward<From>(from));
    } else {
      auto* box = new BoxOf<T>(T(std::forward<From>(from)));
      new (place_.bytes) Boxed{box, &box->content};
    }
  }
  const Boxed& InBox() const { return *std::launder(reinterpret_cast<const Boxed*>(place_.bytes)); }
  const void* Content() const { return kind_->inPlace ? place_.bytes : InBox().content; }
  bool HoldsReference() const { return kind_ == &kKind<Ref<Object>>; }
  const Ref<Object>& Reference() const { return *std::launder(reinterpret_cast<const Ref<Object>*>(place_.bytes)); }
  void* Cast(const char* typeName) const { return CastObject(Reference().Get(), typeName); }
  void Drop();
  void Unshare();
  [[noreturn]] void ThrowWrongKind(const std::type_info& asked) const;

  const Kind* kind_ = nullptr;
  Place place_;
};

}  // namespace engine
