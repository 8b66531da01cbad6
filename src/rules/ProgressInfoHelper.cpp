#include "rules/ProgressInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ProgressInfoHelper::Describe(engine::TypeInfo<ProgressInfoHelper>& type) { DescribeSweep(type); }

}  // namespace Tolvane::Mirel::Data::Entity
