#include "config/TextFile.h"

#include "engine/files/Files.h"

namespace Tolvane {

std::optional<std::string> ReadTextFile(const std::string& path) {
  if (!engine::Files::Exists(path)) return std::nullopt;
  auto text = engine::Files::Read(path);
  if (text && text->starts_with("\xEF\xBB\xBF")) text->erase(0, 3);
  return text;
}

std::vector<std::string> LinesOf(std::string_view text) {
  std::vector<std::string> lines;
  while (!text.empty()) {
    size_t end = std::min(text.find_first_of("\r\n"), text.size());
    lines.emplace_back(text.substr(0, end));
    text.remove_prefix(std::min(text.size(), end + (text.substr(end).starts_with("\r\n") ? 2 : 1)));
  }
  return lines;
}

}  // namespace Tolvane
