/*
 * Gives field types shared objects that get, set, read, write and copy a field through an untyped
 * pointer. KindOf picks the object for a C++ type, FieldKind::Of the one for the type inside a
 * Value. Set takes values from code and only returns false when they do not fit, while Read takes
 * JSON and also complains to the current ReadScope. Lists pass each item on to the kind of their
 * items; enums, references, assets and owned objects go through free functions that ask
 * TypeRegistry or ReadScope. The casts are unchecked, so a pointer must lead to a field of the
 * kind's own type.
 */
#include "engine/types/FieldKind.h"

#include <fmt/core.h>

#include <cmath>
#include <nlohmann/json.hpp>
#include <typeindex>
#include <unordered_map>

#include "engine/base/Text.h"
#include "engine/base/TypeNames.h"
#include "engine/math/Curve.h"
#include "engine/math/Shapes.h"
#include "engine/types/ReadScope.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

namespace fields {

// Returns false in every case, so that a Read can end with "|| Misfit(json)". Without a current
// scope nothing is reported. The replace handler matters because dump would throw on text that is
// not valid UTF-8.
bool Misfit(const Json& json) {
  if (auto* scope = ReadScope::Current())
    scope->Complain("the value " + json.dump(-1, ' ', false, Json::error_handler_t::replace).substr(0, 80) +
                    " does not fit");
  return false;
}

// Takes reals without a fraction too: 3.0 gives 3, 3.5 fails. Values of other types get 0.5 and so
// fail the same test, as does NaN, which equals nothing. The bound of 2^63 keeps the cast defined
// and turns away infinity, which trunc leaves as it is.
bool WholeNumber(const Value& value, int64_t& number) {
  if (value.Is<int32_t>()) {
    number = value.As<int32_t>();
    return true;
  }
  if (value.Is<int64_t>()) {
    number = value.As<int64_t>();
    return true;
  }
  double real = value.Is<float>() ? value.As<float>() : value.Is<double>() ? value.As<double>() : 0.5;
  if (real != std::trunc(real) || std::abs(real) >= 0x1p63) return false;
  number = static_cast<int64_t>(real);
  return true;
}

}  // namespace fields

namespace {

using fields::Json;
using fields::Misfit;

// --- numbers and texts

// Whether it fits as well where numbers are shorter.
template <class N>
bool PutReal(void* field, double real) {
  // 1e300 becomes infinity as a float and is refused with the field untouched, while a real that
  // was infinite already passes.
  auto number = static_cast<N>(real);
  if (std::isinf(number) && !std::isinf(real)) return false;
  return *static_cast<N*>(field) = number, true;
}

// The number, unless it is too large to be signed.
std::optional<int64_t> Whole(const Json& json) {
  // The parser keeps numbers from 0 up as unsigned, so they are compared as uint64_t first; read
  // as int64_t, 2^63 would turn negative. 3.0 counts as a float and yields nothing.
  bool fits = json.is_number_integer() && !(json.is_number_unsigned() && json.get<uint64_t>() > uint64_t(INT64_MAX));
  return fits ? std::optional(json.get<int64_t>()) : std::nullopt;
}

// Set is the looser way in: it takes 3.0 for an integer field, where Read wants JSON written as an
// integer. Both refuse a number beyond the range of N rather than cut it.
template <class N>
class Number final : public FieldKind {
 public:
  Number() : FieldKind(sizeof(N)) {}
  Value Get(const void* field) const override { return *static_cast<const N*>(field); }
  bool Set(void* field, const Value& value) const override {
    if constexpr (std::is_floating_point_v<N>) {
      int64_t whole = 0;
      double real = value.Is<double>()                  ? value.As<double>()
                    : value.Is<float>()                 ? value.As<float>()
                    : fields::WholeNumber(value, whole) ? whole
                                                        : NAN;
      // NAN marks a value that is no number at all; a float or double that really holds NaN still
      // goes through.
      if (std::isnan(real) && !value.Is<double>() && !value.Is<float>()) return false;
      return PutReal<N>(field, real);
    } else {
      int64_t whole = 0;
      return fields::WholeNumber(value, whole) && Put(field, whole);
    }
  }
  bool Read(void* field, const Json& json, std::string_view) const override {
    if constexpr (std::is_floating_point_v<N>) {
      return (json.is_number() && PutReal<N>(field, json.get<double>())) || Misfit(json);
    } else {
      // Whole stops at INT64_MAX, so the upper half of a 64-bit unsigned type, such as
      // 18446744073709551615, is read directly.
      if constexpr (std::is_same_v<std::make_unsigned_t<N>, N> && sizeof(N) == 8) {
        if (json.is_number_unsigned()) {
          *static_cast<N*>(field) = json.get<uint64_t>();
          return true;
        }
      }
      auto whole = Whole(json);
      return (whole && Put(field, *whole)) || Misfit(json);
    }
  }
  void Write(const void* field, Json& json) const override { json = *static_cast<const N*>(field); }
  void Copy(void* to, const void* from) const override { *static_cast<N*>(to) = *static_cast<const N*>(from); }

 private:
  static bool Put(void* field, int64_t whole) {
    if (!std::in_range<N>(whole)) return false;
    *static_cast<N*>(field) = static_cast<N>(whole);
    return true;
  }
};

class Bool final : public FieldKind {
 public:
  Bool() : FieldKind(sizeof(bool)) {}
  Value Get(const void* field) const override { return *static_cast<const bool*>(field); }
  bool Set(void* field, const Value& value) const override {
    if (value.Is<bool>()) *static_cast<bool*>(field) = value.As<bool>();
    return value.Is<bool>();
  }
  bool Read(void* field, const Json& json, std::string_view) const override {
    if (!json.is_boolean()) return Misfit(json);
    *static_cast<bool*>(field) = json.get<bool>();
    return true;
  }
  void Write(const void* field, Json& json) const override { json = *static_cast<const bool*>(field); }
  void Copy(void* to, const void* from) const override { *static_cast<bool*>(to) = *static_cast<const bool*>(from); }
};

class TextField final : public FieldKind {
 public:
  Value Get(const void* field) const override { return *static_cast<const std::string*>(field); }
  bool Set(void* field, const Value& value) const override {
    if (!value.Is<std::string>()) return false;
    *static_cast<std::string*>(field) = value.Get<std::string>();
    return true;
  }
  bool Read(void* field, const Json& json, std::string_view) const override {
    if (!json.is_string()) return Misfit(json);
    *static_cast<std::string*>(field) = json.get_ref<const std::string&>();
    return true;
  }
  void Write(const void* field, Json& json) const override { json = *static_cast<const std::string*>(field); }
  void Copy(void* to, const void* from) const override {
    *static_cast<std::string*>(to) = *static_cast<const std::string*>(from);
  }
};

// --- values that content writes in a form of their own

bool Numbers(const Json& json, float* numbers, size_t count) {
  if (!json.is_array() || json.size() != count) return false;
  for (size_t i = 0; i < count; ++i) {
    if (!json[i].is_number()) return false;
    numbers[i] = json[i].get<float>();
  }
  return true;
}

template <class V, size_t count>
bool ReadForm(const Json& json, V& value) {
  float numbers[count];
  if (!Numbers(json, numbers, count)) return false;
  for (size_t i = 0; i < count; ++i) value[static_cast<int>(i)] = numbers[i];
  return true;
}
bool ReadForm(const Json& json, Vec2& value) { return ReadForm<Vec2, 2>(json, value); }
bool ReadForm(const Json& json, Vec3& value) { return ReadForm<Vec3, 3>(json, value); }
bool ReadForm(const Json& json, Vec4& value) { return ReadForm<Vec4, 4>(json, value); }
// WriteForm sees only the Quat and cannot know which of several equal triples of angles made it,
// so the angles written may differ from those read.
bool ReadForm(const Json& json, Quat& value) {  // Euler angles
  Vec3 degrees;
  if (!ReadForm(json, degrees)) return false;
  value = Euler(degrees);
  return true;
}
bool ReadForm(const Json& json, Rect& value) {
  float numbers[4];
  if (!Numbers(json, numbers, 4)) return false;
  value = {numbers[0], numbers[1], numbers[2], numbers[3]};
  return true;
}
bool ReadForm(const Json& json, Color& value) {  // #RRGGBB or #RRGGBBAA
  if (!json.is_string()) return false;
  const std::string& text = json.get_ref<const std::string&>();
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
  // stoul alone would accept signs, blanks and a 0x, and stop quietly at the first odd character.
  if (text.find_first_not_of("0123456789abcdefABCDEF", 1) != std::string::npos) return false;
  uint32_t digits = static_cast<uint32_t>(std::stoul(text.substr(1), nullptr, 16));
  // #FF8000 becomes FF8000FF, so the shifts below serve both lengths and a missing alpha means
  // opaque: red 1, green 128/255, blue 0, alpha 1.
  if (text.size() == 7) digits = digits << 8 | 0xFF;
  return value = {(digits >> 24) / 255.0f, (digits >> 16 & 0xFF) / 255.0f, (digits >> 8 & 0xFF) / 255.0f,
                  (digits & 0xFF) / 255.0f},
         true;
}
bool ReadForm(const Json& json, Curve& value) {  // [[time, value], ...] or [[time, value, in, out], ...]
  if (!json.is_array()) return false;
  Curve curve;
  bool hasSlopes = false;
  for (const Json& each : json) {
    float numbers[4] = {};
    // Pairs and foursomes may stand in one list, such as [0, 1] beside [1, 2, 3, 3]; the pair then
    // keeps slopes of 0, since Straighten runs only if no key brought its own.
    if (!Numbers(each, numbers, 2)) {
      if (!Numbers(each, numbers, 4)) return false;
      hasSlopes = true;
    }
    // Times may repeat but not fall: 0, 1, 1, 2 is taken, 0, 2, 1 is refused.
    if (!curve.keys.empty() && numbers[0] < curve.keys.back().time) return false;
    curve.keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
  }
  if (!hasSlopes) curve.Straighten();
  value = std::move(curve);
  return true;
}

template <class V>
void WriteNumbers(const V& value, int count, Json& json) {
  json = Json::array();
  for (int i = 0; i < count; ++i) json.push_back(value[i]);
}
void WriteForm(const Vec2& value, Json& json) { WriteNumbers(value, 2, json); }
void WriteForm(const Vec3& value, Json& json) { WriteNumbers(value, 3, json); }
void WriteForm(const Vec4& value, Json& json) { WriteNumbers(value, 4, json); }
void WriteForm(const Quat& value, Json& json) { WriteNumbers(EulerOf(value), 3, json); }
void WriteForm(const Rect& value, Json& json) { json = {value.x, value.y, value.width, value.height}; }
void WriteForm(const Color& value, Json& json) {
  // Shares outside 0 to 1 are cut off, and 0.5 gives 127.5, rounded to 128 and written as 80.
  // Reading it back yields 128/255, so a color can change slightly on its way through JSON.
  auto part = [](float share) { return static_cast<int>(std::lround(std::clamp(share, 0.0f, 1.0f) * 255)); };
  json = fmt::format("#{:02X}{:02X}{:02X}{:02X}", part(value.r), part(value.g), part(value.b), part(value.a));
}
void WriteForm(const Curve& value, Json& json) {
  json = Json::array();
  // The slopes are written too, because a list of pairs would be straightened on reading.
  for (const auto& key : value.keys) json.push_back({key.time, key.value, key.in, key.out});
}

template <class V>
class Formed final : public FieldKind {
 public:
  // A Curve owns a list of keys and so passes 0, which makes ListKind::Copy go item by item
  // instead of copying bytes.
  Formed() : FieldKind(std::is_trivially_copyable_v<V> ? sizeof(V) : 0) {}
  Value Get(const void* field) const override { return *static_cast<const V*>(field); }
  bool Set(void* field, const Value& value) const override {
    if (!value.Is<V>()) return false;
    *static_cast<V*>(field) = value.Get<V>();
    return true;
  }
  bool Read(void* field, const Json& json, std::string_view) const override {
    return ReadForm(json, *static_cast<V*>(field)) || Misfit(json);
  }
  void Write(const void* field, Json& json) const override { WriteForm(*static_cast<const V*>(field), json); }
  void Copy(void* to, const void* from) const override { *static_cast<V*>(to) = *static_cast<const V*>(from); }
};

// --- values of any kind

class AnyValue final : public FieldKind {
 public:
  Value Get(const void* field) const override { return *static_cast<const Value*>(field); }
  bool Set(void* field, const Value& value) const override { return *static_cast<Value*>(field) = value, true; }
  bool Read(void* field, const Json& json, std::string_view) const override {
    Value& value = *static_cast<Value*>(field);
    // The JSON alone decides the type stored: 3 becomes an int32_t, 3000000000 an int64_t and 1.5
    // a float, whatever the field held before. Null, arrays, objects and numbers above INT64_MAX
    // are misfits.
    if (json.is_boolean()) {
      value = json.get<bool>();
      return true;
    }
    if (json.is_string()) {
      value = json.get_ref<const std::string&>();
      return true;
    }
    if (json.is_number_float()) {
      value = json.get<float>();
      return true;
    }
    auto whole = Whole(json);
    if (!whole) return Misfit(json);
    if (std::in_range<int32_t>(*whole))
      value = static_cast<int32_t>(*whole);
    else
      value = *whole;
    return true;
  }
  void Write(const void* field, Json& json) const override {
    const Value& value = *static_cast<const Value*>(field);
    int64_t whole = 0;
    // Reals come before WholeNumber, which would accept 2.0 and write 2, to be read back as an
    // integer. A value of a type not named here leaves json as it was.
    if (value.Is<bool>())
      json = value.As<bool>();
    else if (value.Is<float>())
      json = value.As<float>();
    else if (value.Is<double>())
      json = value.As<double>();
    else if (fields::WholeNumber(value, whole))
      json = whole;
    else if (value.Is<std::string>())
      json = value.Get<std::string>();
  }
  void Copy(void* to, const void* from) const override { *static_cast<Value*>(to) = *static_cast<const Value*>(from); }
};

// A std::vector of bool packs its flags into bits, so no item has an address that an At like
// ListKind's could give out; this kind does the same work by value. Set and Read build the new
// list aside and leave the field alone if an item is no bool.
class Bools final : public FieldKind {
 public:
  using Flags = std::vector<bool>;
  Value Get(const void* field) const override {
    const Flags& flags = *static_cast<const Flags*>(field);
    return Value::List(flags.begin(), flags.end());
  }
  bool Set(void* field, const Value& value) const override {
    if (!value.Is<Value::List>()) return false;
    Flags flags;
    for (const Value& each : value.Get<Value::List>()) {
      if (!each.Is<bool>()) return false;
      flags.push_back(each.As<bool>());
    }
    *static_cast<Flags*>(field) = std::move(flags);
    return true;
  }
  bool Read(void* field, const Json& json, std::string_view) const override {
    if (!json.is_array()) return Misfit(json);
    Flags flags;
    for (const Json& each : json) {
      if (!each.is_boolean()) return Misfit(each);
      flags.push_back(each.get<bool>());
    }
    *static_cast<Flags*>(field) = std::move(flags);
    return true;
  }
  void Write(const void* field, Json& json) const override {
    json = Json::array();
    for (bool each : *static_cast<const Flags*>(field)) json.push_back(each);
  }
  void Copy(void* to, const void* from) const override { *static_cast<Flags*>(to) = *static_cast<const Flags*>(from); }

  bool HasItems() const override { return true; }
  size_t Count(const void* field) const override { return static_cast<const Flags*>(field)->size(); }
  Value::List Keys(const void* field) const override { return fields::Places(Count(field)); }
  bool Visit(void* field, const Value& key, FieldWork work) const override {
    Flags& flags = *static_cast<Flags*>(field);
    size_t index = 0;
    if (!fields::IsPlace(key, flags.size(), index)) return false;
    // The work gets a copy to change, which goes back into the list only if the work succeeds.
    bool flag = flags[index];
    if (!work(KindOf<bool>(), &flag)) return false;
    flags[index] = flag;
    return true;
  }
  bool Put(void* field, const Value& key, const Value& item) const override {
    Flags& flags = *static_cast<Flags*>(field);
    size_t index = 0;
    // One place past the end is allowed, for appending. With three flags, key 4 adds one, key 3
    // with none removes the last, and key 2 with none fails, as a gap cannot be stored.
    if (!fields::IsPlace(key, flags.size() + 1, index)) return false;
    if (item.IsNone() && index == flags.size()) return true;
    if (item.IsNone() && index + 1 == flags.size()) return flags.pop_back(), true;
    if (!item.Is<bool>()) return false;
    if (index == flags.size()) flags.push_back(false);
    flags[index] = item.As<bool>();
    return true;
  }
};

// One object per kind, made at the first call and kept for the rest of the run, so that the
// references handed out and the pointers in Kinds stay valid.
template <class Kind>
const FieldKind& The() {
  static const Kind kind;
  return kind;
}

}  // namespace

template <>
const FieldKind& KindOf<bool>() {
  return The<Bool>();
}
// std::in_range does not take char, so char fields are handled as signed char: content holds a
// number from -128 to 127, not a letter.
template <>
const FieldKind& KindOf<char>() {
  return The<Number<signed char>>();
}
template <>
const FieldKind& KindOf<signed char>() {
  return The<Number<signed char>>();
}
template <>
const FieldKind& KindOf<unsigned char>() {
  return The<Number<unsigned char>>();
}
template <>
const FieldKind& KindOf<short>() {
  return The<Number<short>>();
}
template <>
const FieldKind& KindOf<unsigned short>() {
  return The<Number<unsigned short>>();
}
template <>
const FieldKind& KindOf<int>() {
  return The<Number<int>>();
}
template <>
const FieldKind& KindOf<unsigned>() {
  return The<Number<unsigned>>();
}
template <>
const FieldKind& KindOf<long>() {
  return The<Number<long>>();
}
template <>
const FieldKind& KindOf<unsigned long>() {
  return The<Number<unsigned long>>();
}
template <>
const FieldKind& KindOf<long long>() {
  return The<Number<long long>>();
}
template <>
const FieldKind& KindOf<unsigned long long>() {
  return The<Number<unsigned long long>>();
}
template <>
const FieldKind& KindOf<float>() {
  return The<Number<float>>();
}
template <>
const FieldKind& KindOf<double>() {
  return The<Number<double>>();
}
template <>
const FieldKind& KindOf<std::string>() {
  return The<TextField>();
}
template <>
const FieldKind& KindOf<Vec2>() {
  return The<Formed<Vec2>>();
}
template <>
const FieldKind& KindOf<Vec3>() {
  return The<Formed<Vec3>>();
}
template <>
const FieldKind& KindOf<Vec4>() {
  return The<Formed<Vec4>>();
}
template <>
const FieldKind& KindOf<Quat>() {
  return The<Formed<Quat>>();
}
template <>
const FieldKind& KindOf<Color>() {
  return The<Formed<Color>>();
}
template <>
const FieldKind& KindOf<Rect>() {
  return The<Formed<Rect>>();
}
template <>
const FieldKind& KindOf<Curve>() {
  return The<Formed<Curve>>();
}
template <>
const FieldKind& KindOf<Value>() {
  return The<AnyValue>();
}
template <>
const FieldKind& KindOf<std::vector<bool>>() {
  return The<Bools>();
}

namespace fields {

// --- enums

bool ReadEnum(const std::type_info& type, const Json& json, int64_t& number) {
  // Numbers pass unchecked here; whether one lies within the names is the question FitsEnum
  // answers. Names must match exactly, upper and lower case included, and an enum the registry
  // does not know can be read only from numbers.
  if (auto whole = Whole(json)) {
    number = *whole;
    return true;
  }
  if (!json.is_string()) return Misfit(json);
  if (const auto* known = TypeRegistry::Instance().FindEnum(type)) {
    for (const auto& [name, value] : known->values) {
      if (name == json.get_ref<const std::string&>()) {
        number = value;
        return true;
      }
    }
  }
  return Misfit(json);
}

// Code looks things up by a registered enum, so no number from outside lies beyond its names. 0 is every field's start.
bool FitsEnum(const std::type_info& type, int64_t number) {
  const auto* known = TypeRegistry::Instance().FindEnum(type);
  if (!known) return true;
  // With names for 2 and 5 the range is 0 to 5, so 1, 3 and 4 pass although they have no name,
  // while -1 and 6 do not.
  int64_t lowest = 0, highest = 0;
  for (const auto& [name, value] : known->values) {
    lowest = std::min(lowest, value);
    highest = std::max(highest, value);
  }
  return number >= lowest && number <= highest;
}

void WriteEnum(const std::type_info& type, int64_t number, Json& json) {
  json = number;
  const auto* known = TypeRegistry::Instance().FindEnum(type);
  if (!known) return;
  for (const auto& [name, value] : known->values) {
    // The first name wins where two share a value; a number without a name stays a number, which
    // ReadEnum takes back.
    if (value == number) return void(json = name);
  }
}

// --- references and assets

Target ReferenceIn(const Value& value, const char* typeName) {
  if (value.IsNone()) return {{}, nullptr, true};
  auto object = value.As<Ref<Object>>();
  // An empty reference alone does not tell a destroyed object from a value of another type, so the
  // stored type decides whether the result counts as a fit.
  if (!object) return {{}, nullptr, value.Type() == typeid(object)};  // one to a destroyed object empties the field
  void* address = CastObject(object.Get(), typeName);
  return {object.GetHandle(), address, address != nullptr};
}

Target ReadReference(const Json& json, const char* typeName) {
  if (json.is_null()) return {{}, nullptr, true};
  auto* scope = ReadScope::Current();
  // Only a scope can resolve a path, so outside of one even a good path is refused. Null needs no
  // scope and is settled before.
  if (!scope || !json.is_string()) {
    Misfit(json);
    return Target{};
  }
  const std::string& path = json.get_ref<const std::string&>();
  if (path.empty()) return {{}, nullptr, true};
  Ref<Object> object = scope->FindObject(path, typeName);
  void* address = CastObject(object.Get(), typeName);
  if (!address) scope->Complain("nothing fits the reference \"" + path + "\"");
  return {object.GetHandle(), address, address != nullptr};
}

void WriteReference(const Ref<Object>& object, Json& json) {
  if (object) json = "#" + Text::Of(object.Id());  // for logs: live objects have no path in content
}

RecordPlace PlaceOf(Object* object) {
  // typeid of a null object would throw. For a live one it names the class it was made as, so the
  // place describes the whole object and not just its base.
  if (!object) return {};
  return {TypeRegistry::Instance().Of(typeid(*object)), object};
}

bool ReadAsset(const Json& json, const char* typeName, std::shared_ptr<void>& asset) {
  // Null and an empty path mean no asset and count as success; asset keeps what the caller put
  // there.
  if (json.is_null() || (json.is_string() && json.get_ref<const std::string&>().empty())) return true;
  auto* scope = ReadScope::Current();
  if (!scope || !json.is_string()) return Misfit(json);
  asset = scope->FindAsset(json.get_ref<const std::string&>(), typeName);
  if (!asset) scope->Complain("there is no asset \"" + json.get_ref<const std::string&>() + "\"");
  return asset != nullptr;
}

// --- what is behind a value

namespace {

std::unordered_map<std::type_index, const FieldKind*>& Kinds() {
  static std::unordered_map<std::type_index, const FieldKind*> kinds;
  return kinds;
}

}  // namespace

const FieldKind& Keep(const std::type_info& type, const FieldKind& kind) {
  // Only the address is stored, so kind has to outlive the map. A second call for the same type
  // changes nothing, as emplace keeps the first entry.
  Kinds().emplace(type, &kind);
  return kind;
}

RecordPlace PlaceIn(Value& value) {
  if (value.Type() == typeid(Ref<Object>)) return PlaceOf(value.As<Ref<Object>>().Get());
  if (value.Type() == typeid(RecordPlace)) return value.As<RecordPlace>();
  const FieldKind* kind = FieldKind::Of(value);
  return kind ? kind->Place(value.Edit()) : RecordPlace();
}

const void* RecordIn(const Value& value, const Type& type) {
  RecordPlace place = value.As<RecordPlace>();
  // The type must be the very same Type object; a record of a derived type gives null, unlike in
  // KeeperIn, which casts.
  return place.type == &type ? place.address : nullptr;
}

std::shared_ptr<void> KeeperIn(const Value& value, const char* typeName, void*& address) {
  const FieldKind* kind = FieldKind::Of(value);
  auto keeper = kind ? kind->Keeper(value.Look()) : nullptr;
  RecordPlace place = keeper ? kind->Place(value.Look()) : RecordPlace();
  if (!place.type) return keeper;
  address = place.type->IsObject() ? CastObject(static_cast<Object*>(place.address), typeName)
                                   : CastRecord(place.address, place.type->CompilerType(), typeName);
  return keeper;
}

// --- records and objects

bool ReadRecord(const Type& type, void* record, const Json& json, std::string_view below) {
  return type.Read(record, json, below);
}
void WriteRecord(const Type& type, const void* record, Json& json) { type.Write(record, json); }
void CopyRecord(const Type& type, void* to, const void* from) { type.Copy(to, from); }

bool ReadOwned(const Json& json, std::string_view below, std::unique_ptr<Object>& object) {
  if (json.is_null()) return true;
  auto name = json.is_object() ? json.find("type") : json.end();
  // The form is an object such as {"type": "Door", "open": true}. Without a type the complaint
  // shows the whole JSON, with an unknown one only the name.
  if (name == json.end() || !name->is_string()) return Misfit(json);
  const Type* type = TypeRegistry::Instance().Find(name->get_ref<const std::string&>(), below);
  if (type) object = type->Make();
  if (!object) return Misfit(*name);
  type->Read(object.get(), json, below);  // a field that does not fit costs only itself
  return true;
}

void WriteOwned(const Object* object, Json& json) {
  const Type* type = object ? TypeRegistry::Instance().Of(typeid(*object)) : nullptr;
  if (!type) return;
  // type->Write has to add to this object, not replace it, as ReadOwned needs the type entry to
  // make the right class.
  json = {{"type", type->Name()}};
  type->Write(object, json);
}

std::unique_ptr<Object> CopyOwned(const Object* object) {
  const Type* type = object ? TypeRegistry::Instance().Of(typeid(*object)) : nullptr;
  // The copy is made as the object's actual class, not as Object. Null comes back for null and for
  // a class the registry does not know.
  auto copy = type ? type->Make() : nullptr;
  if (copy) type->Copy(copy.get(), object);
  return copy;
}

// --- lists

Value ListKind::Get(const void* field) const {
  Value::List list;
  for (size_t i = 0; i < Count(field); ++i) list.push_back(item_.Get(At(const_cast<void*>(field), i)));
  return list;
}

bool ListKind::Set(void* field, const Value& value) const {
  if (!value.Is<Value::List>()) return false;
  const auto& list = value.Get<Value::List>();
  if (!Resize(field, list.size())) return false;
  bool fits = true;
  // &= does not stop at the first failure: from 1, "a", 3 a list of int takes 1 and 3, and the
  // result is false. The list has its new size even then.
  for (size_t i = 0; i < list.size(); ++i) fits &= item_.Set(At(field, i), list[i]);
  return fits;
}

bool ListKind::Read(void* field, const Json& json, std::string_view below) const {
  if (!json.is_array()) return Misfit(json);
  Resize(field, 0);  // nothing of the former items shows through
  if (!Resize(field, json.size())) return Misfit(json);
  bool fits = true;
  for (size_t i = 0; i < json.size(); ++i) {
    std::string place = "[" + Text::Of(static_cast<int64_t>(i)) + "]";
    ReadScope::Step step(place);
    fits &= item_.Read(At(field, i), json[i], below);
  }
  return fits;
}

void ListKind::Write(const void* field, Json& json) const {
  json = Json::array();
  // emplace_back adds a null for the item's kind to fill; if that writes nothing, as
  // WriteReference does for an empty reference, the null stays and keeps the later items in place.
  for (size_t i = 0; i < Count(field); ++i) item_.Write(At(const_cast<void*>(field), i), json.emplace_back());
}

bool IsPlace(const Value& key, size_t count, size_t& index) {
  int64_t place = 0;
  // Keys count from 1: with a count of 3, key 1 gives index 0 and key 3 index 2, while 0, 4 and
  // 2.5 fail. 2.0 passes, since WholeNumber takes it.
  if (!WholeNumber(key, place) || place < 1 || place > static_cast<int64_t>(count)) return false;
  index = static_cast<size_t>(place - 1);
  return true;
}

Value::List Places(size_t count) {
  Value::List places;
  for (size_t i = 1; i <= count; ++i) places.push_back(static_cast<int64_t>(i));
  return places;
}

Value::List ListKind::Keys(const void* field) const { return Places(Count(field)); }

bool ListKind::Visit(void* field, const Value& key, FieldWork work) const {
  size_t index = 0;
  return IsPlace(key, Count(field), index) && work(item_, At(field, index));
}

bool ListKind::Put(void* field, const Value& key, const Value& item) const {
  size_t index = 0, count = Count(field);
  if (!IsPlace(key, count + 1, index)) return false;
  if (item.IsNone() && index == count) return true;
  // None at the last place shortens the list. Where Resize refuses that, or the place lies further
  // in, the item's own Set decides what none means.
  if (item.IsNone() && index + 1 == count && Resize(field, index)) return true;
  if (index < count) return item_.Set(At(field, index), item);
  // The list grows first because Set needs a place to write to; if the item does not fit, the new
  // place is taken away again and the comma yields false.
  return Resize(field, count + 1) && (item_.Set(At(field, index), item) || (Resize(field, count), false));
}

void ListKind::Copy(void* to, const void* from) const {
  size_t count = Count(from);
  Resize(to, count);
  // An empty list has no first item for At to point to.
  if (count == 0) return;
  // Needs items that lie side by side in memory: four floats go over as one block of 16 bytes.
  if (item_.plainSize) return void(std::memcpy(At(to, 0), At(const_cast<void*>(from), 0), count * item_.plainSize));
  for (size_t i = 0; i < count; ++i) item_.Copy(At(to, i), At(const_cast<void*>(from), i));
}

}  // namespace fields

// A kind is known as soon as a type that has it was described, which may not have happened yet.
const FieldKind* FieldKind::Of(const Value& value) {
  const auto& kinds = fields::Kinds();
  auto place = kinds.find(value.Type());
  // kinds is a reference and sees what DescribeAll adds, but the lookup has to be repeated, since
  // place still says end().
  if (place == kinds.end() && TypeRegistry::Instance().DescribeAll()) place = kinds.find(value.Type());
  return place == kinds.end() ? nullptr : place->second;
}

}  // namespace engine
