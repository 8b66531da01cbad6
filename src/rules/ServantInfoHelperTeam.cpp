// The team of a battle.
#include "rules/ServantInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ServantInfoHelper::DescribeTeam(engine::TypeInfo<ServantInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
