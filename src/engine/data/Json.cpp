#include "engine/data/Json.h"

#include <nlohmann/json.hpp>
#include <stdexcept>
#include <unordered_map>

#include "engine/core/Log.h"

namespace engine {

namespace {

// The library copies and writes values by recursion, which hostile texts could drive through the stack.
constexpr size_t kDeepest = 500;

// Builds the value from the parser's events. The library's own builder searches an object for each new key, which takes
// quadratic time.
class Builder {
 public:
  bool null() { return Add(nullptr); }
  bool boolean(bool value) { return Add(value); }
  bool number_integer(int64_t value) { return Add(value); }
  bool number_unsigned(uint64_t value) { return Add(value); }
  bool number_float(double value, const std::string&) { return Add(value); }
  bool string(std::string& value) { return Add(std::move(value)); }
  bool binary(Json::binary_t&) { return false; }  // never in a text

  bool start_array(size_t) { return Open(); }
  bool end_array() { return Add(Close().values); }

  bool start_object(size_t) { return Open(); }
  bool key(std::string& name) {
    open_.back().keys.push_back(std::move(name));
    return true;
  }
  bool end_object() { return Add(ObjectOf(Close())); }

  bool parse_error(size_t, const std::string&, const std::exception& error) { throw std::runtime_error(error.what()); }

  Json result;

 private:
  struct Container {
    std::vector<std::string> keys;  // of an object
    Json::array_t values;
  };

  // A repeated key keeps its first place and takes its last value.
  static Json ObjectOf(Container members) {
    constexpr size_t kFew = 16;  // for so many, searching is cheaper than an index
    Json object = Json::object();
    auto& list = object.get_ref<Json::object_t&>();
    list.reserve(members.keys.size());
    std::unordered_map<std::string_view, Json*> index;
    for (size_t i = 0; i < members.keys.size(); ++i) {
      const std::string& key = members.keys[i];
      if (members.keys.size() <= kFew) {
        list[key] = std::move(members.values[i]);
        continue;
      }
      Json*& value = index[key];
      if (!value) value = &list.emplace_back(key, nullptr).second;
      *value = std::move(members.values[i]);
    }
    return object;
  }

  bool Open() {
    if (open_.size() == kDeepest) throw std::runtime_error("it is nested too deeply");
    open_.emplace_back();
    return true;
  }

  Container Close() {
    Container closed = std::move(open_.back());
    open_.pop_back();
    return closed;
  }

  bool Add(Json value) {
    if (open_.empty())
      result = std::move(value);
    else
      open_.back().values.push_back(std::move(value));
    return true;
  }

  std::vector<Container> open_;
};

}  // namespace

Json MustParseJson(std::string_view text) {
  Builder builder;
  Json::sax_parse(text, &builder);
  return std::move(builder.result);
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
