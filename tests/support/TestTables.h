// Client tables that a test writes for itself.
#pragma once

#include <map>
#include <string>

namespace Tolvane {

// Within one world. A text has the columns in its first line and a row in each other one; all other tables are empty.
//   UseTables({{"Item", "ID,item_type\n1001,2"}});
//   ManagerCsv::GetInstance().GetItem(1001)->item_type
void UseTables(std::map<std::string, std::string> texts);

}  // namespace Tolvane
