#include "config/retired/PropertyFile.h"

#include <ranges>
#include <stdexcept>

#include "engine/base/Text.h"

namespace Tolvane {

void PropertyFile::ConvertToDic(const std::string& text) {
  if (fileIsLoaded) return;
  for (const std::string& each : engine::Text::Split(text, ";") | std::views::reverse) {
    std::string entry = engine::Text::Trim(each);
    if (entry.empty()) continue;
    auto parts = engine::Text::Split(entry, "=");
    if (parts.size() < 2) throw std::invalid_argument("the property \"" + entry + "\" has no value");
    std::string key = engine::Text::Trim(parts[0]);
    if (ContainsKey(key)) throw std::invalid_argument("the property \"" + key + "\" is given twice");
    contentDic.Set(key, engine::Text::Trim(parts[1]));
  }
  fileIsLoaded = true;
}

const std::string& PropertyFile::GetProeprty(const std::string& key) const {
  static const std::string none;
  const std::string* value = contentDic.Find(key);
  return value ? *value : none;
}

}  // namespace Tolvane
