// What feeding a weapon would cost.
#include "rules/ServantInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {}  // namespace Tolvane::Mirel::Data::Entity
