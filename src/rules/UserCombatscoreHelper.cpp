#include "rules/UserCombatscoreHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void UserCombatscoreHelper::Describe(engine::TypeInfo<UserCombatscoreHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
