#include "rules/ReminderInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ReminderInfoHelper::Describe(engine::TypeInfo<ReminderInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
