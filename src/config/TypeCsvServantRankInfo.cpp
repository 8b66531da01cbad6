#include "config/TypeCsvServantRankInfo.h"

namespace Tolvane {

int64_t TypeCsvServantRankInfo::GetEquipID(int slot) const { return slot < 1 || slot > 6 ? -1 : equipment(slot); }

}  // namespace Tolvane
