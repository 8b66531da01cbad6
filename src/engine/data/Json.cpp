#include "engine/data/Json.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"

namespace engine {

std::optional<Json> ParseJson(std::string_view text) {
  try {
    return Json::parse(text);
  } catch (const Json::exception& error) {
    Log::Warning("a JSON text cannot be read: {}", error.what());
    return {};
  }
}

std::string WriteJson(const Json& json, int indent) { return json.dump(indent, ' ', false, Json::error_handler_t::replace); }

Json RecordToJson(const Type& type, const void* record) {
  Json json;
  type.Write(record, json);
  return json;
}

}  // namespace engine
