#include "support/TestTables.h"

#include "config/ManagerCsv.h"
#include "engine/base/Text.h"

namespace Tolvane {

// A table that does not say whose its rows are gives them to all editions.
static std::string WithEditions(const std::string& table) {
  if (table.find("channel_group") != std::string::npos) return table;
  std::vector<std::string> lines = engine::Text::Split(table, "\n");
  for (std::string& line : lines) {
    if (!line.empty()) line.insert(std::min(line.find(','), line.size()), &line == &lines[0] ? ",channel_group" : ",0");
  }
  return engine::Text::Join(lines, "\n");
}

void UseTables(std::map<std::string, std::string> texts) {
  ManagerCsv::ReadFrom([texts](const std::string& path) {
    std::string name = path.substr(path.rfind('/') + 1);
    auto text = texts.find(name.substr(0, name.find('.')));
    if (text == texts.end()) return std::string("ID,channel_group\n-\n-");
    std::string table = WithEditions(text->second);
    return table.insert(std::min(table.find('\n'), table.size()), "\n-\n-");
  });
  ManagerCsv::Reload();
}

}  // namespace Tolvane
