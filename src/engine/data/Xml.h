// The door to XML. Sources that look inside include <pugixml.hpp>. A text from outside never goes into an XPath: walk
// the nodes instead.
#pragma once

#include <memory>
#include <string_view>

namespace pugi {
class xml_document;
}

namespace engine {

std::unique_ptr<pugi::xml_document> ParseXml(std::string_view text);  // without comments and doctypes

}  // namespace engine
