// Reads XML. Sources that access nodes include <pugixml.hpp>. Never build an XPath from outside text: walk the nodes
// instead.
#pragma once

#include <memory>
#include <string_view>

namespace pugi {
class xml_document;
}

namespace engine {

std::unique_ptr<pugi::xml_document> ParseXml(std::string_view text);  // without comments and doctypes

}  // namespace engine
