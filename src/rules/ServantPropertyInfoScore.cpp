// The combat score.
#include "rules/ServantPropertyInfo.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {}  // namespace Tolvane
