// What weapons add to the attack.
#include "rules/ServantPropertyInfo.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {}  // namespace Tolvane
