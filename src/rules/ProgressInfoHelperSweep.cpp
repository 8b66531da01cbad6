// The day's battles, and sweeping.
#include "rules/ProgressInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ProgressInfoHelper::DescribeSweep(engine::TypeInfo<ProgressInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
