#include "config/retired/XMLFile.h"

#include <pugixml.hpp>

#include "config/StreamingAssetReader.h"
#include "core/UtilLog.h"

namespace Tolvane {

XMLFile::XMLFile() : doc(std::make_shared<pugi::xml_document>()) {}

bool XMLFile::LoadFile(const std::string& path) {
  auto text = StreamingAssetReader::getInstance().LoadXML(path);
  if (!text) return false;
  pugi::xml_parse_result result = doc->load_buffer(text->data(), text->size());
  if (!result) UtilLog::LogError("{} is no XML: {}", path, result.description());
  return result;
}

}  // namespace Tolvane
