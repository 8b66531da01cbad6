#include "support/TestTables.h"

#include "config/ManagerCsv.h"

namespace Tolvane {

void UseTables(std::map<std::string, std::string> texts) {
  ManagerCsv::ReadFrom([texts](const std::string& path) {
    std::string name = path.substr(path.rfind('/') + 1);
    auto text = texts.find(name.substr(0, name.find('.')));
    if (text == texts.end()) return std::string("ID,channel_group\n-\n-");
    std::string table = text->second;
    return table.insert(std::min(table.find('\n'), table.size()), "\n-\n-");
  });
  ManagerCsv::Reload();
}

}  // namespace Tolvane
