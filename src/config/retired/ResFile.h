// Files that are read once and kept for the run.
#pragma once

#include <memory>
#include <string>

namespace Tolvane {

class PropertyFile;
class XMLFile;

class ResFile {
 public:
  virtual ~ResFile() = default;

  // Only platform 2 has such files. None for a missing one, and where a file of the other kind is kept.
  static std::shared_ptr<PropertyFile> ReadPropertyFile(const std::string& path, int plantform);  // a built-in text
  static std::shared_ptr<XMLFile> ReadXMLFile(const std::string& path, int plantform);            // a shipped file
};
using CLRFile = ResFile;

}  // namespace Tolvane
