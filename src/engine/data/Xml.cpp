#include "engine/data/Xml.h"

#include <pugixml.hpp>

#include "engine/core/Log.h"

namespace engine {

std::unique_ptr<pugi::xml_document> ParseXml(std::string_view text) {
  auto document = std::make_unique<pugi::xml_document>();
  pugi::xml_parse_result result = document->load_buffer(text.data(), text.size());
  if (result) return document;
  Log::Warning("an XML text cannot be read: {} at byte {}", result.description(), result.offset);
  return nullptr;
}

}  // namespace engine
