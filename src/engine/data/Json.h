// Reads and writes JSON. The order of members and 64-bit integers are preserved. Sources that access members include
// <nlohmann/json.hpp>.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>

#include "engine/types/TypeRegistry.h"

namespace engine {

using Json = nlohmann::ordered_json;

// Returns nullopt if the text is not JSON, and logs that under `name`.
std::optional<Json> ParseJson(std::string_view text, std::string_view name = "a JSON text");
Json MustParseJson(std::string_view text);  // throws instead, with line and column
std::string WriteJson(const Json& json, int indent = -1);

// T is a described record. Members are matched by exact name; unknown ones are skipped, absent and null ones keep their
// default. Returns nullopt for a value of another kind, a fraction in place of an integer, or a number out of range.
template <class T>
std::optional<T> FromJson(const Json& json) {
  std::optional<T> record(std::in_place);
  if (!TypeRegistry::Instance().Of<T>()->Read(&*record, json)) record.reset();
  return record;
}
// The same from a file's text, but a member that does not fit keeps its default and is reported to the ReadScope.
// Returns nullopt if the text is not JSON.
bool ReadText(const Type& type, void* record, std::string_view text);
template <class T>
std::optional<T> FromText(std::string_view text) {
  std::optional<T> record(std::in_place);
  if (!ReadText(*TypeRegistry::Instance().Of<T>(), &*record, text)) record.reset();
  return record;
}

std::string WriteText(const Type& type, const void* record);  // what ReadText reads
template <class T>
std::string ToText(const T& record) {
  return WriteText(*TypeRegistry::Instance().Of<T>(), &record);
}

Json RecordToJson(const Type& type, const void* record);
template <class T, class J = Json>
J ToJson(const T& record) {
  return RecordToJson(*TypeRegistry::Instance().Of<T>(), &record);
}

}  // namespace engine
