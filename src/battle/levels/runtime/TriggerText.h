// How wave triggers and quest triggers are spelled in level files and saved states. Readers accept any JSON value.
#pragma once

#include <nlohmann/json.hpp>
#include <span>

#include "engine/base/Text.h"
#include "engine/data/Json.h"

namespace Tolvane::Mirel::Level::TriggerText {

using engine::Json;

// An enum member by its name or its number. `names` lists the members in order.
template <class E>
std::optional<E> ToEnum(std::span<const char* const> names, std::string_view text) {
  const auto named = std::ranges::find(names, text);
  const ptrdiff_t number = named != names.end() ? named - names.begin() : engine::Text::ToInt(text).value_or(-1);
  if (number < 0 || number >= std::ssize(names)) return std::nullopt;
  return static_cast<E>(number);
}

inline std::optional<bool> ToBool(std::string_view text) {
  const std::string word = engine::Text::Lower(engine::Text::Trim(text));
  if (word != "true" && word != "false") return std::nullopt;
  return word == "true";
}

// Both return a null value when there is no such member or element.
inline const Json& Member(const Json& object, const char* key) {
  static const Json kNull;
  return object.is_object() && object.contains(key) ? object[key] : kNull;
}
inline const Json& Element(const Json& array, size_t index) {
  static const Json kNull;
  return array.is_array() && index < array.size() ? array[index] : kNull;
}

inline std::string TextOf(const Json& value) { return value.is_string() ? value.get<std::string>() : ""; }
inline double NumberOf(const Json& value) { return value.is_number() ? value.get<double>() : 0; }
inline float FloatOf(const Json& value) { return static_cast<float>(std::clamp(NumberOf(value), -1e30, 1e30)); }

// A watched monster is saved as "name-True" when it is dead, and as "name-False" otherwise.
struct KillMark {
  std::string Text() const { return name + "-" + engine::Text::Of(killed); }

  std::string name;
  bool killed = false;
};

// Leaves out the entries that are no such marks.
inline std::vector<KillMark> ReadKillMarks(const Json& status) {
  std::vector<KillMark> marks;
  for (const Json& entry : status) {
    const std::string text = TextOf(entry);
    const size_t dash = text.rfind('-');
    const std::optional<bool> killed = dash == text.npos ? std::nullopt : ToBool(text.substr(dash + 1));
    if (killed) marks.push_back({text.substr(0, dash), *killed});
  }
  return marks;
}

}  // namespace Tolvane::Mirel::Level::TriggerText
