// What can be done with the fields of each C++ type: read them from content, box them, copy them.
#pragma once

#include <array>
#include <concepts>
#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Borrowed.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "engine/math/Math.h"
#include "engine/types/ScriptFunction.h"

namespace engine {

class Type;
template <class T>
class TypeInfo;
struct Curve;
struct Rect;

// A described record, wherever a field keeps it. In a Value it is one that stays for good, such as a table's row, and
// that scripts may only read.
struct RecordPlace {
  const Type* type = nullptr;
  void* address = nullptr;  // of an Object: as Object*
  bool operator==(const RecordPlace&) const = default;
};

class FieldKind;

// What is done with a field while its place is known; returns whether it was done.
using FieldWork = Borrowed<bool(const FieldKind& kind, void* field)>;

class FieldKind {
 public:
  using Json = nlohmann::ordered_json;

  explicit constexpr FieldKind(int plainSize = 0) : plainSize(plainSize) {}

  virtual Value Get(const void* field) const = 0;
  // Returns false if the value has another type or is out of range.
  virtual bool Set(void* field, const Value& value) const = 0;
  // Returns false if a part could not be read; the rest is still read. Type names are resolved under `below` first.
  virtual bool Read(void* field, const Json& json, std::string_view below) const = 0;
  virtual void Write(const void* field, Json& json) const = 0;
  virtual void Copy(void* to, const void* from) const = 0;  // references follow a tree that is being copied
  // Returns the record that the field holds or refers to.
  virtual RecordPlace Place(const void* field) const { return {}; }
  virtual bool IsConst() const { return false; }  // that record may only be read
  // Returns the owner that keeps that record alive.
  virtual std::shared_ptr<void> Keeper(const void* field) const { return {}; }
  // For scripts: enums become numbers and null pointers an empty value.
  virtual Value Plain(const void* field) const { return Get(field); }
  static const FieldKind* Of(const Value& value);  // Returns null if no described field or method has that type.

  // Lists and maps: scripts reach their items one by one. Lists count from 1.
  virtual bool HasItems() const { return false; }
  virtual size_t Count(const void* field) const { return 0; }
  virtual Value::List Keys(const void* field) const { return {}; }
  virtual bool Visit(void* field, const Value& key, FieldWork work) const { return false; }  // false: no such item
  // Adds an item or replaces it; an empty one removes it. Returns false if it does not fit.
  virtual bool Put(void* field, const Value& key, const Value& item) const { return false; }

  const int plainSize;  // If positive, the field can be copied as this many raw bytes.

 protected:
  ~FieldKind() = default;  // kinds live as long as the process
};

template <class M>
const FieldKind& KindOf();

// Plain values; their kinds stand in FieldKind.cpp.
template <>
const FieldKind& KindOf<bool>();
template <>
const FieldKind& KindOf<char>();
template <>
const FieldKind& KindOf<signed char>();
template <>
const FieldKind& KindOf<unsigned char>();
template <>
const FieldKind& KindOf<short>();
template <>
const FieldKind& KindOf<unsigned short>();
template <>
const FieldKind& KindOf<int>();
template <>
const FieldKind& KindOf<unsigned>();
template <>
const FieldKind& KindOf<long>();
template <>
const FieldKind& KindOf<unsigned long>();
template <>
const FieldKind& KindOf<long long>();
template <>
const FieldKind& KindOf<unsigned long long>();
template <>
const FieldKind& KindOf<float>();
template <>
const FieldKind& KindOf<double>();
template <>
const FieldKind& KindOf<std::string>();
template <>
const FieldKind& KindOf<Vec2>();
template <>
const FieldKind& KindOf<Vec3>();
template <>
const FieldKind& KindOf<Vec4>();
template <>
const FieldKind& KindOf<Quat>();
template <>
const FieldKind& KindOf<Color>();
template <>
const FieldKind& KindOf<Rect>();
template <>
const FieldKind& KindOf<Curve>();
template <>
const FieldKind& KindOf<Value>();
template <>
const FieldKind& KindOf<std::vector<bool>>();

// What the kinds below share; in FieldKind.cpp.
namespace fields {

using Json = FieldKind::Json;

bool Misfit(const Json& json);  // Reports the unsuitable value to the ReadScope and returns false.
bool ReadEnum(const std::type_info& type, const Json& json, int64_t& number);  // a name or number
bool FitsEnum(const std::type_info& type, int64_t number);
void WriteEnum(const std::type_info& type, int64_t number, Json& json);
bool WholeNumber(const Value& value, int64_t& number);

struct Target {
  Handle handle;
  void* address = nullptr;  // as the type asked for
  bool fits = false;        // Also true for a null reference.
};
Target ReadReference(const Json& json, const char* typeName);  // a path, or "asset:..."
Target ReferenceIn(const Value& value, const char* typeName);
void WriteReference(const Ref<Object>& object, Json& json);
RecordPlace PlaceOf(Object* object);

bool ReadAsset(const Json& json, const char* typeName, std::shared_ptr<void>& asset);  // by its path

bool ReadRecord(const Type& type, void* record, const Json& json, std::string_view below);
void WriteRecord(const Type& type, const void* record, Json& json);
void CopyRecord(const Type& type, void* to, const void* from);

bool ReadOwned(const Json& json, std::string_view below, std::unique_ptr<Object>& object);
void WriteOwned(const Object* object, Json& json);
std::unique_ptr<Object> CopyOwned(const Object* object);

// Finds the record in a value. Only objects also match the names of their bases.
RecordPlace PlaceIn(Value& value);
const void* RecordIn(const Value& value, const Type& type);  // Returns null if the value holds another type.
std::shared_ptr<void> KeeperIn(const Value& value, const char* typeName, void*& address);

const FieldKind& Keep(const std::type_info& type, const FieldKind& kind);  // for FieldKind::Of

class ListKind : public FieldKind {
 public:
  explicit ListKind(const FieldKind& item) : item_(item) {}
  bool HasItems() const override { return true; }
  Value::List Keys(const void* field) const override;
  bool Visit(void* field, const Value& key, FieldWork work) const override;
  bool Put(void* field, const Value& key, const Value& item) const override;
  Value Get(const void* field) const override;
  bool Set(void* field, const Value& value) const override;
  bool Read(void* field, const Json& json, std::string_view below) const override;
  void Write(const void* field, Json& json) const override;
  void Copy(void* to, const void* from) const override;

 protected:
  virtual bool Resize(void* field, size_t count) const = 0;  // Returns false if the list has another, fixed length.
  virtual void* At(void* field, size_t index) const = 0;
  const FieldKind& item_;
};
bool IsPlace(const Value& key, size_t count, size_t& index);  // from 1 on; the index counts from 0
Value::List Places(size_t count);

}  // namespace fields

template <class T>
concept DescribedType = requires(TypeInfo<T>& info) { T::Describe(info); };
template <class T>
const Type& TypeOfRecord();  // in TypeRegistry.h

template <class M>
inline constexpr bool kIsRecord = DescribedType<M> && !std::is_convertible_v<M*, const Object*>;
template <class M>
inline constexpr bool kHasItems = false;
template <class T>
inline constexpr bool kHasItems<std::vector<T>> = true;
template <class K, class V>
inline constexpr bool kHasItems<OrderedMap<K, V>> = true;
template <class K, class V>
inline constexpr bool kHasItems<std::map<K, V>> = true;
template <class K, class V>
inline constexpr bool kHasItems<std::unordered_map<K, V>> = true;

namespace kinds {

using fields::Json;

// Everything that is only boxed and copied.
template <class M>
class Boxed : public FieldKind {
 public:
  Value Get(const void* field) const override {
    if constexpr (std::copy_constructible<M>)
      return Value(*static_cast<const M*>(field));
    else
      return {};
  }
  bool Set(void* field, const Value& value) const override {
    if constexpr (std::is_copy_assignable_v<M>) {
      if (!value.Is<M>()) return false;
      *static_cast<M*>(field) = value.Get<M>();
      return true;
    }
    return false;
  }
  bool Read(void*, const Json& json, std::string_view) const override { return fields::Misfit(json); }
  void Write(const void*, Json&) const override {}
  void Copy(void* to, const void* from) const override {
    if constexpr (std::is_copy_assignable_v<M>) *static_cast<M*>(to) = *static_cast<const M*>(from);
  }
};

// What a class is to scripts: a record if it is described, and a list if it counts its items.
template <class M>
class Composed : public Boxed<M> {
  static constexpr bool kIsList = requires(const M& list) {
    { list.Count() } -> std::same_as<int>;
    list[0];
  };

 public:
  RecordPlace Place(const void* field) const override {
    if constexpr (DescribedType<M>) return {&TypeOfRecord<M>(), const_cast<void*>(field)};
    return {};
  }
  bool HasItems() const override { return kIsList; }
  size_t Count(const void* field) const override {
    if constexpr (kIsList) return static_cast<size_t>(static_cast<const M*>(field)->Count());
    return 0;
  }
  Value::List Keys(const void* field) const override { return fields::Places(Count(field)); }
  bool Visit(void* field, const Value& key, FieldWork work) const override {
    if constexpr (kIsList) {
      size_t index = 0;
      if (!fields::IsPlace(key, Count(field), index)) return false;
      auto item = (*static_cast<const M*>(field))[static_cast<int>(index)];
      return work(KindOf<decltype(item)>(), &item);
    }
    return false;
  }
};

// A type with its own `bool Read(const Json&)`.
template <class M>
class Reading final : public Composed<M> {
 public:
  bool Read(void* field, const Json& json, std::string_view) const override {
    return static_cast<M*>(field)->Read(json) || fields::Misfit(json);
  }
  void Write(const void* field, Json& json) const override {
    if constexpr (requires(const M& m) { m.Write(json); }) static_cast<const M*>(field)->Write(json);
  }
};

template <class E>
class Enum final : public FieldKind {
 public:
  Enum() : FieldKind(sizeof(E)) {}
  Value Get(const void* field) const override { return *static_cast<const E*>(field); }
  Value Plain(const void* field) const override { return static_cast<int64_t>(*static_cast<const E*>(field)); }
  bool Set(void* field, const Value& value) const override {
    int64_t number = 0;
    if (value.Is<E>()) return *static_cast<E*>(field) = value.Get<E>(), true;
    return fields::WholeNumber(value, number) && Assign(field, number);
  }
  bool Read(void* field, const Json& json, std::string_view) const override {
    int64_t number = 0;
    return fields::ReadEnum(typeid(E), json, number) && (Assign(field, number) || fields::Misfit(json));
  }
  void Write(const void* field, Json& json) const override {
    fields::WriteEnum(typeid(E), static_cast<int64_t>(*static_cast<const E*>(field)), json);
  }
  void Copy(void* to, const void* from) const override { *static_cast<E*>(to) = *static_cast<const E*>(from); }

 private:
  static bool Assign(void* field, int64_t number) {
    if (!fields::FitsEnum(typeid(E), number)) return false;
    E value = static_cast<E>(number);
    if (static_cast<int64_t>(value) != number) return false;
    return *static_cast<E*>(field) = value, true;
  }
};

template <class T>
class Reference final : public FieldKind {
 public:
  Value Get(const void* field) const override { return Ref<Object>(Of(field)); }
  bool Set(void* field, const Value& value) const override {
    return Assign(field, fields::ReferenceIn(value, TypeName<T>()));
  }
  bool Read(void* field, const Json& json, std::string_view) const override {
    return Assign(field, fields::ReadReference(json, TypeName<T>()));
  }
  void Write(const void* field, Json& json) const override { fields::WriteReference(Of(field), json); }
  void Copy(void* to, const void* from) const override {
    const Ref<T>& source = Of(from);
    Object* twin = source.GetHandle().Twin();
    *static_cast<Ref<T>*>(to) = twin ? Ref<T>::Make(Handle(twin), CastObject(twin, TypeName<T>())) : source;
  }
  RecordPlace Place(const void* field) const override { return fields::PlaceOf(Of(field).GetHandle().Target()); }

 private:
  static const Ref<T>& Of(const void* field) { return *static_cast<const Ref<T>*>(field); }
  static bool Assign(void* field, const fields::Target& target) {
    if (target.fits) *static_cast<Ref<T>*>(field) = Ref<T>::Make(target.handle, target.address);
    return target.fits;
  }
};

// Assets, and records that several holders share.
template <class T>
class Shared final : public Boxed<std::shared_ptr<T>> {
 public:
  bool Set(void* field, const Value& value) const override {
    if (value.IsNone()) return static_cast<std::shared_ptr<T>*>(field)->reset(), true;
    if (Boxed<std::shared_ptr<T>>::Set(field, value)) return true;
    void* address = nullptr;
    auto keeper = fields::KeeperIn(value, TypeName<T>(), address);
    if (address) *static_cast<std::shared_ptr<T>*>(field) = {keeper, static_cast<T*>(address)};
    return address;
  }
  Value Plain(const void* field) const override {
    return *static_cast<const std::shared_ptr<T>*>(field) ? this->Get(field) : Value();
  }
  std::shared_ptr<void> Keeper(const void* field) const override {
    return std::const_pointer_cast<std::remove_cv_t<T>>(*static_cast<const std::shared_ptr<T>*>(field));
  }
  bool IsConst() const override { return std::is_const_v<T>; }
  bool Read(void* field, const Json& json, std::string_view) const override {
    std::shared_ptr<void> asset;
    if (!fields::ReadAsset(json, TypeName<T>(), asset)) return false;
    *static_cast<std::shared_ptr<T>*>(field) = std::static_pointer_cast<T>(asset);
    return true;
  }
  RecordPlace Place(const void* field) const override {
    T* record = static_cast<const std::shared_ptr<T>*>(field)->get();
    if constexpr (requires { sizeof(T); }) {
      if constexpr (std::is_convertible_v<T*, const Object*>)
        return fields::PlaceOf(const_cast<std::remove_cv_t<T>*>(record));
      else if constexpr (DescribedType<std::remove_cv_t<T>>)
        return {&TypeOfRecord<std::remove_cv_t<T>>(), const_cast<std::remove_cv_t<T>*>(record)};
    }
    return {};
  }
};

// A described record that its holder keeps by value.
template <class M>
class Held final : public Composed<M> {
 public:
  bool Set(void* field, const Value& value) const override {
    if constexpr (std::is_copy_assignable_v<M>) {
      if (value.Is<std::shared_ptr<M>>() && value.Get<std::shared_ptr<M>>())
        return *static_cast<M*>(field) = *value.Get<std::shared_ptr<M>>(), true;
      if constexpr (!std::is_convertible_v<M*, Object*>) {
        if (const void* record = fields::RecordIn(value, TypeOfRecord<M>()))
          return *static_cast<M*>(field) = *static_cast<const M*>(record), true;
      }
    }
    return Boxed<M>::Set(field, value);
  }
  bool Read(void* field, const Json& json, std::string_view below) const override {
    return fields::ReadRecord(TypeOfRecord<M>(), field, json, below);
  }
  void Write(const void* field, Json& json) const override { fields::WriteRecord(TypeOfRecord<M>(), field, json); }
  void Copy(void* to, const void* from) const override { fields::CopyRecord(TypeOfRecord<M>(), to, from); }
};

// An object that belongs to its holder; in content with its `type`.
template <class T>
class Owned final : public FieldKind {
 public:
  Value Get(const void* field) const override { return Ref<Object>(Of(field).get()); }
  bool Set(void*, const Value&) const override { return false; }
  bool Read(void* field, const Json& json, std::string_view below) const override {
    std::unique_ptr<Object> object;
    return fields::ReadOwned(json, below, object) && (Assign(field, std::move(object)) || fields::Misfit(json));
  }
  void Write(const void* field, Json& json) const override { fields::WriteOwned(Of(field).get(), json); }
  void Copy(void* to, const void* from) const override { Assign(to, fields::CopyOwned(Of(from).get())); }
  RecordPlace Place(const void* field) const override { return fields::PlaceOf(Of(field).get()); }

 private:
  static const std::unique_ptr<T>& Of(const void* field) { return *static_cast<const std::unique_ptr<T>*>(field); }
  static bool Assign(void* field, std::unique_ptr<Object> object) {
    T* owned = static_cast<T*>(CastObject(object.get(), TypeName<T>()));
    if (object && !owned) return false;
    object.release();
    static_cast<std::unique_ptr<T>*>(field)->reset(owned);
    return true;
  }
};

template <class L>
class List final : public fields::ListKind {
 public:
  List() : ListKind(KindOf<typename L::value_type>()) {}
  bool Set(void* field, const Value& value) const override {
    if constexpr (std::movable<L> && std::movable<typename L::value_type>) {
      L made;  // a list that does not fit changes nothing
      if constexpr (!requires { made.resize(0); }) made = *static_cast<L*>(field);
      return ListKind::Set(&made, value) && (*static_cast<L*>(field) = std::move(made), true);
    }
    return ListKind::Set(field, value);
  }
  size_t Count(const void* field) const override { return static_cast<const L*>(field)->size(); }

 protected:
  bool Resize(void* field, size_t count) const override {
    if constexpr (requires(L& list) { list.resize(count); }) static_cast<L*>(field)->resize(count);
    return static_cast<L*>(field)->size() == count;
  }
  void* At(void* field, size_t index) const override { return &(*static_cast<L*>(field))[index]; }
};

template <class M>
class Map final : public Boxed<M> {
  using Entry = std::remove_cvref_t<decltype(*std::declval<M&>().begin())>;
  using K = std::remove_const_t<typename Entry::first_type>;
  using V = typename Entry::second_type;

 public:
  Map() { KindOf<K>(), KindOf<V>(); }
  bool HasItems() const override { return true; }
  size_t Count(const void* field) const override { return static_cast<const M*>(field)->size(); }
  Value::List Keys(const void* field) const override {
    Value::List keys;
    for (const auto& [key, item] : *static_cast<const M*>(field)) keys.push_back(KindOf<K>().Get(&key));
    return keys;
  }
  bool Visit(void* field, const Value& key, FieldWork work) const override {
    K wanted{};
    V* item = KindOf<K>().Set(&wanted, key) ? Find(*static_cast<M*>(field), wanted) : nullptr;
    return item && work(KindOf<V>(), item);
  }
  bool Put(void* field, const Value& key, const Value& item) const override {
    K wanted{};
    V made{};
    if (!KindOf<K>().Set(&wanted, key)) return false;
    if (item.IsNone()) return Erase(*static_cast<M*>(field), wanted), true;
    if (!KindOf<V>().Set(&made, item)) return false;
    (*static_cast<M*>(field))[wanted] = std::move(made);
    return true;
  }
  bool Set(void* field, const Value& value) const override {
    M made;
    const bool isTable = ScriptTable::read && ScriptTable::read(value, [&](const Value& key, const Value& item) {
                           return Put(&made, key, item);
                         });
    if (isTable) *static_cast<M*>(field) = std::move(made);
    return isTable || Boxed<M>::Set(field, value);
  }

 private:
  static V* Find(M& map, const K& key) {
    if constexpr (requires { map.Find(key); }) {
      return map.Find(key);
    } else {
      auto found = map.find(key);
      return found == map.end() ? nullptr : &found->second;
    }
  }
  static void Erase(M& map, const K& key) {
    if constexpr (requires { map.Erase(key); })
      map.Erase(key);
    else
      map.erase(key);
  }
};

// A callback: also a script's function.
template <class D>
class Callback;
template <class R, class... A>
class Callback<Delegate<R(A...)>> final : public Boxed<Delegate<R(A...)>> {
 public:
  Value Plain(const void* field) const override {
    return *static_cast<const Delegate<R(A...)>*>(field) ? this->Get(field) : Value();
  }
  bool Set(void* field, const Value& value) const override {
    using D = Delegate<R(A...)>;
    auto function = ScriptFunction::find ? ScriptFunction::find(value) : nullptr;
    if (function)
      *static_cast<D*>(field) = D::Keeping(function, &ScriptFunction::Call<R, A...>);
    else if (value.IsNone())
      *static_cast<D*>(field) = nullptr;
    return function || value.IsNone() || Boxed<D>::Set(field, value);
  }
};

template <class M>
struct Choose {
  static auto Pick() {
    if constexpr (std::is_enum_v<M>)
      return std::type_identity<Enum<M>>();
    else if constexpr (requires(M& m, const Json& json) {
                         { m.Read(json) } -> std::same_as<bool>;
                       })
      return std::type_identity<Reading<M>>();
    else if constexpr (DescribedType<M>)
      return std::type_identity<Held<M>>();
    else
      return std::type_identity<Boxed<M>>();
  }
  using Kind = typename decltype(Pick())::type;
};
template <class T>
struct Choose<Ref<T>> {
  using Kind = Reference<T>;
};
template <class R, class... A>
struct Choose<Delegate<R(A...)>> {
  using Kind = Callback<Delegate<R(A...)>>;
};
template <class T>
struct Choose<std::shared_ptr<T>> {
  using Kind = Shared<T>;
};
template <class T>
struct Choose<std::unique_ptr<T>> {
  using Kind = Owned<T>;
};
template <class T>
struct Choose<std::vector<T>> {
  using Kind = List<std::vector<T>>;
};
template <class T, size_t N>
struct Choose<std::array<T, N>> {
  using Kind = List<std::array<T, N>>;
};
template <class K, class V>
struct Choose<OrderedMap<K, V>> {
  using Kind = Map<OrderedMap<K, V>>;
};
template <class K, class V>
struct Choose<std::map<K, V>> {
  using Kind = Map<std::map<K, V>>;
};
template <class K, class V>
struct Choose<std::unordered_map<K, V>> {
  using Kind = Map<std::unordered_map<K, V>>;
};

}  // namespace kinds

template <class M>
const FieldKind& KindOf() {
  static const typename kinds::Choose<M>::Kind kind;
  static const FieldKind& kept = fields::Keep(typeid(M), kind);
  return kept;
}

template <class A>
Value ScriptArgument(const A& argument) {
  if constexpr (requires { argument.weak_from_this(); }) {
    if (auto owner = argument.weak_from_this().lock())
      return std::shared_ptr<A>(std::const_pointer_cast<void>(std::shared_ptr<const void>(owner)),
                                const_cast<A*>(&argument));
  }
  if constexpr (std::is_pointer_v<A> || std::is_convertible_v<const A&, std::string_view>)
    return argument;
  else if constexpr (std::is_convertible_v<const A*, const Object*>)
    return const_cast<A*>(&argument);
  else if constexpr (requires { sizeof(A); })
    return KindOf<A>().Get(&argument);
  else
    return {};  // only declared where the delegate is described
}

template <class R, class... A>
R ScriptFunction::Call(A... args) {
  Value answer = Run({ScriptArgument<std::remove_cvref_t<A>>(args)...});
  if constexpr (!std::is_void_v<R>) {
    R result{};
    if (!answer.IsNone()) KindOf<R>().Set(&result, answer);
    return result;
  }
}

}  // namespace engine
