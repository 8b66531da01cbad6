// Reads XML. Sources that access nodes include <pugixml.hpp>. Never build an XPath from outside text: walk the nodes
// instead.
#pragma once

#include <memory>
#include <string_view>

namespace pugi {
class xml_document;
}

namespace engine {

// Without comments and doctypes. Returns null if the text is not XML, and logs that.
std::unique_ptr<pugi::xml_document> ParseXml(std::string_view text);
std::unique_ptr<pugi::xml_document> MustParseXml(std::string_view text);  // throws instead, with the line

}  // namespace engine
