#include "engine/data/Xml.h"

#include <fmt/core.h>

#include <algorithm>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/core/Log.h"

namespace engine {

std::unique_ptr<pugi::xml_document> MustParseXml(std::string_view text) {
  auto document = std::make_unique<pugi::xml_document>();
  const pugi::xml_parse_result result = document->load_buffer(text.data(), text.size());
  if (result) return document;
  const std::string_view read = text.substr(0, result.offset);
  throw std::runtime_error(fmt::format("{} in line {}", result.description(), 1 + std::ranges::count(read, '\n')));
}

std::unique_ptr<pugi::xml_document> ParseXml(std::string_view text) {
  try {
    return MustParseXml(text);
  } catch (const std::exception& error) {
    Log::Warning("an XML text cannot be read: {}", error.what());
    return nullptr;
  }
}

}  // namespace engine
