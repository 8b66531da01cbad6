// Draws.
#include "rules/UserInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void UserInfoHelper::DescribeDraws(engine::TypeInfo<UserInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
