// What the reward screens show.
#include "rules/UserInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {}  // namespace Tolvane::Mirel::Data::Entity
