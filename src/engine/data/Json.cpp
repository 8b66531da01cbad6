#include "engine/data/Json.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"

namespace engine {

std::optional<Json> ParseJson(std::string_view text) {
  try {
    return Json::parse(text);
  } catch (const Json::exception& error) {
    std::string_view reason = error.what();
    Log::Warning("a JSON text cannot be read: {}", reason.substr(0, reason.find("; last read")));  // that may be a secret
    return {};
  }
}

std::string WriteJson(const Json& json, int indent) { return json.dump(indent, ' ', false, Json::error_handler_t::replace); }

bool ReadText(const Type& type, void* record, std::string_view text) {
  auto json = ParseJson(text);
  if (json) type.Read(record, *json);
  return json.has_value();
}

std::string WriteText(const Type& type, const void* record) { return WriteJson(RecordToJson(type, record)); }

Json RecordToJson(const Type& type, const void* record) {
  Json json;
  type.Write(record, json);
  return json;
}

}  // namespace engine
