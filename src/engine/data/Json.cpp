#include "engine/data/Json.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/Log.h"

namespace engine {

namespace {

// The library copies and writes values by recursion, which hostile texts could drive through the stack.
constexpr int kDeepest = 500;

bool IsTooDeep(std::string_view text) {
  int depth = 0;
  bool quoted = false;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '"')
      quoted = !quoted;
    else if (quoted)
      i += text[i] == '\\';
    else if (text[i] == '{' || text[i] == '[')
      ++depth;
    else if (text[i] == '}' || text[i] == ']')
      --depth;
    if (depth > kDeepest) return true;
  }
  return false;
}

}  // namespace

Json MustParseJson(std::string_view text) {
  if (IsTooDeep(text)) throw std::runtime_error("it is nested too deeply");
  return Json::parse(text);
}

std::optional<Json> ParseJson(std::string_view text, std::string_view name) {
  try {
    return MustParseJson(text);
  } catch (const std::exception& error) {
    std::string_view reason = error.what();
    Log::Warning("{} cannot be read: {}", name, reason.substr(0, reason.find("; last read")));  // that may be a secret
    return {};
  }
}

std::string WriteJson(const Json& json, int indent) {
  return json.dump(indent, ' ', false, Json::error_handler_t::replace);
}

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
