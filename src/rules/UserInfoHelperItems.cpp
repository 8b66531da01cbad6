// Items, chests, outfits.
#include "rules/UserInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void UserInfoHelper::DescribeItems(engine::TypeInfo<UserInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
