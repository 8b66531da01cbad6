#include "config/NeededRow.h"

#include "config/ClientTables.h"
#include "core/UtilLog.h"

namespace Tolvane {

void LogMissingRow(int table, int64_t id) { UtilLog::LogError("the table {} has no row {}", kTables[table].name, id); }

}  // namespace Tolvane
