#include "engine/content/pack/TextCheck.h"

#include <fmt/core.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <tuple>
#include <vector>

#include "engine/data/Xml.h"

namespace engine {
namespace {

using nlohmann::json;

// Readers take only the last of two equal keys.
std::optional<std::string> FindRepeatedKey(const std::string& text) {
  std::istringstream rest(text);            // what the parser has not read yet
  std::vector<std::set<std::string>> open;  // the keys of the objects around its place
  std::optional<std::string> slip;
  const auto watch = [&](int, json::parse_event_t event, json& value) {
    if (event == json::parse_event_t::object_start) open.emplace_back();
    if (event == json::parse_event_t::object_end) open.pop_back();
    if (event != json::parse_event_t::key || open.back().insert(value.get<std::string>()).second || slip) return true;
    const auto line = 1 + std::count(text.begin(), text.begin() + rest.tellg(), '\n');
    slip = fmt::format("{}: there is a {} already", line, value.dump());
    return true;
  };
  std::ignore = json::parse(rest, watch);
  return slip;
}

}  // namespace

std::optional<std::string> FindSlip(const std::string& file, const std::string& text) {
  try {
    if (file.ends_with(".xml"))
      MustParseXml(text);
    else if (const auto repeated = FindRepeatedKey(text))
      return file + ":" + *repeated;
    return {};
  } catch (const std::exception& error) {
    return file + ": " + error.what();
  }
}

}  // namespace engine
