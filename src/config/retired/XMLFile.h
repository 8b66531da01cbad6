// An XML file of the shipped ones.
#pragma once

#include "config/retired/ResFile.h"

namespace pugi {
class xml_document;
}

namespace Tolvane {

class XMLFile : public ResFile {
 public:
  std::shared_ptr<pugi::xml_document> doc;  // without comments; empty until a file is loaded

  XMLFile();
  bool LoadFile(const std::string& path);  // false, with a log line, when it cannot be read
};

}  // namespace Tolvane
