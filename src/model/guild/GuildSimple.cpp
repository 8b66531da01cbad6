#include "model/guild/GuildSimple.h"

#include "config/NeededRow.h"
#include "config/TypeCsvEmblem.h"

namespace Tolvane {

std::string EmblemIcon(int64_t id) {
  const TypeCsvEmblem* row = id != 0 ? NeededRow(&ManagerCsv::GetEmblem, id) : nullptr;
  return row ? row->icon : "";
}

}  // namespace Tolvane
