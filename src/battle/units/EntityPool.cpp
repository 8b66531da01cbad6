#include "battle/units/EntityPool.h"

#include "battle/units/ConstTable.h"
#include "core/UtilLog.h"

namespace Tolvane {

void EntityPool::CreateTable() {
  const auto& camps = ConstTable::Instance().campList;
  const int size = static_cast<int>(camps.size());
  campTable.assign(size, std::vector<int>(size));
  for (const auto& [base, target, relationship] : camps) {
    if (std::min(base, target) < 0 || std::max(base, target) >= size)
      UtilLog::LogError("there are no camps {} and {}", base, target);
    else
      campTable[base][target] = relationship;
  }
}

}  // namespace Tolvane
