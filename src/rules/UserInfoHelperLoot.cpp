// Rewards that the server has granted.
#include "rules/UserInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void UserInfoHelper::DescribeLoot(engine::TypeInfo<UserInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
