// What purchases cost.
#include "rules/UserInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {}  // namespace Tolvane::Mirel::Data::Entity
