// Rewards that no reply spells out.
#include "rules/UserInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void UserInfoHelper::DescribeGrants(engine::TypeInfo<UserInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
