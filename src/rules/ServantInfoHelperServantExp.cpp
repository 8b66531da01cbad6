// What feeding a servant would bring.
#include "rules/ServantInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ServantInfoHelper::DescribeExp(engine::TypeInfo<ServantInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
