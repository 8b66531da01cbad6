// Levels, and what can be bought or taken each day.
#include "rules/UserInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void UserInfoHelper::DescribeLevels(engine::TypeInfo<UserInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
