// Texts by key, from a property file.
#pragma once

#include <memory>
#include <string>

namespace Tolvane {

class PropertyFile;

class Translater {
 public:
  static Translater& GetInstance();

  void Init(const std::string& propertyFile);
  std::string _(const std::string& key) const;  // the key itself where the file has none

  std::shared_ptr<PropertyFile> file;
};

}  // namespace Tolvane
