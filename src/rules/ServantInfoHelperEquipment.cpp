// Equipment, and what it is composed of.
#include "rules/ServantInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ServantInfoHelper::DescribeEquipment(engine::TypeInfo<ServantInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
