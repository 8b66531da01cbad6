// Entries like "key = value; other = 2;".
#pragma once

#include "config/retired/ResFile.h"

namespace Tolvane {

class PropertyFile : public ResFile {
 public:
  void ConvertToDic(const std::string& text);  // only once; throws for a missing "=" or a repeated key

  const std::string& GetProeprty(const std::string& key) const;  // "" if missing
  bool ContainsKey(const std::string& key) const { return contentDic.Contains(key); }

  bool fileIsLoaded = false;
  OrderedMap<std::string, std::string> contentDic;
};

}  // namespace Tolvane
